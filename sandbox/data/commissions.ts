import type { CashoutRecord } from '@/app/center/my-community-group/services'
import { newId, table, time, timeText } from '../core/state'
import { type CommunityGroup, communityGroups, groupState, secondsLeft } from './communityGroups'
import { LIN, type User } from './users'

/* What the leaders of neighbourhood groups earn, and what they have had paid out. Amounts in fen. */

export interface Cashout extends CashoutRecord {
  userId: string
  cash_out_bn: string
  /** 0 applied, 1 approved, 2 rejected, 3 paid out */
  status: 0 | 1 | 2 | 3
  cash_out: number
  create_time: string
  memo: string
}

const account = {
  cash_name: '林小满',
  cash_account: '6200 **** **** 0018',
  cash_bank: '云雀银行',
  cash_branch: '望川支行',
}

export const cashouts = table<Cashout>('cashouts', () =>
  [
    [0, 6000, 2, ''],
    [1, 5200, 9, ''],
    [3, 8800, 33, ''],
    [2, 9900, 41, '开户支行与账号不符，请联系客服修改后重新申请'],
    [3, 5000, 70, ''],
    [3, 12000, 102, ''],
  ].map(([status, cash_out, daysAgo, memo], index) => ({
    userId: LIN,
    cash_out_bn: `TX26${String(9100 - index * 37)}`,
    status: status as Cashout['status'],
    cash_out: Number(cash_out),
    create_time: timeText(time().subtract(Number(daysAgo), 'day')),
    memo: String(memo),
  })),
)

const PERCENT = 5
/** earned in groups that are no longer listed */
const EARLIER = 51771

/** Only members of the distribution programme earn anything. */
export const hasCommission = ({ userId }: User) => userId === LIN

const sumOf = (list: { cash_out: number }[]) => list.reduce((sum, { cash_out }) => sum + cash_out, 0)

/** The bank account that the distribution programme pays to. */
export const accountOf = (user: User) => (hasCommission(user) ? account : {})

export function groupsInMonth(user: User, year: number, month: number) {
  const prefix = `${year}-${String(month).padStart(2, '0')}`
  return communityGroups.filter(
    ({ userId, is_dis, created_at }) => userId === user.userId && is_dis && created_at.startsWith(prefix),
  )
}

const ordersIn = ({ members }: CommunityGroup) => members.reduce((sum, { pay_amount }) => sum + pay_amount, 0)
/** What successful groups bring to their leader. It can be paid out once that their time is over. */
function earnedIn(groups: CommunityGroup[], isOver: boolean) {
  const own = groups.filter(group => group.is_dis && groupState(group) === 1 && !secondsLeft(group) === isOver)
  return own.reduce((sum, group) => sum + Math.round((ordersIn(group) * PERCENT) / 100), 0)
}

export function commissionIn(user: User, year: number, month: number) {
  const groups = groupsInMonth(user, year, month)
  return {
    pay_amount: groups.filter(group => groupState(group) === 1).reduce((sum, group) => sum + ordersIn(group), 0),
    commissions: `${PERCENT}%`,
    wait_amount: earnedIn(groups, false),
    paid_amount: earnedIn(groups, true),
  }
}

export function commissionOf(user: User) {
  const own = cashouts.filter(({ userId }) => userId === user.userId)
  const frozen = sumOf(own.filter(({ status }) => status < 2))
  const led = communityGroups.filter(({ userId }) => userId === user.userId)
  const earned = hasCommission(user) ? EARLIER + earnedIn(led, true) : 0
  return {
    commission_cash: earned - sumOf(own.filter(({ status }) => status !== 2)),
    commission_frozen: frozen,
    ...accountOf(user),
  }
}

/** Applies for a payment; returns the reason if that is not possible. */
export function withdraw(user: User, cash_out: number): string | undefined {
  if (!hasCommission(user)) return '您还不是分销员'
  if (!Number.isInteger(cash_out) || cash_out < 5000) return '最低提现金额50元'
  if (cash_out > commissionOf(user).commission_cash) return '超出可提现金额'
  cashouts.unshift({
    userId: user.userId,
    cash_out_bn: `TX26${newId()}`,
    status: 0,
    cash_out,
    create_time: timeText(),
    memo: '',
  })
}
