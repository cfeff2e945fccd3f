import { Capacitor } from '@capacitor/core'
import { ChatApp, hasChatApp, type PaymentOrder } from './chatApp'
import { showToast } from './feedback'
import { decoratePromise, type ResultPair } from './result'
import { readBill } from './standIns/bill'
import { openLayer } from './standIns/layers'

export interface PaymentOutcome {
  errMsg: string
}

const failed = (reason: string): ResultPair<PaymentOutcome> => [{ errMsg: `requestPayment:fail ${reason}` }, undefined]

/**
 * Lets the user pay an order in WeChat ("wxpay"). A payment that the user breaks off is a failure like any other;
 * whether money has moved, only the payment service knows for certain.
 */
export async function requestPayment(order: PaymentOrder): Promise<ResultPair<PaymentOutcome>> {
  if (Capacitor.isNativePlatform()) {
    if (!(await hasChatApp())) return failed('not installed')
    const [error] = await decoratePromise(ChatApp.pay(order))
    return error ? failed((error as Partial<Error>).message ?? 'cancel') : [undefined, { errMsg: 'requestPayment:ok' }]
  }
  const bill = await readBill(order.package)
  if (!bill) {
    showToast('请在手机App中完成支付')
    return failed('not supported')
  }
  const paid = await openLayer<boolean>(() => import('./standIns/PaymentSheet.vue'), { bill }, { otherApp: true })
  return paid ? [undefined, { errMsg: 'requestPayment:ok' }] : failed('cancel')
}
