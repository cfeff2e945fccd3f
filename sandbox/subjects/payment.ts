/*
 * Takes a payable order through payment, and plays the payment service and payment app as well. A
 * pay call opens a payment with beginPayment and returns its id, a request for the payment
 * service, or the fields of a WeChat bill. Bills carry the payment's id as `order`; when one is
 * paid through `/sandbox/pay`, the listeners registered here look that id up and settle the
 * payment. Until then its `method` is empty, which is what the query and the check against paying
 * twice go by.
 */
import { type Call, newId, now, subject } from '../core'
import {
  beginPayment,
  type Bill,
  dueOrder,
  findBill,
  findPayment,
  issueBill,
  type Payable,
  type PayableKind,
  payBill,
  type Payment,
  settle,
  whenPaid,
} from '../payments'

/** `trans_type` of the checkstand and of value cards. Any other pays with WeChat at once. */
const APPS = [10, 11]
const CARDS = 8

/** What the payment service is asked for; it knows the amount by the payment. */
const payRequest = ({ id }: Payment, { title }: Payable) => ({ out_trade_no: id, subject: title })

function chatPayment({ id: order, amount }: Payment, { title }: Payable) {
  // The payment's id goes in as the bill's order, so the listeners below can get back from the
  // bill to the payment. The time stamp is in whole seconds: 1700000000999 ms becomes 1700000000.
  const reference = issueBill({ kind: 'wechat', order, title, amount })
  return { timeStamp: Math.floor(now() / 1000), nonceStr: `n${newId()}`, package: reference, signType: 'MD5' }
}

/**
 * Called once per route with the kinds it accepts, and returns the handler that beginPayment holds
 * to those kinds.
 */
const payInMall = (kinds: PayableKind[]) => (call: Call) => {
  const { payment, order } = beginPayment(call, call.text('pay_sn'), kinds)
  const type = call.number('trans_type')
  // Paying by card needs no bill, so the id alone goes back. With 10 or 11 no bill exists yet
  // either: `/pay/pay-api/pay` issues it later from the returned `out_trade_no` and `subject`.
  if (type === CARDS) return { order_id: payment.id }
  return APPS.includes(type) ? payRequest(payment, order) : { ...chatPayment(payment, order), sign: 'sandbox' }
}

// Runs once on import, so a bill of either method can settle its payment. Bills that belong to no
// payment are passed over.
for (const method of ['alipay', 'wechat'] as const) {
  whenPaid(method, bill => {
    const payment = findPayment(bill.order)
    if (payment) settle(payment, method)
  })
}

/** An order may have been paid in another way, or cancelled, while its bill lay open. */
function isDue(bill: Bill) {
  const payment = findPayment(bill.order)
  // A bill without a payment counts as due, since there is no order here to check it against.
  return !payment || dueOrder(payment) !== undefined
}

export default subject({
  'mall member_payment/wx_xcx_pay': payInMall(['mall']),
  'mall member_payment/vr_pay_newxcx': payInMall(['mallVr', 'vip']),
  'POST /mall/pin-order/pay': call => {
    const { payment } = beginPayment(call, call.text('pin_order_sn'), ['group'])
    return call.answer(null, { details: { order_id: payment.id } })
  },
  'POST /order-api/order/pay': call => {
    const { payment, order } = beginPayment(call, call.text('order_sn'), ['shop'])
    const byCard = call.number('transType') === CARDS
    const details = byCard
      ? { order_id: payment.id }
      : { wx_jsapi: { ...chatPayment(payment, order), paySign: 'sandbox' } }
    return JSON.stringify({ code: 200, details })
  },
  'POST /order-api/order/pay/standard': call => {
    const kind = call.number('order_type') === 4 ? 'group' : 'shop'
    const { payment, order } = beginPayment(call, call.text('order_no'), [kind])
    return payRequest(payment, order)
  },
  'POST /api/app/pay/forward-app-sign': call => {
    const { payment, order } = beginPayment(call, call.text('rid'), ['appointment'])
    return payRequest(payment, order)
  },

  'POST /api/web/wx-pay': call => {
    const { payment, order } = beginPayment(call, call.text('rid'), ['appointment'])
    return call.answer(null, { details: { wx_jsapi: { ...chatPayment(payment, order), paySign: 'sandbox' } } })
  },

  'GET /pay/pay-api/config': () => ({ app: { open_alipay: true, open_wx: true } }),
  'POST /pay/pay-api/pay': ({ me, text, number, refuse }) => {
    const payment = findPayment(text('out_trade_no'), me.userId)
    if (!payment || payment.method) return refuse(payment ? '订单已支付，请勿重复支付' : '支付单不存在')
    const [kind, address] =
      number('trans_type') === 11 ? ['alipay', 'alipays://platformapi/pay'] : ['wechat', 'pages/pay/index']
    const title = text('subject')
    // The fresh `try` gives each attempt its own reference; with the order id alone, a second
    // attempt would repeat the first one's.
    const reference = `${address}?order=${payment.id}&try=${newId()}`
    issueBill({ kind, order: payment.id, title, amount: payment.amount, reference })
    return { details: { order_id: payment.id, wx_js_app: { jsAppId: 'gh_sandbox', jsAppUrl: reference } } }
  },
  'GET /order-api/order/pay-query': ({ me, text, refuse }) => {
    const payment = findPayment(text('order_id'), me.userId)
    return payment ? { status: payment.method ? 1 : 0 } : refuse('支付单不存在')
  },

  /* The payment app in the browser shows a bill and pays it here. */
  'POST /sandbox/bill': ({ text, json }) => {
    const bill = findBill(text('reference'))
    // most programs and pages that the app opens are no payments
    return json(bill && !bill.paid && isDue(bill) ? { bill } : {})
  },
  'POST /sandbox/pay': ({ text, json }) => {
    const bill = findBill(text('reference'))
    if (!bill) return json({ message: 'no such bill' }, 404)
    // Only an unpaid bill is tested for being due; one already paid goes on and is answered as
    // done.
    if (!bill.paid && !isDue(bill)) return json({ message: 'no longer due' }, 409)
    payBill(bill)
    return json({ done: true })
  },
})
