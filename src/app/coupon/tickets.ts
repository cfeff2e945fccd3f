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

export function storeTicket(coupon: StoreCoupon): Ticket {
  const { templateValue, minConsumption, maxDiscoun, validDate = '' } = coupon
  const isDiscount = Number(coupon.templateType) === DISCOUNT
  // a coupon without a value says what it is worth in its name
  const isOpen = !Number(templateValue)
  return {
    face: isDiscount && isOpen ? '折扣券' : figureText(templateValue),
    unit: isDiscount ? (isOpen ? '' : '折') : undefined,
    conditions: filled([isOpen ? '无门槛' : minConsumption, isDiscount && maxDiscoun]),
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
