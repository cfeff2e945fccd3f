import { shallowRef } from 'vue'
import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { oneAtATime } from '@/hooks/guards'
import { pageBelow } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { needsSignIn } from '@/utils/accepted'
import { tellRefusal, wasLost } from '@/utils/askFor'
import { back, replace } from '@/utils/router'
import type { Id } from '@/utils/wire'

const GOODS = 'app/mall/page/goodsDetail'

interface Ordered {
  goods_id: Id
  /** "11|1,12|3": the lines of the order, which are lines of the cart if `ifcart` says so */
  cart_id: string
  ifcart: number
}

/** What the mall refuses at the checkout of these goods. The page shows `refusal` in a popup. */
export function useRefusal({ goods_id, cart_id, ifcart }: Ordered) {
  const mall = useMallStore()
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
  /**
   * Leads back to the cart if it has none of these goods any more, since they were ordered on another phone: the mall
   * would refuse them each time. An order and its price that are refused together are answered once.
   */
  const offerCart = oneAtATime(async () => {
    if (!ifcart) return false
    const [error] = await decoratePromise(mall.refreshCart())
    const ids = cart_id.split(',').map(line => line.split('|')[0])
    const lines = mall.cart.cart_list.flatMap(({ goods }) => goods)
    if (error || lines.some(line => ids.includes(String(line.cart_id)))) return false
    refusal.value = { error: '商品已不在购物车中，可能已经下单', action_text: '返回购物车', action: 5 }
    return true
  })
  /** Shows why the mall refuses. Answers whether it offers something that the buyer can do about it. */
  function refuse(reason: unknown) {
    if (offerWayOut(reason)) return true
    if (!ifcart || needsSignIn(reason) || wasLost(reason)) tellRefusal(reason)
    else void offerCart().then(isOffered => isOffered === false && tellRefusal(reason))
    return false
  }
  return { refusal, followRefusal, offerWayOut, offerCart, refuse, toGoods }
}
