import { oneAtATime } from '@/hooks/guards'
import type { Loaded } from '@/hooks/useLoad'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { showToast, useModal } from '@/platform/feedback'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import type { Id } from '@/utils/wire'
import { accepted, SIGNED_OUT } from '@/utils/accepted'
import { readReply, tellRefusal } from '@/utils/askFor'
import { isAnswerLost } from '@/domain/payment/answers'
import { push } from '@/utils/router'
import { exchangePointsApi, type PointsGoods } from '@/utils/services/points'

interface ExchangedGoods {
  goods_id: Id
  /** address of goods that are sent by post */
  address_id?: Id
  /** kind of the goods */
  type: Id
  /** the price that the user has seen */
  points?: Id
}

/**
 * Storage key. Holds the kind of the exchanged goods until the user learns what became of the exchange, since the app may
 * start anew meanwhile.
 */
const ON_ITS_WAY = 'exchangeOnItsWay'

/** Nobody gets their points back, so who has left an exchange that is on its way makes no other one beside it. */
const send = oneAtATime((order: object, type: Id) => {
  setStorageSync(ON_ITS_WAY, type)
  return readReply(exchangePointsApi(order, { hideError: true }), accepted)
}, 0)

/**
 * Exchanges points for goods. `open` leads to the success page; after a refusal a toast says why. The service takes its own
 * price, whatever the page has shown, so the goods are read again first.
 */
export function useExchanging(open: typeof push, { answer: goods, state, refusal, load }: Loaded<PointsGoods>) {
  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()
  const showModal = useModal()

  /** The points may be spent already, and another try could spend them twice: the user looks at their orders first. */
  async function showExchangeMayExist(type: Id) {
    const content = '网络不稳定，兑换可能已经成功，请先查看兑换订单'
    const question = { content, showCancel: true, cancelText: '留在此页', confirmText: '查看订单' }
    const answer = await showModal(question, content)
    removeStorageSync(ON_ITS_WAY)
    if (answer === 'confirm') push({ path: '/app/points/center/order', query: { type } })
  }

  return async ({ goods_id, address_id, type, points }: ExchangedGoods) => {
    // whoever leaves the app and comes back meanwhile begins a newer reading
    do await load()
    while (state.value === 'loading')
    if (!isInFront()) return
    if (state.value === 'signedOut') return tellRefusal(SIGNED_OUT)
    const now = state.value === 'ready' ? goods.value?.points : undefined
    if (now == null) return showToast(refusal.value || '所需积分没有加载出来，请稍后重试')
    if (Number(now) !== Number(points)) return showToast('所需积分有更新，请确认后再兑换')
    const earlierType = getStorageSync<Id>(ON_ITS_WAY)
    if (earlierType !== undefined && !send.busy) return showExchangeMayExist(earlierType)
    const order = { goods_id: Number(goods_id), ...(address_id && { address_id: Number(address_id) }) }
    const answer = await send(order, type)
    if (!answer) return showToast('上一次兑换正在提交，请稍候')
    const [reason] = answer
    if (reason && isAnswerLost(reason)) return showExchangeMayExist(type)
    removeStorageSync(ON_ITS_WAY)
    if (reason) return tellRefusal(reason)
    const success = { path: '/app/points/mall/exchange-success', query: { type } }
    await whenInFront(() => open(success), '兑换成功，请在“积分兑换订单”中查看')
  }
}
