import { table, time } from '../core/state'
import type { User } from './users'

/** A coupon for the hospitals that comes with a health card or a member level. */
export interface GrantedCoupon {
  id: number
  name: string
  /** how long it is valid after it was claimed */
  days: number
  /** in tenths of the price; otherwise it has an amount */
  discount?: string
  /** yuan */
  amount?: string
}

const coupon = (id: number, name: string, days: number, worth: Pick<GrantedCoupon, 'discount' | 'amount'>) => ({
  id,
  name,
  days,
  ...worth,
})

/** With each card, once. */
export const cardCoupons: GrantedCoupon[] = [
  coupon(60501, '洗护美容30元券', 60, { amount: '30' }),
  coupon(60502, '体检8.5折券', 90, { discount: '8.5' }),
  coupon(60503, '挂号免费券', 90, { amount: '20' }),
]
/** With each card, once every month. */
export const monthlyCoupons: GrantedCoupon[] = [
  coupon(61101, '本月驱虫15元券', 30, { amount: '15' }),
  coupon(61102, '本月洗澡20元券', 30, { amount: '20' }),
]
/** With each card; the till applies them without a code. */
export const counterDiscounts: GrantedCoupon[] = [
  coupon(60701, '到店处方药9折', 365, { discount: '9' }),
  coupon(60702, '到店洗澡美容8.8折', 365, { discount: '8.8' }),
]
/** With a level; the member chooses one of them. */
export const levelCoupons: GrantedCoupon[] = [
  coupon(60201, '洗澡15元券', 30, { amount: '15' }),
  coupon(60202, '疫苗20元券', 30, { amount: '20' }),
  coupon(60203, '驱虫10元券', 30, { amount: '10' }),
]

interface Claim {
  userId: string
  coupon: number
  /** the card that it came with; empty for those of a level */
  card: string
  month: string
}
const claims = table<Claim>('welfareClaims')

const isMonthly = ({ id }: GrantedCoupon) => monthlyCoupons.some(monthly => monthly.id === id)
const month = () => time().format('YYYY-MM')

export const isClaimed = (user: User, coupon: GrantedCoupon, card = '') =>
  claims.some(
    claim =>
      claim.userId === user.userId &&
      claim.coupon === coupon.id &&
      claim.card === card &&
      (!isMonthly(coupon) || claim.month === month()),
  )

export const claim = (user: User, coupon: GrantedCoupon, card = '') =>
  void claims.push({ userId: user.userId, coupon: coupon.id, card, month: month() })
