import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

/* What the leader of neighbourhood groups asks their service. Amounts in fen. */

const quiet = { hideError: true }

export interface CountedRows<Row> extends Reply<Row[] | null> {
  /** number of all rows */
  total?: number
}

export interface GroupMasterInfo {
  /** earns a commission */
  has_commission?: boolean
}
export const getGroupMasterInfo = askForPair<Reply<GroupMasterInfo | null>>('local', 'get', $api.getGroupMasterInfoApi)

export interface MyGroupItem {
  id: Id
  /** 0 running, 1 succeeded, 2 failed */
  status: number
  /** seconds left, below 0 once it is over */
  surplus_time: number
  store_img?: string
  store_name?: string
  /** 1: the leader takes the goods for all */
  final_take_type?: number
  receiver_address?: string
  pay_monery: number
  min_amount: number
}
export const getMyGroups = askForPair<CountedRows<MyGroupItem>>('local', 'get', $api.getCommunityGroupListApi)

export interface GroupCommission extends Reply {
  pay_amount?: number
  /** as it is to be read */
  commissions?: Id
  wait_amount?: number
  paid_amount?: number
}
export const getCommission = askForPair<GroupCommission>('local', 'get', $api.getMyGroupCommissionApi)

export interface GroupMemberOrder {
  order_sn: string
  /** 1 accepted, 2 refund under way, 3 cancelled, 4 completed */
  order_status: number
  created_at?: string
  group_address?: string
  /** name and number in one text */
  mbmber?: string
  goods_list?: { goods_img?: string; goods_name: string; specs?: string; goods_num: Id }[] | null
}
export const getMemberOrders = askForPair<CountedRows<GroupMemberOrder>>(
  'local',
  'get',
  $api.getGroupMemberOrderListApi,
)
export const completeMemberOrder = askForPair<Reply>('local', 'post', $api.postGroupMemberOrderCompletedApi, quiet)

/** What can be withdrawn, and to which account; whatever else comes with it goes back with an application. */
export interface CommissionInfo {
  commission_cash: number
  commission_frozen: number
  cash_name?: string
  cash_account?: string
  cash_bank?: string
  cash_branch?: string
}
export const getCommissionInfo = askForPair<Reply<CommissionInfo | null>>('local', 'get', $api.commissionInfo)

export interface CashoutRecord extends Omit<CommissionInfo, 'commission_cash' | 'commission_frozen'> {
  cash_out_bn: string
  /** 0 applied, 1 approved, 2 rejected, 3 paid out */
  status: number
  cash_out: number
  create_time?: string
  /** why it was rejected */
  memo?: string
}
export const getCashouts = askForPair<CountedRows<CashoutRecord>>('local', 'post', $api.commissionCashoutIist)
export const applyForCashout = askForPair<Reply>('local', 'post', $api.commissionCashout, quiet)
