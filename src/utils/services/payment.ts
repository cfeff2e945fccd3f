import { $api } from '@/utils/api'
import type { MallReply, Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/* Paying by Alipay and WeChat Pay. The order's own service prepares a request, with which the payment service pays. */

/** What the payment service wants to know; the app only hands it on. */
export type PayRequest = Record<string, unknown>

export const getPayConfigApi = askForPair<Reply<{ app?: Record<string, unknown> } | null>>(
  'local',
  'get',
  '/pay/pay-api/config',
)

export const wxXcxPayApi = askForPair<MallReply<PayRequest>>('mall', 'post', $api.wx_xcx_pay)
export const vrPayNewxcxApi = askForPair<MallReply<PayRequest>>('mall', 'post', $api.vr_pay_newxcx)
export const payStandardApi = askForPair<Reply<PayRequest>>('local', 'post', '/order-api/order/pay/standard')
export const forwardAppSignApi = askForPair<Reply<PayRequest>>('main', 'post', '/api/app/pay/forward-app-sign')

export const payPayApi = askForPair<
  Reply<{ details?: { order_id: string | number; wx_js_app: { jsAppId: string; jsAppUrl: string } } }>
>('local', 'post', '/pay/pay-api/pay')
/** `status` 1: paid */
export const checkOrderStatusApi = askForPair<Reply<{ status?: number | string } | null>>(
  'local',
  'get',
  '/order-api/order/pay-query',
)
