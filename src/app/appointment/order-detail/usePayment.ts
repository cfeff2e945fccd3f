import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { useIsInFront } from '@/hooks/whenInFront'
import { requestPayment } from '@/platform/payment'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'

interface PayReply extends Reply {
  details?: {
    wx_jsapi?: { timeStamp: Id; nonceStr: string; package: string; signType: string; paySign: string }
  }
}
const getPayment = askForPair<PayReply>('order', 'post', $api.getWxPay, { hideError: true })

/** Pays for a booking with WeChat Pay; `reload` reads its new state. */
export function usePayment(rid: string, reload: () => Promise<void>) {
  const hasFailed = shallowRef(false)
  const isInFront = useIsInFront()
  const pay = oneAtATime(async () => {
    const reply = await askRepeatable(getPayment({ rid, openid: useRootStore().userinfo.openId }))
    const order = reply?.details?.wx_jsapi
    if (!order) return reload()
    if (!isInFront()) return
    const [error] = await requestPayment({ provider: 'wxpay', ...order, timeStamp: String(order.timeStamp) })
    hasFailed.value = Boolean(error)
    // a payment that reports an error may still have gone through
    await reload()
  })
  return { hasFailed, pay }
}
