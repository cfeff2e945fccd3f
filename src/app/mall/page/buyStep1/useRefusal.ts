import { shallowRef } from 'vue'
import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { pageBelow } from '@/platform/pages'
import { tellRefusal } from '@/utils/askFor'
import { back, replace } from '@/utils/router'
import type { Id } from '@/utils/wire'

const GOODS = 'app/mall/page/goodsDetail'

/** What the mall refuses at the checkout of these goods. The page shows `refusal` in a popup. */
export function useRefusal(goods_id: Id) {
  const refusal = shallowRef<Refusal>()

  function toGoods() {
    if (pageBelow()?.route === GOODS) back()
    else replace({ path: `/${GOODS}`, query: { goods_id } })
  }
  function followRefusal(action: number) {
    if (action === 2) toGoods()
    if (action === 5) back()
  }

  /** Opens the popup for a refusal that comes with something that the buyer can do about it. */
  function offerWayOut(reason: unknown) {
    const found = actionableRefusal(reason)
    if (found) refusal.value = found
    return Boolean(found)
  }
  /** Shows why the mall refuses. Answers whether the buyer can do something about it. */
  function refuse(reason: unknown) {
    const hasWayOut = offerWayOut(reason)
    if (!hasWayOut) tellRefusal(reason)
    return hasWayOut
  }
  return { refusal, followRefusal, offerWayOut, refuse, toGoods }
}
