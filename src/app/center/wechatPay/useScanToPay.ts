import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { useIsInFront } from '@/hooks/whenInFront'
import { requestPayment } from '@/platform/payment'
import { decoratePromise } from '@/platform/result'
import { replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askQuietly, sessionEnded } from '@/utils/askFor'
import { readLocalOrder, readMallOrder, type ScannedOrder } from './payment'

/** `closed`: paid already, or cancelled. `unread`: the order could not be read, so nothing is known of it. */
export type PayState = 'paying' | 'success' | 'fail' | 'closed' | 'unread'

/** Pays the order of a scanned code, and keeps the screen that shows the code informed. */
export function useScanToPay([key = '', sid = '', kind]: string[]) {
  const state = shallowRef<PayState>('paying')
  const order = shallowRef<ScannedOrder>()
  const problem = shallowRef('')

  const notifyScreen = (type: 'progress' | 'success' | 'fail') =>
    void askQuietly($http.local.post($api.setPushMessage, { sid, body: JSON.stringify({ type }) }, { hideError: true }))

  function stop(next: PayState, reason?: unknown) {
    if (reason) sessionEnded(reason)
    problem.value = reason ? replyMessage(reason, '支付发生错误') : ''
    state.value = next
  }

  const isInFront = useIsInFront()
  const start = oneAtATime(async () => {
    state.value = 'paying'
    notifyScreen('progress')
    const [unread, found] = await decoratePromise(kind === 'm' ? readMallOrder(key) : readLocalOrder(key))
    if (!found) return stop('unread', unread)
    order.value = found
    if (!found.isOpen) return stop('closed')
    const [refused, request] = await decoratePromise(found.prepare())
    if (!request) return stop('fail', refused)
    const [failure] = isInFront() ? await requestPayment(request) : ['the user has left']
    const outcome = failure ? 'fail' : 'success'
    stop(outcome)
    notifyScreen(outcome)
  })
  return { state, order, problem, start }
}
