import { type Ref, shallowRef } from 'vue'
import { dueOf, forgetPayment, launchedPayment, rememberPayment } from '@/domain/payment/launchedPayments'
import { leaveSettled, leaveUnpaid, tellOrderChanged, tellOrderPaid } from '@/domain/payment/orderLists'
import { oneAtATime } from '@/hooks/guards'
import { useIsInFront } from '@/hooks/whenInFront'
import { showToast, useWaiting } from '@/platform/feedback'
import { onShow } from '@/platform/pageEvents'
import type { Id } from '@/utils/wire'
import { replyMessage } from '@/utils/accepted'
import { readReply, tellRefusal } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { isCancelled, isPaidAlready } from '@/domain/payment/answers'
import { askUntil } from '@/domain/payment/askUntil'
import { checkOrderStatusApi } from '@/utils/services/payment'
import { ALIPAY, beginPayment, type PayQuery } from './launch'

const PAID = 1
/** The service's words for a payment that never reached it: no money was taken. Any other refusal proves nothing. */
const NEVER_BEGUN = '支付单不存在'
/** `unknown`: the service has not answered */
type Result = 'paid' | 'unpaid' | 'unknown'

const wait = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))

/** Pays an order in another app. When the user comes back, the page asks whether it was paid and calls `onPaid`. */
export function usePayment(query: PayQuery, channel: Ref<number>, onPaid: () => void) {
  const isWanted = useIsInFront()
  const { showLoading, hideLoading } = useWaiting()
  const due = dueOf({ ...query, pintuan: query.pintuan === 'true', deposit: query.deposit === 'true' })
  /** The service is being asked about a payment. Starting another one now could charge the user twice. */
  const checking = shallowRef(false)
  /** the payment that was begun on this page */
  let launched: Id | undefined

  function remember(id?: Id) {
    launched = id
    if (id) rememberPayment(due, id)
    else forgetPayment(due)
  }

  async function askForResult(order_id: Id): Promise<Result> {
    let result: Result = 'unknown'
    await askUntil(
      async () => {
        const [reason, reply] = await readReply(checkOrderStatusApi({ order_id }, { hideError: true }))
        const isUnpaid = reason && replyMessage(reason, '') === NEVER_BEGUN
        if (reason) result = isUnpaid ? 'unpaid' : 'unknown'
        else result = Number(reply.data?.status) === PAID ? 'paid' : 'unpaid'
        return isUnpaid || result === 'paid' || undefined
      },
      { times: 5, pause: 2000, isWanted },
    )
    return result
  }

  /** Asks what became of a payment and tells the user. Answers with nothing when the user has left the page. */
  async function settle(id: Id) {
    checking.value = true
    const result = await askForResult(id)
    checking.value = false
    hideLoading()
    // a payment without a result stays remembered: it is asked about again when the user opens the order
    if (result === 'paid' || (result === 'unpaid' && isWanted())) remember()
    if (result === 'paid') tellOrderPaid(query)
    if (!isWanted()) return undefined
    if (result === 'paid') onPaid()
    if (result === 'unknown') showToast('还没有查到付款结果，请勿重复付款', { duration: 3000 })
    return result
  }

  const showChecking = () => showLoading('正在查询付款状态...')

  /** After an attempt the page always closes. An order that is still unpaid can be paid from the list of orders. */
  async function comeBack(id: Id) {
    showChecking()
    const result = await settle(id)
    if (result && result !== 'paid') leaveUnpaid(query)
  }
  onShow(() => {
    if (launched) void (checking.value ? showChecking() : comeBack(launched))
  })

  const earlier = launchedPayment(due)
  if (earlier) void settle(earlier)

  const pay = oneAtATime(async () => {
    if (checking.value || !checkLogin()) return
    const unsettled = launchedPayment(due)
    if (unsettled && (await settle(unsettled)) !== 'unpaid') return
    // it also blocks taps: another way to pay would come too late
    showLoading('正在打开支付')
    const [refusal, payment] = await beginPayment(query, channel.value).finally(hideLoading)
    if (!isWanted()) return
    if (refusal) {
      tellRefusal(refusal)
      if (isCancelled(refusal)) tellOrderChanged(query)
      else if (isPaidAlready(refusal)) tellOrderPaid(query)
      else return
      return leaveSettled(query)
    }
    remember(payment.id)
    // a phone takes a moment to change apps, in which another tap would begin another payment
    if (await payment.open()) return wait(2000)
    remember()
    showToast(channel.value === ALIPAY ? '没有打开支付宝，请重试或换一种支付方式' : '没有找到微信，请换一种支付方式')
  })

  return { pay, checking }
}
