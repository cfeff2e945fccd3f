import { inject, type InjectionKey, provide } from 'vue'
import { onReachBottom } from '@/platform/pageEvents'

const TOPIC_PAGE: InjectionKey<true> = Symbol('topic page')

/** Marks the calling page as one that shows nothing but a topic. */
export const provideTopicPage = () => provide(TOPIC_PAGE, true)

/**
 * The user has come to the end of a topic: its lists may grow. On pages that go on below the topic they never hear of
 * it, or they would push away what follows.
 */
export function onTopicEnd(listener: () => unknown) {
  if (inject(TOPIC_PAGE, false)) onReachBottom(listener)
}
