import { table, time } from '../core/state'
import { LIN } from './users'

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
}

const coupon = (code: string, templateName: string, templateType: number, templateValue: string, status = 1) => ({
  userId: LIN,
  couponCode: code,
  templateType,
  templateValue,
  templateName,
  minConsumption: '满100元可用',
  maxDiscoun: templateType === 1 ? '最高抵扣50元' : '',
  validDate: `${time().subtract(10, 'day').format('YYYY.MM.DD')}-${time().add(50, 'day').format('YYYY.MM.DD')}`,
  applyHospital: '全国 Tavro 宠物医院',
  status,
})

export const storeCoupons = table<StoreCoupon>('storeCoupons', () => [
  coupon('SC10001', '洗护美容券', 2, '30'),
  coupon('SC10002', '体检折扣券', 1, '8.5'),
  coupon('SC10003', '挂号券', 2, '20', 2),
])
