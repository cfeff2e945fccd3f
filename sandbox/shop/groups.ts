import type { OwnGroupOrder } from '@/app/spellgroup/groups'
import type { Group, GroupBuySku } from '@/app/spellgroup/spellDetails/group'
import { asTimePasses, now, readTime, table, time, timeText } from '../core/state'
import { findSku, pictureOf, type Sku, specText } from '../data/goods'
import { type GoodsOrder, goodsOrders } from '../data/orders'
import { groupBuyOf, groupBuys, groupPrice, openGroups } from '../data/promotions'
import { type User, users } from '../data/users'
import { cancelOrder } from './orders'
import { leftInGroups } from './prices'
import { approveServiceRefund, refundAtOnce, requestServiceRefund } from './refunds'
import { isRequestOpen } from './requests'
import { cancelServiceOrder, issueCodes, type ServiceOrder, serviceOrders } from './serviceOrders'

/* People who buy together: groups that were open from the start, and those that users have opened with an order. */

const CANCELLED = 0
const UNPAID = 10
const RUNNING = 20
export const COMPLETE = 30
const FAILED = 40

const OPEN_HOURS = 24

interface Member {
  /** of the order */
  number: string
  userId: string
  sku: number
  count: number
  gid: number
  /** number of the group; empty when the order has opened one */
  joined: string
  complete?: true
  failed?: true
  /** of the order: 0 cancelled, 10 to pay, from 20 on paid */
  state: number
  created: number
  /** until when it has to be paid */
  until: number
  order: GoodsOrder | ServiceOrder
}

const isSent = (order: GoodsOrder | ServiceOrder): order is GoodsOrder => 'lines' in order

/** Ends an order. If it was paid, it is refunded, with an entry in the user's list of refunds. */
function endMember({ order }: Member, reason: string) {
  if (isSent(order)) {
    if (!cancelOrder(order)) refundAtOnce(order, reason)
  } else if (!cancelServiceOrder(order)) approveServiceRefund(requestServiceRefund(order, reason))
}

const memberOf = (order: GoodsOrder | ServiceOrder): Member => ({
  number: order.order_sn,
  userId: order.userId,
  ...order.group!,
  ...(isSent(order)
    ? {
        sku: order.lines[0]!.sku,
        count: order.lines[0]!.count,
        state: order.state,
        created: order.created,
        until: order.until ?? order.created + 30 * 60_000,
      }
    : {
        sku: order.goods_id,
        count: Number(order.goods_num),
        state: Number(order.order_state),
        created: readTime(order.add_time),
        until: order.until,
      }),
  order,
})

/** People who have joined without an account here. */
const guests = table('groupGuests', () =>
  ['年糕姐姐', '团子爸爸'].map((name, index) => ({
    joined: '5000000000005132',
    name,
    portrait: `/sandbox-picture/avatar/dog-${name}.png`,
    at: now() - (index + 1) * 3600_000,
  })),
)
export function joinAsGuest(joined: string) {
  guests.push({ joined, name: '阿橘', portrait: '/sandbox-picture/avatar/cat-阿橘.png', at: now() })
}

const peopleOf = (gid: number) => groupBuys.find(group => group.gid === gid)?.people ?? 2

/** A group by the number of the order that has opened it. */
interface Head {
  pin_order_sn: string
  gid: number
  sku: number
  name: string
  portrait: string
  /** how many were missing when it was opened */
  missing: number
  end: string
}

/** All groups, also those that are complete or over. */
const headsAmong = (all: Member[]): Head[] => [
  ...openGroups,
  ...all
    .filter(({ joined, state, failed, complete }) => !joined && (state >= RUNNING || failed || complete))
    .map(({ number, userId, sku, gid, created }) => {
      const opener = users.find(user => user.userId === userId)
      return {
        pin_order_sn: number,
        gid,
        sku,
        name: opener?.userName ?? '',
        portrait: opener?.userAvatar ?? '',
        missing: peopleOf(gid) - 1,
        end: timeText(time(created).add(OPEN_HOURS, 'hour')),
      }
    }),
]

const isIn = (head: string) => (member: Member) => [member.number, member.joined].includes(head)

function missingIn({ pin_order_sn: head, missing }: Head, all: Member[], from = RUNNING) {
  // it stays complete when somebody gives their order back
  if (all.some(member => member.complete && isIn(head)(member))) return 0
  const joined = all.filter(member => member.joined === head && member.state >= from).length
  return Math.max(0, missing - joined - guests.filter(guest => guest.joined === head).length)
}

/** The members of all groups, also those who cancelled. */
const members = () => [...goodsOrders, ...serviceOrders].filter(({ group }) => group).map(memberOf)

// a group is complete when all places are paid; one whose time has run out before that is refunded
asTimePasses(() => {
  const all = members()
  for (const head of headsAmong(all)) {
    const own = all.filter(({ state, complete }) => state > CANCELLED && !complete).filter(isIn(head.pin_order_sn))
    if (!missingIn(head, all)) own.filter(({ state }) => state >= RUNNING).forEach(complete)
    else if (head.end <= timeText())
      for (const member of own) {
        member.order.group = { ...member.order.group!, failed: true }
        endMember(member, '拼团未成功')
      }
  }
})

function complete({ order }: Member) {
  order.group = { ...order.group!, complete: true }
  if (!isSent(order)) issueCodes(order)
}

/** Groups with free places. An order takes its place before it is paid. */
export function joinableGroups(gid?: number) {
  const all = members()
  return headsAmong(all)
    .map(head => ({ ...head, missing: missingIn(head, all, UNPAID) }))
    .filter(head => head.missing > 0 && head.end > timeText() && (!gid || head.gid === gid))
}

export const canJoin = (number: string, user: User) =>
  joinableGroups().some(({ pin_order_sn }) => pin_order_sn === number) &&
  !members().some(member => member.userId === user.userId && member.state > CANCELLED && isIn(number)(member))

/** Whether the user can join this group, or pay for the place that they have in it. */
export const isGroupOpen = (number: string, user: User) =>
  members().some(member => member.userId === user.userId && member.state === UNPAID && isIn(number)(member)) ||
  canJoin(number, user)

/** The status of a group for one of its members, or for a user outside it. */
function statusOf(head: Head | undefined, missing: number, member?: Member) {
  if (member?.failed) return FAILED
  if (member && member.state < RUNNING) return member.state
  if (head && !missing) return COMPLETE
  return head && head.end > timeText() ? RUNNING : FAILED
}

/** `group_status` of the mall: 10 open, 20 complete, 30 over */
function groupStatusOf(status: number) {
  if (status === COMPLETE) return 20
  return [FAILED, CANCELLED].includes(status) ? 30 : 10
}

const goodsFields = (id: number, gid: number) => {
  const sku = findSku(id)!
  const buy = groupBuys.find(group => group.gid === gid)!
  return {
    sku_id: id,
    is_virtual: sku.spu.service ? 1 : 0,
    product_name: `${sku.spu.brand} ${sku.spu.name}`.trim(),
    product_image: pictureOf(sku),
    spec_name: specText(sku),
    pin_price: groupPrice(sku, buy),
    marking_price: sku.price,
  }
}

function shown(all: Member[], head: Head | undefined, member: Member | undefined) {
  const { gid, sku } = member ?? head!
  const missing = head ? missingIn(head, all) : peopleOf(gid) - 1
  const status = statusOf(head, missing, member)
  const created = member?.created ?? readTime(head!.end) - OPEN_HOURS * 3600_000
  return {
    ...goodsFields(sku, gid),
    pin_order_sn: member?.number ?? head!.pin_order_sn,
    pin_head_order_sn: member?.joined || member?.number || head!.pin_order_sn,
    parent_pin_order_sn: member?.joined || member?.number || head!.pin_order_sn,
    group_buy_id: gid,
    status,
    group_status: groupStatusOf(status),
    number: member?.count ?? 1,
    participant_number: missing,
    max_participant_number: peopleOf(gid),
    start_time: timeText(time(created)),
    now_time: timeText(),
    end_time: head?.end ?? timeText(time(created).add(OPEN_HOURS, 'hour')),
    pay_end_time: member ? timeText(time(member.until)) : '',
  } satisfies Group & OwnGroupOrder
}

const faceOf = ({ userId }: Member) => {
  const user = users.find(user => user.userId === userId)
  return { portrait: user?.userAvatar ?? '', open_name: user?.userName ?? '' }
}

/** A group, by the number of any order in it, as this user sees it. */
export function groupAsSeen(number: string, user?: User) {
  const all = members()
  const named = all.find(member => member.number === number)
  const headNumber = named?.joined || number
  const head = headsAmong(all).find(({ pin_order_sn }) => pin_order_sn === headNumber)
  if (!head && (!named || named.userId !== user?.userId)) return undefined
  const mine = all.filter(member => member.userId === user?.userId && isIn(headNumber)(member))
  const own = named && mine.includes(named) ? named : mine.findLast(({ state, failed }) => state > CANCELLED || failed)
  const joined = all.filter(member => member.joined === headNumber && (member.state >= RUNNING || member.failed))
  return {
    ...shown(all, head, own),
    is_add_group: own ? 1 : 0,
    group_members: [
      head ? { portrait: head.portrait, open_name: head.name } : faceOf(own!),
      ...joined.map(faceOf),
      ...guests
        .filter(guest => guest.joined === headNumber)
        .map(({ portrait, name: open_name }) => ({ portrait, open_name })),
    ],
  }
}

/** The orders with which a user has opened or joined groups, the newest first. */
export function groupsOf(user: User) {
  const all = members()
  const heads = headsAmong(all)
  return all
    .filter(({ userId }) => userId === user.userId)
    .sort((a, b) => b.created - a.created)
    .map(member => {
      const head = heads.find(({ pin_order_sn }) => pin_order_sn === (member.joined || member.number))
      return shown(all, head, member)
    })
}

/** Takes a user out of a group that is still open; returns the reason if that is not possible. */
export function leaveGroup(number: string, user: User): string | undefined {
  const all = members()
  const member = all.find(order => order.number === number && order.userId === user.userId)
  const group = member && groupAsSeen(number, user)
  if (!member || !group) return '拼团不存在'
  if (group.status === COMPLETE) return '拼团已成功，不能取消'
  if (member.state === CANCELLED) return '订单已取消'
  if (!member.joined && group.group_members.length > 1) return '已有好友参团，不能取消'
  if (isRequestOpen(number)) return '退款审核中，不能取消'
  endMember(member, '不想等了')
}

/** The variants that a group can be joined with. */
export const groupSkus = (sku: Sku, user?: User) => {
  const buy = groupBuyOf(sku.spu)
  if (!buy) return []
  const leftLimitNum = leftInGroups(buy, user)
  return sku.spu.skus.map(own => ({
    gid: buy.gid,
    sku_id: own.id,
    pic: pictureOf(own),
    price: groupPrice(own, buy),
    specName: '规格',
    specValue: specText(own) || '默认',
    leftLimitNum,
    buyLimitType: buy.exactly ? 1 : 0,
    isRequestSkuId: own.id === sku.id,
  })) satisfies GroupBuySku[]
}
