import { findPaidTogether } from '@/components/order/orderActions'
import { dueNow, dueTogether } from '@/domain/order/amounts'
import type { MallOrder } from '@/domain/order/mallOrders'
import { isBalanceStage } from '@/domain/order/presale'
import { parseJson } from '@/platform/json'
import { requestPayment } from '@/platform/payment'
import { useGoodsStore } from '@/store/goods'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { askQuietly, demand } from '@/utils/askFor'
import { wxXcxPayApi } from '@/utils/services/payment'

type PaymentRequest = Parameters<typeof requestPayment>[0]

/** An order of the mall or of a shop nearby, as this page needs it. */
export interface ScannedOrder {
  /** yuan */
  amount?: Id
  isOpen: boolean
  /** asks for what the pay sheet needs */
  prepare: () => Promise<PaymentRequest>
}

const AWAITS_PAYMENT = 10
const quiet = { hideError: true }

/** What the pay sheet takes: one part of a presale, and the sum of orders that are paid together. */
async function amountDue(order: MallOrder) {
  if (isBalanceStage(order)) return dueNow(order)
  const group = await askQuietly(findPaidTogether(order, order.pay_sn))
  return group && dueTogether(group.order_list)
}

export async function readMallOrder(order_id: string): Promise<ScannedOrder> {
  const call = $http.mall.get<MallReply<{ order_info?: MallOrder }>>($api.member_order, { order_id }, quiet)
  const { order_info: order } = (await demand(call)).datas
  if (!order) throw { message: '订单不存在' }
  const isOpen = Number(order.order_state) === AWAITS_PAYMENT
  return {
    amount: isOpen ? await amountDue(order) : order.order_amount,
    isOpen,
    async prepare() {
      const wish = { pay_sn: order.pay_sn, from_scene: useGoodsStore().videoScene }
      const { datas } = await demand(wxXcxPayApi(wish, quiet))
      const { timeStamp, sign, orderInfo = '', ...request } = datas
      return { ...request, timeStamp: String(timeStamp), paySign: sign, orderInfo } as unknown as PaymentRequest
    },
  }
}

type SentLocalOrder = { state?: Id; totalMoney?: Id; orderNo?: Id }
export async function readLocalOrder(orderSn: string): Promise<ScannedOrder> {
  const call = $http.local.get<Reply & { orderListInfo?: SentLocalOrder }>(
    $api.getArriveHomeOrderDetail,
    { orderSn },
    quiet,
  )
  const { orderListInfo: order } = await demand(call)
  if (!order) throw { message: '订单不存在' }
  return {
    amount: order.totalMoney,
    isOpen: Number(order.state) === AWAITS_PAYMENT,
    async prepare() {
      const wish = { openid: useRootStore().userinfo.openId, order_sn: order.orderNo }
      const { data } = await demand($http.local.post<Reply<string | null>>($api.setOrderpay, wish, quiet))
      const answer = parseJson(data ?? '{}') as { code?: number; details?: { wx_jsapi?: PaymentRequest } }
      if (answer.code !== 200 || !answer.details?.wx_jsapi) throw { message: '支付发生错误' }
      return answer.details.wx_jsapi
    },
  }
}
