import type { PageQuery } from '@/platform/pages'
import { sceneFields, sceneOf } from '@/utils/text'

/** What the card, code or link that opened a topic says. */
export interface Entry {
  id?: string
  /** who spreads the topic, and in which way */
  dis_id?: string
  dis_type?: string
  /** who shared it */
  userid?: string
  /** a live room that the code leads to */
  roomid?: string
}

/**
 * Reads how the page was opened, and who is credited with the user's orders. Codes have room for few letters: theirs
 * are "p&dis_id&id&userid", "l&dis_id&id&roomid" or a query text.
 */
export function readEntry(query: PageQuery): { entry: Entry; credit: Entry } {
  if (!query.scene) return { entry: query, credit: query }
  const [kind, dis_id, id, last] = sceneOf(query)
  if (kind === 'p') return { entry: { id, dis_id, userid: last }, credit: { dis_id } }
  if (kind === 'l') return { entry: { id, dis_id, roomid: last }, credit: { dis_id } }
  // the app reads who is credited from these itself when it comes to the front
  return { entry: sceneFields(query), credit: {} }
}

/** The way in which a topic was spread, by WeChat's number of the place where it was opened. */
export function spreadingAt(place: number) {
  if ([1047, 1048, 1049].includes(place)) return 2
  return [1007, 1008, 1037, 1038, 1089].includes(place) ? 1 : undefined
}
