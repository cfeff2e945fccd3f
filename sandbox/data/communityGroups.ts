import type { CommunityGroup as SentGroup } from '@/app/communityGroup/communityDetail/group'
import { now, table, time, timeText } from '../core/state'
import { addresses } from './addresses'
import { LIN, type User } from './users'

/** Neighbours who order from one shop together. Amounts in fen. */
export interface CommunityGroup {
  id: number
  /** who leads it */
  userId: string
  /** until when one can order, in ms */
  until: number
  /** cancelled before its time */
  closed?: boolean
  /** the leader has asked to be told how it ends */
  is_subscribe: 0 | 1
  /** paid orders that it needs to succeed */
  min_amount: number
  /** it had them once, and stays successful when an order is given back */
  succeeded?: boolean
  finance_code: string
  member_name: string
  member_profile: string
  created_at: string
  /** 1 the leader takes the goods for all */
  final_take_type: 0 | 1
  /** 1: the leader earns a commission */
  is_dis: 0 | 1
  receiver_name: string
  receiver_mobile: string
  receiver_address: string
  lat: number
  lng: number
  /** the newest first */
  members: GroupMember[]
}

export interface GroupMember {
  userId: string
  order_sn: string
  order_id: number
  profile: string
  nick_name: string
  pay_amount: number
  created_at: string
  /** the leader has handed the goods out */
  done?: true
}

const member = (id: number, nick_name: string, pay_amount: number, hoursAgo: number, userId = ''): GroupMember => ({
  userId,
  order_sn: `99300${id}`,
  order_id: Number(`99300${id}`),
  profile: `/sandbox-picture/avatar/${id % 2 ? 'cat' : 'dog'}-${id}.png`,
  nick_name,
  pay_amount,
  created_at: timeText(time().subtract(hoursAgo, 'hour')),
})

export const communityGroups = table<CommunityGroup>('communityGroups', () => {
  const [home] = addresses
  const group = (id: number, hoursLeft: number, members: GroupMember[], more: Partial<CommunityGroup> = {}) => ({
    id,
    userId: LIN,
    until: now() + hoursLeft * 3600_000,
    is_subscribe: 0 as const,
    min_amount: 10000,
    finance_code: 'CW0103',
    member_name: '林小满',
    member_profile: '/sandbox-picture/avatar/girl-lin.png',
    created_at: timeText(time().add(hoursLeft - 48, 'hour')),
    final_take_type: 1 as const,
    is_dis: 1 as const,
    receiver_name: home!.true_name,
    receiver_mobile: home!.mob_phone,
    receiver_address: `${home!.map_address}${home!.house_info}`,
    lat: Number(home!.area_txlat),
    lng: Number(home!.area_txlng),
    members,
    succeeded: members.reduce((sum, { pay_amount }) => sum + pay_amount, 0) >= 10000,
    ...more,
  })
  return [
    group(6401, 20, [member(12, '豆包妈妈', 3590, 2), member(11, '林小满', 3490, 20, LIN)]),
    group(6402, 9, [member(23, '阿橘', 5900, 3), member(22, '年糕姐姐', 4900, 9), member(21, '林小满', 2490, 30, LIN)]),
    group(6403, -70, [member(31, '团子爸爸', 2590, 80)]),
    group(6405, -96, [
      { ...member(53, '豆包妈妈', 6890, 100), done: true },
      member(52, '团子爸爸', 5290, 110),
      member(51, '阿橘', 4390, 120),
    ]),
    group(6406, -150, [member(61, '年糕姐姐', 12900, 160)], { final_take_type: 0, is_dis: 0 }),
    group(6404, 31, [member(41, '柯基不短腿', 4590, 12)], {
      userId: 'U1090',
      member_name: '柯基不短腿',
      member_profile: '/sandbox-picture/avatar/dog-keji.png',
      final_take_type: 0,
    }),
  ]
})

export const findGroup = (id: unknown) => communityGroups.find(group => group.id === Number(id))

const paidIn = ({ members }: CommunityGroup) => members.reduce((sum, { pay_amount }) => sum + pay_amount, 0)

/** 0 running, 1 succeeded, 2 failed. One that has succeeded takes orders until its time is over. */
export function groupState(group: CommunityGroup) {
  if (group.closed) return 2
  if (group.succeeded) return 1
  return group.until > now() ? 0 : 2
}
export const secondsLeft = ({ until }: CommunityGroup) => Math.max(0, Math.ceil((until - now()) / 1000))

/** Counts a paid order in; false when the group takes none any more. */
export function joinGroup(id: unknown, order: { user: User; order_sn: string; order_id: number; amount: number }) {
  const group = findGroup(id)
  if (!group || groupState(group) === 2 || !secondsLeft(group)) return false
  const { user, order_sn, order_id, amount: pay_amount } = order
  const { userId, userName: nick_name, userAvatar: profile } = user
  group.members.unshift({ userId, order_sn, order_id, profile, nick_name, pay_amount, created_at: timeText() })
  group.succeeded ||= paidIn(group) >= group.min_amount
  return true
}

/**
 * Notes how much is still paid for an order. One that was given back whole leaves the group, but a group that has failed
 * shows how far it had come.
 */
export function countPaid(id: unknown, number: string, amount: number) {
  const group = findGroup(id)
  if (!group || groupState(group) === 2) return
  const member = group.members.find(({ order_sn }) => order_sn === number)
  if (member) member.pay_amount = amount
  if (!amount) group.members = group.members.filter(other => other !== member)
}

/** When the goods of a group come. */
export const DELIVERY_DAYS = '成团后次日'

/** A group as its page and the checkout read it. */
export function shownGroup(group: CommunityGroup, user?: User) {
  const { members } = group
  const pay_amount = paidIn(group)
  return {
    ...group,
    members: undefined,
    until: undefined,
    closed: undefined,
    succeeded: undefined,
    userId: undefined,
    status: groupState(group),
    time: secondsLeft(group),
    is_grouper: group.userId === user?.userId ? 1 : 0,
    pay_amount,
    expected_desc: DELIVERY_DAYS,
    progress: Math.min(100, Math.round((pay_amount / group.min_amount) * 100)),
    orders: members
      .filter(member => member.userId === user?.userId)
      .map(({ order_sn, order_id }) => ({ order_sn, order_id })),
    group_details: members.map(({ profile, nick_name, pay_amount, created_at }) => {
      return { profile, nick_name, pay_amount, created_at }
    }),
  } satisfies SentGroup & Record<string, unknown>
}
