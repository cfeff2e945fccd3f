/* What the payment pages read from their address. All values are texts; a flag is "true" or anything else. */

type Flag = 'true' | 'false'

/** Kinds of order: goods, services, the member card, a local delivery, a hospital appointment. */
export type OrderKind = 'mall' | 'mallVr' | 'vip' | 'shop' | 'appointment'

/** `app/center/payment/payment-list`, the cashier */
export interface PaymentListQuery {
  orderType: 'mall' | 'shop'
  /** kind of a mall order */
  pageType?: OrderKind
  /** virtual goods */
  isVrProduct?: Flag
  /** a group-buy order */
  pintuan?: Flag
  pay_sn?: string
  order_sn: string
  order_id?: string
  /** a period purchase */
  isPeriod?: Flag
  /** whole fen */
  order_amount: string
  first_order?: string
  /** "8": value card, "1": no value card can pay */
  recommendPayType?: string
  /** the amount is a presale deposit */
  deposit?: Flag
  insurance_policy_number?: string
  /** shop of a local order */
  finance_code?: string
  hasGroup?: string
}

/** `app/goods/checkstand`, where Alipay and WeChat Pay take over */
export interface CheckstandQuery {
  /** whole fen */
  price: string
  paySn?: string
  orderSn?: string
  pageType: OrderKind
  pintuan?: Flag
  isPeriod?: Flag
  isVrProduct?: Flag
  insurancePolicyNumber?: string
  /** the amount is a presale deposit */
  deposit?: Flag
}

/** `app/goods/pay-success` */
export interface PaySuccessQuery {
  orderSn: string
  orderId?: string
  /** yuan; for `love` the number of love coins */
  price?: string
  pageType?: 'mall' | 'mallVr' | 'shop' | 'local' | 'love'
  /** "insurance" when the order carried the pet-insurance benefit */
  insurancePolicyNumber?: string
}
