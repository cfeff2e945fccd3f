import { type Ref, shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { hideLoading, showLoading, showToast } from '@/platform/feedback'
import { onHide, onShow, onUnload, usePage } from '@/platform/pageEvents'
import { currentPage } from '@/platform/pages'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import type { Id } from '@/store/types'
import { askQuietly, tellRefusal } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { isPaidAlready } from '@/utils/payment/answers'
import { askUntil } from '@/utils/payment/askUntil'
import { ordersRoute, tellOrderPaid } from '@/utils/payment/orders'
import { replace } from '@/utils/router'
import { checkOrderStatusApi } from '@/utils/services/payment'
import { ALIPAY, beginPayment, type PayQuery } from './launch'

/**
 * Storage key of the payments that users have opened a pay app for, by user. The phone may end our app meanwhile; the
 * page then still checks the payment when the user opens the order again, even if somebody else has signed in between.
 */
const KEY = 'launchedPayment'
interface Launched {
  order?: string
  id: Id
}

const PAID = 1
const wait = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))

/** Pays an order in another app. When the user comes back, the page asks whether it was paid and calls `onPaid`. */
export function usePayment(query: PayQuery, channel: Ref<number>, onPaid: () => void) {
  const page = usePage()
  const isWanted = () => currentPage() === page
  const order = query.orderSn || query.paySn
  /** The result of an earlier payment is not known yet. Starting another one now could charge the user twice. */
  const checking = shallowRef(false)
  let launched: Id | undefined

  const user = () => useRootStore().userinfo.userId ?? ''
  const kept = () => getStorageSync<Record<string, Launched | undefined>>(KEY) ?? {}

  function remember(id?: Id) {
    launched = id
    setStorageSync(KEY, { ...kept(), [user()]: id && { order, id } })
  }

  const isPaid = (order_id: Id) =>
    askUntil(
      async () => {
        const reply = await askQuietly(checkOrderStatusApi({ order_id }, { silent: true, hideError: true }))
        return Number(reply?.data?.status) === PAID || undefined
      },
      { times: 5, pause: 2000, isWanted },
    )

  async function check(id: Id) {
    checking.value = true
    const paid = await isPaid(id)
    checking.value = false
    // if the user has left the page, the result is still unknown, and the page asks again when they return
    if (paid || isWanted()) remember()
    if (paid) tellOrderPaid(query)
    return paid
  }

  const showChecking = () => showLoading('正在查询付款状态...')

  /** After an attempt the page always closes. An order that is still unpaid can be paid from the list of orders. */
  async function comeBack(id: Id) {
    showChecking()
    const paid = await check(id)
    if (!isWanted()) return
    hideLoading()
    if (paid) onPaid()
    else replace(ordersRoute(query))
  }
  onShow(() => {
    if (launched) void (checking.value ? showChecking() : comeBack(launched))
  })
  const leave = () => checking.value && hideLoading()
  onHide(leave)
  onUnload(leave)

  // a payment that was started before the app was loaded again
  const earlier = order && Object.values(kept()).find(payment => payment?.order === order)
  if (earlier) void check(earlier.id).then(paid => paid && isWanted() && onPaid())

  const pay = oneAtATime(async () => {
    if (checking.value || !checkLogin()) return
    const [refusal, payment] = await beginPayment(query, channel.value)
    if (!isWanted()) return
    if (refusal) {
      tellRefusal(refusal)
      if (!isPaidAlready(refusal)) return
      tellOrderPaid(query)
      return replace(ordersRoute(query))
    }
    remember(payment.id)
    // a phone takes a moment to change apps, in which another tap would begin another payment
    if (await payment.open()) return wait(2000)
    remember()
    showToast(channel.value === ALIPAY ? '没有打开支付宝，请重试或换一种支付方式' : '没有找到微信，请换一种支付方式')
  })

  return { pay, checking }
}
