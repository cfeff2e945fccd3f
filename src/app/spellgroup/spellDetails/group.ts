import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import { COMPLETE, FAILED, type GroupOrder, RUNNING, stateOf, UNPAID } from '../groups'

/** A group as its page shows it, to members and to others with a link. */
export interface Group extends GroupOrder {
  /** the order that opened the group; it identifies the group in links and when somebody joins */
  pin_head_order_sn: string
  group_buy_id: Id
  /** 1: the user is one of the members */
  is_add_group?: Id
  /** 1: the user has taken the red envelope */
  is_coupon?: Id
  /** template of the voucher in the red envelope */
  success_coupon?: Id
  max_participant_number: Id
  /** the one who has opened it comes first */
  group_members?: { portrait: string; open_name: string }[] | null
  share_img_url?: string
}

export const getGroup = askForPair<Reply<Group | null>>('local', 'get', $api.getGroupDetail)
export const openEnvelope = askForPair('mall', 'post', $api.pinOucherFreeexList, { hideError: true })

/** A variant of the goods that the group buys. */
export interface GroupBuySku {
  sku_id: Id
  pic?: string
  /** fen */
  price?: Id
  specName?: string
  specValue?: string
  gid: Id
  /** how many the user may still buy */
  leftLimitNum?: Id
  /** 1: exactly so many */
  buyLimitType?: Id
  /** the variant that the group was opened with */
  isRequestSkuId?: boolean
}
export const getGroupSkus = askForPair<Reply<GroupBuySku[] | null>>('local', 'get', $api.getgroupBuySkus)

export type GroupAction = 'share' | 'join' | 'order' | 'vouchers' | 'home'
export interface GroupButton {
  action: GroupAction
  text: string
}

const share: GroupButton = { action: 'share', text: '邀请好友拼团' }
const join: GroupButton = { action: 'join', text: '立即参团' }
const order: GroupButton = { action: 'order', text: '查看订单' }
const vouchers: GroupButton = { action: 'vouchers', text: '已领取红包，立即使用' }
const home: GroupButton = { action: 'home', text: '返回商城首页' }
const shortHome: GroupButton = { action: 'home', text: '商城首页' }

/** The buttons of a group's page, the main one first. */
export function buttonsOf(group: Group): GroupButton[] {
  const state = stateOf(group)
  const isMember = Number(group.is_add_group) === 1
  if (!isMember) return state === RUNNING ? [join, shortHome] : [home]
  const hasTaken = Number(group.is_coupon) === 1
  switch (state) {
    case RUNNING:
      return [share]
    // the order is paid on its own page
    case UNPAID:
      return [order]
    case COMPLETE:
      return hasTaken ? [vouchers, order] : [order]
    case FAILED:
      return hasTaken ? [vouchers, shortHome] : [home]
    default:
      return [home]
  }
}

/** Lines under the members. */
export function notesOf(group: Group): string[] {
  const state = stateOf(group)
  const isMember = Number(group.is_add_group) === 1
  if (state === FAILED && isMember) return ['已付的款项会原路退回']
  if (state !== RUNNING) return []
  const rule = `需${group.max_participant_number}人可拼团成功，时间结束后如人数不足，自动退款！`
  return isMember ? [rule, '分享3个群，拼团成功率95%'] : [`说明：${rule}`]
}

export const hasEnvelope = (group: Group) =>
  Number(group.is_add_group) === 1 &&
  Number(group.is_coupon) !== 1 &&
  stateOf(group) !== RUNNING &&
  Boolean(group.success_coupon)

/** The most seats in a row. */
const MAX_SEATS = 8

export interface Seat {
  /** missing: the seat is free */
  portrait?: string
}

/** The members in a row, then the free seats. `more` is the number of seats for which there is no room. */
export function seatsOf(group: Group): { seats: Seat[]; more: number } {
  const members: Seat[] = (group.group_members ?? []).map(({ portrait }) => ({ portrait }))
  const isComplete = stateOf(group) === COMPLETE
  const places = isComplete ? members.length : Math.max(members.length, Number(group.max_participant_number) || 0)
  if (places <= MAX_SEATS)
    return { seats: [...members, ...Array.from({ length: places - members.length }, () => ({}))], more: 0 }
  // one seat shows as free as long as the group is not complete
  const taken = members.slice(0, isComplete ? MAX_SEATS : MAX_SEATS - 1)
  const free = Array.from({ length: MAX_SEATS - taken.length }, () => ({}))
  return { seats: [...taken, ...free], more: places - (isComplete ? MAX_SEATS : members.length) }
}
