import { time, timeText } from '../core/state'
import { groupBuys, openGroups } from '../data/promotions'
import { type User, users } from '../data/users'
import { groupOrders } from './orders'
import { serviceOrders } from './serviceOrders'

/* People who buy together: groups that were open from the start, and those that users have opened with an order. */

const PAID = 20
const OPEN_HOURS = 24

interface Member {
  /** of the order */
  number: string
  userId: string
  sku: number
  gid: number
  /** number of the group; empty when the order has opened one */
  joined: string
  state: number
  created: string
}

/** Whoever has ordered holds a place, also before they pay. */
const members = (): Member[] =>
  [
    ...groupOrders().map(({ order_sn, userId, lines, group, state, created }) => {
      return { number: order_sn, userId, sku: lines[0]!.sku, ...group!, state, created: timeText(time(created)) }
    }),
    ...serviceOrders
      .filter(({ group }) => group)
      .map(({ order_sn, userId, goods_id, group, order_state, add_time }) => {
        return {
          number: order_sn,
          userId,
          sku: goods_id,
          ...group!,
          state: Number(order_state),
          created: add_time ?? timeText(),
        }
      }),
  ].filter(({ state }) => state > 0)

/** All groups that somebody can join, or could. */
function groups() {
  const own = members()
    .filter(({ joined, state }) => !joined && state >= PAID)
    .map(({ number, userId, sku, gid, created }) => {
      const opener = users.find(user => user.userId === userId)
      return {
        pin_order_sn: number,
        gid,
        sku,
        name: opener?.userName ?? '',
        portrait: opener?.userAvatar ?? '',
        missing: peopleOf(gid) - 1,
        end: timeText(time(Date.parse(`${created.replace(' ', 'T')}+08:00`)).add(OPEN_HOURS, 'hour')),
      }
    })
  return [...openGroups, ...own]
}
const peopleOf = (gid: number) => groupBuys.find(group => group.gid === gid)?.people ?? 2

const takenIn = (number: string, from = 1) =>
  members().filter(({ joined, state }) => joined === number && state >= from).length

/** Groups with the places that are left in them. */
export const joinableGroups = (gid?: number) =>
  groups()
    .map(group => ({ ...group, missing: group.missing - takenIn(group.pin_order_sn) }))
    .filter(group => group.missing > 0 && group.end > timeText() && (!gid || group.gid === gid))

export const canJoin = (number: string, user: User) =>
  joinableGroups().some(({ pin_order_sn }) => pin_order_sn === number) &&
  !members().some(member => member.userId === user.userId && [member.number, member.joined].includes(number))

/** How an order's group gets on; it is complete when its last member has paid. */
export function groupOfOrder(number: string) {
  const member = members().find(order => order.number === number)
  if (!member) return undefined
  const head = member.joined || member.number
  const missing = groups().find(({ pin_order_sn }) => pin_order_sn === head)?.missing ?? peopleOf(member.gid) - 1
  return { state: member.state, missing: Math.max(0, missing - takenIn(head, PAID)) }
}
