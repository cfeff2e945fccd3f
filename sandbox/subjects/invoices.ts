/*
 * Tells whether an order has an invoice, takes applications for one and looks up companies for the
 * invoice title. Detail, application and email go through ownInvoice, which refuses orders that
 * are not the user's. An application moves the invoice to status 2 with an issue time ahead, and
 * sending by email requires status 1.
 */
import { type Call, now, subject } from '../core'
import { invoiceOf, invoices } from '../data/invoices'
import { vrOrders } from '../data/orders'
import { leftOf } from '../payments'
import { findLocalOrder } from '../shop/localOrders'
import { findOrder, orderOf, wholeOf } from '../shop/orders'

const companies = [
  {
    name: '望川宠物用品示例有限公司',
    code: 'C1',
    corpTaxNo: '91110105MA00CDEF1X',
    corpBank: '示例银行望川支行',
    corpAccount: '6000000000000001',
    corpAddress: '北京市朝阳区阜安东大街10号',
    corpTelephone: '01000000001',
  },
  { name: '望川西示例科技有限公司', code: 'C2', corpTaxNo: '91110105MA00CDEF2Y' },
  { name: '方禾示例贸易有限公司', code: 'C3', corpTaxNo: '91110106MA00CDEF3W' },
]

/** How long it takes to issue an invoice, in ms. */
const PREPARATION = 30_000

/** The invoice of an order that is the signed-in user's own. */
function ownInvoice({ me, text, refuse }: Call) {
  // The order may be of three kinds, each found in its own place. The invoice is fetched only
  // after one of them fits.
  const order_sn = text('order_sn')
  const isService = vrOrders.some(order => order.userId === me.userId && order.order_sn === order_sn)
  if (!isService && !findOrder(me, order_sn) && !findLocalOrder(me, order_sn)) throw refuse('订单不存在')
  return invoiceOf(order_sn)
}

const NONE = 8
/** There is no invoice for an order that nobody has paid, or that was given back. */
function statusOf(order_sn: string) {
  const { status } = invoiceOf(order_sn)
  // Payments are looked up under the whole order's number. An order that orderOf does not find is
  // looked up under the number given.
  const order = orderOf(order_sn)
  return status || leftOf(order ? wholeOf(order).order_sn : order_sn) ? status : NONE
}

export default subject({
  // The state stands beside the data.
  'GET /order-api/invoice/status': ({ text, answer }) => answer(null, { invoice_status: statusOf(text('order_sn')) }),

  'GET /order-api/invoice/detail': ownInvoice,

  'POST /order-api/invoice/apply': call => {
    const { text, refuse } = call
    const invoice = ownInvoice(call)
    if (invoice.status === 1 || invoice.status === 2) return refuse('该订单已申请开票')
    // This also catches NONE, so an unpaid or refunded order stops here. Statuses 0 and 3 may go
    // on.
    if (statusOf(invoice.order_sn) > 3) return refuse('该订单不能开票')
    if (!text('email')) return refuse('请输入电子邮箱')
    // The tax number is checked only for title type 2. It takes exactly 18 digits or capital
    // letters, so lower case is refused.
    if (text('invoice_tt') === '2' && !/^[0-9A-Z]{18}$/.test(text('identify_number')))
      return refuse('纳税人识别号有误，请核对后重新填写')
    // The invoice from ownInvoice may not be in the list yet. It is added once, and a repeated
    // application reuses the same object.
    if (!invoices.includes(invoice)) invoices.push(invoice)
    Object.assign(invoice, { status: 2, issued: now() + PREPARATION })
    return null
  },

  'GET /order-api/invoice/companies': ({ text }) => {
    const word = text('keyword').trim()
    // A blank keyword must give nothing; without the first test it would match each company, since
    // every name includes an empty string.
    return companies.filter(({ name }) => word && name.includes(word)).map(({ name, code }) => ({ name, code }))
  },
  'GET /order-api/invoice/company-info': ({ text, refuse }) =>
    companies.find(({ code }) => code === text('code')) ?? refuse('没有找到企业信息'),

  'POST /order-api/invoice/send-email': call => {
    if (ownInvoice(call).status !== 1) return call.refuse('发票尚未开具')
    return /@.+\./.test(call.text('email')) ? null : call.refuse('请输入正确的邮箱地址')
  },
})
