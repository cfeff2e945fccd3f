import type { AccountEntry as SentEntry, InsurancePolicy as SentPolicy } from '@/utils/services/insurance'
import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** `paid` and `total` in fen: what the insurance has paid, and what it pays at most. */
export interface InsurancePolicy extends SentPolicy {
  userId: string
  total: number
  until: string
}

export const insurancePolicies = table<InsurancePolicy>('insurancePolicies', () => [
  {
    userId: LIN,
    insurance_policy_number: 'PI202600018',
    insurance_policy_state: 2,
    insurance_people: '林小满',
    pet_name: '糯米',
    pet_variety: '英国短毛猫',
    pet_sex: '母',
    pet_age: '2岁',
    insurance_policy_period_date: [time().subtract(40, 'day'), time().add(325, 'day')]
      .map(day => day.format('YYYY-MM-DD'))
      .join('至'),
    total: 3000000,
    until: timeText(time().add(325, 'day')),
  },
])

/** Money that came into the account of a policy or a health card, or went out. */
interface AccountEntry extends SentEntry {
  userId: string
  /** 1 of the insurance, 2 of the health card */
  quota: 1 | 2
  generate_amount: number
}

export const accountEntries = table<AccountEntry>('accountEntries', () => {
  const entry = (quota: 1 | 2, daysAgo: number, remark: string, generate_amount: number, more: SentEntry = {}) => ({
    userId: LIN,
    quota,
    remark,
    generate_amount,
    create_time: timeText(time().subtract(daysAgo, 'day')),
    ...more,
  })
  const paid = (all_price: number, expense_price: number, link_order_number = '') => ({
    all_price,
    expense_price,
    real_price: all_price - expense_price,
    link_order_number,
  })
  return [
    entry(1, 9, '望川中心医院 内科诊疗', -71200, paid(89000, 71200)),
    entry(1, 23, '花坞分院 血常规检查', -12640, paid(15800, 12640)),
    entry(1, 40, '保单生效，额度下发', 3000000),
    entry(2, 3, '猫咪基础体检', -1980, paid(19800, 1980, 'v-4101')),
    entry(2, 23, '处方粮抵扣', -1250, paid(18990, 1250, 'r-5103')),
    entry(2, 96, '开通健康卡赠送', 10000),
  ]
})
