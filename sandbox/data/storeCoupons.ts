import { asTimePasses, newId, table, time } from '../core/state'
import { LIN, type User } from './users'

/** A coupon that is redeemed in a hospital. */
export interface StoreCoupon {
  userId: string
  couponCode: string
  /** 1 discount, else an amount */
  templateType: number
  templateValue: string
  templateName: string
  minConsumption: string
  maxDiscoun: string
  validDate: string
  applyHospital: string
  /** 1 usable, 2 used, 3 expired */
  status: number
  /** order number of the health card that it came with */
  card?: string
}

interface Terms {
  /** how long it is valid; below 0 it has expired */
  days?: number
  /** in tenths of the price; or else an amount in yuan */
  discount?: string
  amount?: string
  minConsumption?: string
  status?: number
  card?: string
}

function coupon(
  { userId }: Pick<User, 'userId'>,
  couponCode: string,
  templateName: string,
  { days = 60, discount, amount = '20', minConsumption = '无门槛', status = 1, card }: Terms,
): StoreCoupon {
  const end = time().add(days, 'day')
  const [from, until] = [days < 0 ? end.subtract(60, 'day') : time(), end].map(day => day.format('YYYY.MM.DD'))
  return {
    userId,
    couponCode,
    templateType: discount ? 1 : 2,
    templateValue: discount ?? amount,
    templateName,
    minConsumption,
    maxDiscoun: discount ? '最高抵扣50元' : '',
    validDate: `${from}-${until}`,
    applyHospital: '全国 Tavro 宠物医院',
    status,
    card,
  }
}

export const storeCoupons = table<StoreCoupon>('storeCoupons', () => {
  const minConsumption = '满100元可用'
  const own = (code: string, name: string, terms: Terms) => coupon({ userId: LIN }, code, name, terms)
  return [
    own('SC10001', '洗护美容券', { amount: '30', minConsumption }),
    own('SC10002', '体检折扣券', { discount: '8.5', minConsumption }),
    own('SC10003', '挂号券', { status: 2 }),
    own('SC10004', '驱虫券', { amount: '15', days: -3, status: 3 }),
  ]
})

const [USABLE, , EXPIRED] = [1, 2, 3]
asTimePasses(() => {
  const today = time().format('YYYY.MM.DD')
  for (const entry of storeCoupons)
    if (entry.status === USABLE && entry.validDate.split('-')[1]! < today) entry.status = EXPIRED
})

/** Gives a user a coupon, of 20 yuan unless the terms say otherwise. */
export function grantStoreCoupon(user: User, name: string, terms: Omit<Terms, 'status'> = {}) {
  const granted = coupon(user, `SC${newId()}`, name, terms)
  storeCoupons.unshift(granted)
  return granted
}

/** A number of coupons that are given away, one to each user. */
export interface Delivery {
  deliveryNo: string
  name: string
  terms: Omit<Terms, 'status'>
  left: number
  takers: string[]
  isAllowShare: '0' | '1'
}
export const deliveries = table<Delivery>('couponDeliveries', () => [
  { deliveryNo: 'DL2026001', name: '新朋友洗护券', terms: { amount: '30' }, left: 200, takers: [], isAllowShare: '1' },
  { deliveryNo: 'DL2026002', name: '老客体检券', terms: { discount: '8' }, left: 50, takers: [LIN], isAllowShare: '0' },
  { deliveryNo: 'DL2026003', name: '驱虫体验券', terms: { amount: '15' }, left: 0, takers: [], isAllowShare: '1' },
])

/** Codes that are exchanged for a coupon, each of them once. */
export const couponCodes = table<{ code: string; name: string; amount: string; userId: string }>('couponCodes', () => [
  { code: 'TAVRO2026BATH00001', name: '洗澡25元券', amount: '25', userId: '' },
  { code: 'TAVRO2026CHECK0002', name: '体检50元券', amount: '50', userId: '' },
  { code: 'TAVRO2025USED00003', name: '洗澡25元券', amount: '25', userId: LIN },
])
