import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import { COMPLETE, FAILED, type GroupOrder, RUNNING, stateOf, UNPAID } from '../groups'

/** A group as one of its members sees it, or somebody with a link to it. */
export interface Group extends GroupOrder {
  /** the order that has opened it: links name it, and whoever joins does */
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

/** What somebody can do on the page of a group, the main thing first. */
export function buttonsOf(group: Group): GroupButton[] {
  const state = stateOf(group)
  const isMember = Number(group.is_add_group) === 1
  if (!isMember) return state === RUNNING ? [join, shortHome] : [home]
  const hasTaken = Number(group.is_coupon) === 1
  switch (state) {
    case RUNNING:
      return [share]
    // the order waits for its payment there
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

const ROW = 8

export interface Seat {
  /** nobody has taken it yet when it is missing */
  portrait?: string
}

/** The members side by side, with seats that are free. Where not all fit, `more` is how many are still missing, or not shown. */
export function seatsOf(group: Group): { seats: Seat[]; more: number } {
  const members: Seat[] = (group.group_members ?? []).map(({ portrait }) => ({ portrait }))
  const isComplete = stateOf(group) === COMPLETE
  const places = isComplete ? members.length : Math.max(members.length, Number(group.max_participant_number) || 0)
  if (places <= ROW)
    return { seats: [...members, ...Array.from({ length: places - members.length }, () => ({}))], more: 0 }
  // a free seat is to be seen, however many are taken
  const taken = members.slice(0, isComplete ? ROW : ROW - 1)
  const free = Array.from({ length: ROW - taken.length }, () => ({}))
  return { seats: [...taken, ...free], more: places - (isComplete ? ROW : members.length) }
}
