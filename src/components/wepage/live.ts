import { inject, type InjectionKey, provide } from 'vue'
import type { Id } from '@/utils/wire'

/** The topic that a live stream is shown in, and who spreads it. */
export interface LiveTopic {
  id?: Id
  dis_id?: Id
}

const TOPIC_PAGE = 'views/topic/index'
const TOPIC: InjectionKey<() => LiveTopic> = Symbol('topic')

/** Provides the widgets of a topic with its id. */
export const provideTopic = (topic: () => LiveTopic) => provide(TOPIC, topic)

/** How a link into the mini program names a topic, and with it one of its live rooms. */
export const liveQuery = ({ id = '', dis_id = '' }: LiveTopic, roomid?: Id) =>
  roomid === undefined ? `?id=${id}` : `?scene=${encodeURIComponent(`l&${dis_id}&${id}&${roomid}`)}`

/** Live streams play in WeChat only: offers to go on there, in the same topic and room. */
export async function offerLive(topic: LiveTopic, roomid?: Id) {
  const { wechat } = await import('@/utils/wechat')
  wechat.guideMiniProgram(liveQuery(topic, roomid), TOPIC_PAGE)
}

/** For widgets: `const openLive = useLive()`, then `openLive(room.roomid)`. */
export function useLive() {
  const topic = inject(TOPIC, () => ({}))
  return (roomid?: Id) => offerLive(topic(), roomid)
}
