import { currentPage } from '@/platform/pages'
import { sessionEnded } from '@/utils/askFor'
import { yuan2fen } from '@/utils/money'
import { push, replace, type RouteOptions } from '@/utils/router'
import type { Id } from '@/utils/wire'
import { dueOf, launchedPayment } from '@/domain/payment/launchedPayments'
import type { CheckstandQuery, OrderKind, PaymentListQuery } from '@/domain/payment/pageQueries'
import { getOrderPayMethods, type OrderSource } from '@/domain/payment/payMethods'
import { forgetLatestOrder } from './sendOrder'

/** An unpaid order. */
export type PaymentOrder = {
  kind: OrderKind
  orderSn: Id
  /** the order's number unless it has a payment number of its own */
  paySn?: Id
  orderId?: Id
  /** shop of a local order */
  financeCode?: string
  /** a group-buy order */
  pintuan?: boolean
  /** a period purchase */
  isPeriod?: boolean
  /** virtual goods, where the kind does not say so */
  isVrProduct?: boolean
  /** the amount is a presale deposit */
  deposit?: boolean
  firstOrder?: Id
  insurancePolicyNumber?: string
  /** a local order of a community group */
  hasGroup?: Id
  source?: OrderSource
} & (
  | { /** amount to pay now */ yuan: number | string; fen?: undefined }
  | { /** amount to pay now */ fen: number | string; yuan?: undefined }
)

type Opening = 'push' | 'replace'

interface PaymentOptions {
  cashier?: Opening
  /** a function takes the place of the checkstand, unless an earlier payment has to be asked about there */
  checkstand?: Opening | (() => unknown)
  /** false: stored-value cards cannot pay this order, so the cashier is not considered */
  byCard?: boolean
}

function open(how: Opening, route: RouteOptions) {
  forgetLatestOrder()
  if (how === 'push') push(route)
  else replace(route)
}

const amountOf = ({ yuan, fen }: PaymentOrder) => (yuan === undefined ? Math.round(Number(fen)) || 0 : yuan2fen(yuan))

/** Leaves out what an order does not have; the router writes the rest as texts. */
function given<Query>(query: { [Name in keyof Query]?: Id | boolean }) {
  const fields = Object.entries(query) as [string, Id | boolean | undefined][]
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined && value !== ''))
}

/**
 * Hands an unpaid order over to payment: to the cashier when the payment service wants it there, to the checkstand
 * otherwise, also when the service does not answer. Answers with the page that it opened, or with `false` when there is
 * none: the user has left the calling page meanwhile, or has to sign in first and finds the order there again.
 */
export async function openPayment(
  order: PaymentOrder,
  { cashier = 'push', checkstand = 'push', byCard = true }: PaymentOptions = {},
): Promise<'cashier' | 'checkstand' | false> {
  // as long as an earlier payment may have gone through, the checkstand asks about it before it takes another one
  const isUnsettled = Boolean(launchedPayment(dueOf(order)))
  if (byCard && !isUnsettled) {
    const page = currentPage()
    const reply = await getOrderPayMethods({
      pay_money: amountOf(order),
      order_source: order.source ?? (order.kind === 'shop' ? '02' : '01'),
      finance_code: order.financeCode,
    })
    if (currentPage() !== page) return false
    // only a known user has cards to pay with; a checkout goes on, since it would forget the order that it has just made
    if (checkstand === 'push' && sessionEnded(reply)) return false
    if (Number(reply?.code) === 200 && reply.data?.is_jump_cashier) {
      open(cashier, { path: '/app/center/payment/payment-list', query: cashierQuery(order, reply.data.pay_type) })
      return 'cashier'
    }
  }
  if (typeof checkstand !== 'function') openCheckstand(order, checkstand)
  else if (isUnsettled) openCheckstand(order)
  else checkstand()
  return 'checkstand'
}

/** For orders that are always paid by Alipay or WeChat Pay. */
export function openCheckstand(order: PaymentOrder, how: Opening = 'push') {
  open(how, { path: '/app/goods/checkstand', query: checkstandQuery(order) })
}

function cashierQuery(order: PaymentOrder, recommendPayType?: Id) {
  const numbers = { order_sn: order.orderSn, order_amount: amountOf(order) }
  if (order.kind === 'shop') {
    const { hasGroup, financeCode: finance_code } = order
    return given<PaymentListQuery>({ orderType: 'shop', ...numbers, hasGroup, finance_code, recommendPayType })
  }
  return given<PaymentListQuery>({
    orderType: 'mall',
    pageType: order.kind,
    isVrProduct: order.isVrProduct ?? order.kind !== 'mall',
    pintuan: order.pintuan ?? false,
    pay_sn: order.paySn ?? order.orderSn,
    order_id: order.orderId,
    isPeriod: order.isPeriod,
    ...numbers,
    first_order: order.firstOrder,
    recommendPayType,
    deposit: order.deposit,
    insurance_policy_number: order.insurancePolicyNumber,
  })
}

function checkstandQuery(order: PaymentOrder) {
  return given<CheckstandQuery>({
    price: amountOf(order),
    paySn: order.paySn ?? order.orderSn,
    orderSn: order.orderSn,
    pageType: order.kind,
    pintuan: order.pintuan,
    isPeriod: order.isPeriod,
    isVrProduct: order.isVrProduct,
    insurancePolicyNumber: order.insurancePolicyNumber,
    deposit: order.deposit || undefined,
  })
}
