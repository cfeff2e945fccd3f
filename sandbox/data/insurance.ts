import type { AccountEntry as SentEntry, InsurancePolicy as SentPolicy } from '@/utils/services/insurance'
import { newId, table, time, timeText } from '../core/state'
import { ageText, birthdayOfNuomi, type Pet } from './pets'
import { LIN, type User } from './users'

/** `paid` and `total` in fen: what the insurance has paid, and what it pays at most. */
export interface InsurancePolicy extends SentPolicy {
  userId: string
  /** order number of the health card that it came with */
  card: string
  total: number
  until: string
}

const period = (from: number, until: number) =>
  [from, until].map(days => time().add(days, 'day').format('YYYY-MM-DD')).join('至')
const TOTAL = 3000000

export const insurancePolicies = table<InsurancePolicy>('insurancePolicies', () => [
  {
    userId: LIN,
    card: '8000000000003001',
    insurance_policy_number: 'PI202600018',
    insurance_policy_state: 2,
    insurance_people: '林小满',
    pet_name: '糯米',
    pet_variety: '英国短毛猫',
    pet_sex: '母',
    pet_age: ageText(birthdayOfNuomi()),
    insurance_policy_period_date: period(-40, 325),
    total: TOTAL,
    until: timeText(time().add(325, 'day')),
  },
])

/** A payment into an account, or out of it. */
interface AccountEntry extends SentEntry {
  /** number of the policy, or id of the health card, that it belongs to */
  account: string
  generate_amount: number
}

const COVER_BEGINS = '保单生效，额度下发'
const CARD_GIFT = '开通健康卡赠送'
const CARD_MONEY = 10000

export const accountEntries = table<AccountEntry>('accountEntries', () => {
  const entry = (account: string, daysAgo: number, remark: string, generate_amount: number, more: SentEntry = {}) => ({
    account,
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
    entry('PI202600018', 9, '望川中心医院 内科诊疗', -71200, paid(89000, 71200)),
    entry('PI202600018', 23, '花坞分院 血常规检查', -12640, paid(15800, 12640)),
    entry('PI202600018', 40, COVER_BEGINS, TOTAL),
    entry('3001', 3, '狗狗基础体检', -1980, paid(19800, 1980, 'v-4110')),
    entry('3001', 24, '处方粮抵扣', -1890, paid(18900, 1890, 'r-5117')),
    entry('3001', 96, CARD_GIFT, CARD_MONEY),
    entry('3002', 5, CARD_GIFT, CARD_MONEY),
  ]
})

/** Enters what comes into an account, or below 0 goes out. */
export const enterMovement = (account: string, remark: string, generate_amount: number, more: SentEntry = {}) =>
  void accountEntries.unshift({ account, remark, generate_amount, create_time: timeText(), ...more })

/** A new health card comes with money for goods and services. */
export const openCardAccount = (card: number) => enterMovement(String(card), CARD_GIFT, CARD_MONEY)

/** Takes out the insurance that comes with a health card. It begins once the insurer agrees. */
export const insure = ({ userId, userName }: User, card: string, pet: Pet) =>
  void insurancePolicies.push({
    userId,
    card,
    insurance_policy_number: `PI${newId()}`,
    insurance_policy_state: 1,
    insurance_people: userName,
    pet_name: pet.petName,
    pet_variety: pet.petVarietyStr,
    pet_sex: pet.petSex === 1 ? '公' : '母',
    pet_age: ageText(pet.petBirthday),
    insurance_policy_period_date: period(0, 365),
    total: TOTAL,
    until: timeText(time().add(365, 'day')),
  })
export function beginCover(policy: InsurancePolicy) {
  policy.insurance_policy_state = 2
  enterMovement(policy.insurance_policy_number, COVER_BEGINS, policy.total)
}
