import type { CheckstandQuery } from '@/domain/payment/pageQueries'
import { openAddress } from '@/platform/otherApps'
import { launchMiniProgram } from '@/platform/miniProgram'
import type { ResultPair } from '@/platform/result'
import { listShareServices } from '@/platform/share'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import { readPart } from '@/domain/payment/answers'
import {
  forwardAppSignApi,
  payPayApi,
  type PayRequest,
  payStandardApi,
  vrPayNewxcxApi,
  wxXcxPayApi,
} from '@/utils/services/payment'

export const ALIPAY = 11
export const WECHAT = 10

export type PayQuery = Partial<CheckstandQuery>

const hideError = true

/** Asks the order's own service for the request that the payment service needs. */
async function prepare(query: PayQuery, trans_type: number): Promise<ResultPair<PayRequest>> {
  const { pageType, paySn = '', orderSn = '', pintuan } = query
  if (pintuan === 'true' || pageType === 'shop') {
    const order = { app_id: 1, order_no: orderSn || paySn, order_type: pintuan === 'true' ? 4 : 1 }
    return readPart(payStandardApi(order, { hideError }), ({ data }) => data)
  }
  if (pageType === 'appointment')
    return readPart(forwardAppSignApi({ rid: paySn || orderSn }, { hideError }), ({ data }) => data)
  if (!['mall', 'mallVr', 'vip'].includes(pageType ?? ''))
    return [{ message: '找不到这个订单，请从订单列表重新支付' }, undefined]

  const order = { pay_sn: paySn, from_scene: useGoodsStore().videoScene, trans_type, pay_type: 1 }
  const request = pageType === 'mall' ? wxXcxPayApi : vrPayNewxcxApi
  return readPart(request(order, { hideError }), ({ datas }) => datas)
}

export interface Payment {
  /** the payment service answers questions about the payment by this number */
  id: Id
  /** Opens the pay app; answers whether there is one. */
  open: () => Promise<boolean>
}

/** Begins a payment. Without one it answers with the reason. */
export async function beginPayment(query: PayQuery, trans_type: number): Promise<ResultPair<Payment>> {
  const [refusal, request] = await prepare(query, trans_type)
  if (refusal) return [refusal, undefined]
  const [failure, details] = await readPart(
    payPayApi({ ...request, trans_type }, { hideError }),
    ({ data }) => data?.details,
  )
  if (failure) return [failure, undefined]
  // the distributor who brought the buyer is credited with this card only
  if (query.pageType === 'vip') useMallStore().SET_DIS_ID('')

  const { jsAppId: id, jsAppUrl: address } = details.wx_js_app
  const payment = {
    id: details.order_id,
    async open() {
      if (trans_type === ALIPAY) return openAddress(address)
      if (!(await listShareServices()).some(service => service.id === 'weixin')) return false
      await launchMiniProgram({ id, type: 0, path: address, name: '微信支付' })
      return true
    },
  }
  return [undefined, payment]
}
