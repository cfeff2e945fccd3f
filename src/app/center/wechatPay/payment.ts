import { requestPayment } from '@/platform/payment'
import type { ResultPair } from '@/platform/result'
import { useGoodsStore } from '@/store/goods'
import { useRootStore } from '@/store/root'
import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { readReply } from '@/utils/askFor'
import { wxXcxPayApi } from '@/utils/services/payment'

type PaymentRequest = Parameters<typeof requestPayment>[0]

/** An order as this page needs it, whoever keeps it. */
export interface ScannedOrder {
  /** yuan */
  amount?: Id
  isOpen: boolean
  /** asks for what the pay sheet needs */
  prepare: () => Promise<PaymentRequest>
}

const AWAITS_PAYMENT = 10
const quiet = { silent: true, hideError: true }

/** The reply of a service that did what it was asked to; throws the reason where it did not. */
async function take<T>(call: Promise<ResultPair<T>> | Promise<T>): Promise<NonNullable<T>> {
  const [error, reply] = await readReply(call as Promise<T>)
  if (error) throw error
  return reply
}

type SentOrder = { order_state?: Id; order_amount?: Id; pay_sn?: Id }
export async function readMallOrder(order_id: string): Promise<ScannedOrder> {
  const call = $http.mall.get<MallReply<{ order_info?: SentOrder }>>($api.member_order, { order_id }, quiet)
  const { order_info: order } = (await take(call)).datas
  if (!order) throw { message: '订单不存在' }
  return {
    amount: order.order_amount,
    isOpen: Number(order.order_state) === AWAITS_PAYMENT,
    async prepare() {
      const wish = { pay_sn: order.pay_sn, from_scene: useGoodsStore().videoScene }
      const { datas } = await take(wxXcxPayApi(wish, quiet))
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
  const { orderListInfo: order } = await take(call)
  if (!order) throw { message: '订单不存在' }
  return {
    amount: order.totalMoney,
    isOpen: Number(order.state) === AWAITS_PAYMENT,
    async prepare() {
      const wish = { openid: useRootStore().userinfo.openId, order_sn: order.orderNo }
      const { data } = await take($http.local.post<Reply<string | null>>($api.setOrderpay, wish, quiet))
      const answer = JSON.parse(data ?? '{}') as { code?: number; details?: { wx_jsapi?: PaymentRequest } }
      if (answer.code !== 200 || !answer.details?.wx_jsapi) throw { message: '支付发生错误' }
      return answer.details.wx_jsapi
    },
  }
}
