import type { Id } from '@/utils/wire'
import type { IconName } from '@/components/control/AppIcon.vue'
import { dateText } from '@/utils/dates'
import type { WidgetLink } from '../../../types'

export interface LiveRoom {
  roomid: Id
  name?: string
  coverImg?: string
  anchorName?: string
  /** "YYYY-MM-DD HH:mm:ss" */
  startTime?: string
}

/** How operators want a list of live rooms; numbers may come as texts. */
export interface LiveAttributes {
  /** 0 upcoming, 1 live now, 2 replays */
  listStatus?: Id
  count?: Id
  loadMore?: boolean
  /** 0: without rooms nothing shows, the title neither */
  hideArea?: Id
  showTitle?: Id
  title?: string
  /** 1 a wide card in a row, 2 two cards, 3 the cover at the left */
  listStyle?: Id
  /** 1 when there is more than the list shows, 2 always */
  showMore?: Id
  link?: WidgetLink
  /** 2 shadow, 3 border, 4 no background */
  cardStyle?: Id
  radius?: boolean
  liveNameVisible?: boolean
  liveNameLine?: Id
  liveAnchorVisible?: boolean
}

/** What the mark on a cover says, by `listStatus`. */
export function badgeOf(status: Id = ''): { text: string; icon: IconName } {
  if (Number(status) === 1) return { text: '直播中', icon: 'play' }
  return String(status) === '0' ? { text: '预告', icon: 'clock' } : { text: '回放', icon: 'history' }
}

/** "5月1日 09:05" */
export const startText = (time = '') => dateText(time, 'M月D日 HH:mm')
