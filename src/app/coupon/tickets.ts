import { figureText, formatAmount, yuanText } from '@/utils/money'
import type { MallVoucher, StoreCoupon } from '@/utils/services/coupons'

interface Ticket {
  face: string
  unit?: string
  conditions: string[]
  title?: string
  dates: string
  rules: string[]
}

const filled = (texts: (string | false | undefined)[]) =>
  texts.filter(text => typeof text === 'string' && text !== '') as string[]

export function voucherTicket(voucher: MallVoucher): Ticket {
  const dates = filled([voucher.voucher_start_date_text, voucher.voucher_end_date_text])
  return {
    face: String(formatAmount(voucher.voucher_price)),
    conditions: [`满${yuanText(voucher.voucher_limit)}元可用`],
    title: voucher.voucher_title,
    dates: dates.join('-'),
    rules: voucher.voucher_desc_text ?? [],
  }
}

const DISCOUNT = 1
const isDiscount = ({ templateType }: StoreCoupon) => Number(templateType) === DISCOUNT

/** The value in large type. A discount without a value tells it in its name; amounts have the ticket's usual unit. */
function faceOf(coupon: StoreCoupon): Pick<Ticket, 'face' | 'unit'> {
  const { templateValue } = coupon
  if (!isDiscount(coupon)) return { face: figureText(templateValue), unit: undefined }
  return Number(templateValue) ? { face: figureText(templateValue), unit: '折' } : { face: '折扣券', unit: '' }
}

export function storeTicket(coupon: StoreCoupon): Ticket {
  const { templateValue, minConsumption, maxDiscoun, validDate = '' } = coupon
  return {
    ...faceOf(coupon),
    conditions: filled([Number(templateValue) ? minConsumption : '无门槛', isDiscount(coupon) && maxDiscoun]),
    title: coupon.coupon_name ?? coupon.templateName,
    dates: validDate,
    rules: filled([
      validDate && `有效期限：${validDate}`,
      coupon.applyHospital && `适用范围：${coupon.applyHospital}`,
      minConsumption,
      maxDiscoun && `最高抵扣：${maxDiscoun.replace(/^最高抵扣[：:]?/, '')}`,
    ]),
  }
}
