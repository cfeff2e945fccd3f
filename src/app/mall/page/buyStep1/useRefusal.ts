import { shallowRef } from 'vue'
import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { hasPageBelow, pageBelow } from '@/platform/pages'
import type { MallCart } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askQuietly, tellRefusal } from '@/utils/askFor'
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
  const refusal = shallowRef<Refusal>()

  function toGoods() {
    if (pageBelow()?.route === GOODS) back()
    else replace({ path: `/${GOODS}`, query: { goods_id } })
  }
  /** A cart's checkout lies above the cart, unless a link or a restart of the app has opened it. */
  function toCart() {
    if (ifcart && hasPageBelow()) back()
    else replace('/app/mall/page/buyCar')
  }
  function followRefusal(action: number) {
    if (action === 2) toGoods()
    if (action === 5) (ifcart ? toCart : back)()
  }

  /** Opens the popup for a refusal that comes with something that the buyer can do about it. */
  function offerWayOut(reason: unknown) {
    const found = actionableRefusal(reason)
    if (found) refusal.value = found
    return Boolean(found)
  }
  /** Leads back to the cart if it has none of these goods any more, since they were ordered on another phone. */
  async function offerCart() {
    if (!ifcart) return
    const call = $http.mall.post<MallReply<MallCart>>($api.cart_list, {}, { hideError: true })
    const cart = (await askQuietly(call))?.datas
    const ids = cart_id.split(',').map(line => line.split('|')[0])
    const lines = (cart?.cart_list ?? []).flatMap(({ goods }) => goods)
    if (!cart || lines.some(line => ids.includes(String(line.cart_id)))) return
    refusal.value = { error: '商品已不在购物车中，可能已经下单', action_text: '返回购物车', action: 5 }
  }
  /** Shows why the mall refuses. Answers whether the buyer can do something about it. */
  function refuse(reason: unknown) {
    const hasWayOut = offerWayOut(reason)
    if (!hasWayOut) tellRefusal(reason)
    return hasWayOut
  }
  return { refusal, followRefusal, offerWayOut, offerCart, refuse, toGoods, toCart }
}
