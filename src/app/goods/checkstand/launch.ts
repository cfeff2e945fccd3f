import { openAddress } from '@/platform/device'
import { launchMiniProgram } from '@/platform/miniProgram'
import { listShareServices } from '@/platform/share'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/store/types'
import { askFor } from '@/utils/askFor'
import type { CheckstandQuery } from '@/utils/payment/types'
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

/** The order's own service names what is to be paid. */
async function prepare(query: PayQuery, trans_type: number): Promise<PayRequest | undefined> {
  const { pageType, paySn = '', orderSn = '', pintuan } = query
  if (pintuan === 'true' || pageType === 'shop') {
    const order = { app_id: 1, order_no: orderSn || paySn, order_type: pintuan === 'true' ? 4 : 1 }
    return (await askFor(payStandardApi(order, { hideError })))?.data
  }
  if (pageType === 'appointment')
    return (await askFor(forwardAppSignApi({ rid: paySn || orderSn }, { hideError })))?.data
  if (!['mall', 'mallVr', 'vip'].includes(pageType ?? '')) return undefined

  const order = { pay_sn: paySn, from_scene: useGoodsStore().videoScene, trans_type, pay_type: 1 }
  const request = pageType === 'mall' ? wxXcxPayApi : vrPayNewxcxApi
  return (await askFor(request(order, { hideError })))?.datas
}

const KEY = 'launchedPayment'
interface Launched {
  order?: string
  id: Id
}

/**
 * The payment of an order that the user has gone to a pay app for. The phone may throw the app away meanwhile: who comes
 * back to the order then still learns what became of it.
 */
export const rememberPayment = (launched?: Launched) =>
  launched ? setStorageSync(KEY, launched) : removeStorageSync(KEY)
export function recallPayment(order: string | undefined) {
  const launched = getStorageSync<Launched>(KEY)
  return order && launched?.order === order ? launched.id : undefined
}

export interface Payment {
  /** by which the payment service tells whether it was paid */
  id: Id
  /** Opens the pay app; answers whether there is one. */
  open: () => Promise<boolean>
}

/** Begins a payment. When there is none, the user has read why. */
export async function beginPayment(query: PayQuery, trans_type: number): Promise<Payment | undefined> {
  const request = await prepare(query, trans_type)
  const reply = request && (await askFor(payPayApi({ ...request, trans_type }, { hideError })))
  const details = reply?.data?.details
  if (!details) return undefined
  // whoever brought the buyer gets the credit for this card only
  if (query.pageType === 'vip') useMallStore().SET_DIS_ID('')

  const { jsAppId: id, jsAppUrl: address } = details.wx_js_app
  return {
    id: details.order_id,
    async open() {
      if (trans_type === ALIPAY) return openAddress(address)
      if (!(await listShareServices()).some(service => service.id === 'weixin')) return false
      await launchMiniProgram({ id, type: 0, path: address, name: '微信支付' })
      return true
    },
  }
}
