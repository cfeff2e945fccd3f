import { FLASH_SALE } from '@/domain/goods/activities'
import { useGoodsStore } from '@/store/goods'
import { push } from '@/utils/router'
import type { Id } from '@/utils/wire'
import { type BuyStep1Query, type BuyStepVr1Query, checkoutRoute, serviceCheckoutRoute } from './queries'

export { type OrderLine, writeLines } from './queries'
export {
  type BuyStep1Query,
  type BuyStepVr1Query,
  checkoutRoute,
  readBuyStep1Query,
  readBuyStepVr1Query,
  serviceCheckoutRoute,
} from './queries'

/** An entry of a flash sale that is about to be bought, with the answer that its goods page has shown. */
export interface FlashSale {
  cid: Id
  /** fen for one piece */
  price: number
  goods: {
    /** pictures, separated by commas */
    goods_image?: string
    store_info?: { store_id: Id; store_name: string }
    goods_info: {
      goods_id: Id
      goods_commonid: Id
      goods_name: string
      is_virtual?: Id
    }
  }
}

/**
 * Opens the checkout of goods that are delivered. A group buy or a request for help travels in the query, a flash sale
 * in the page's memory. The checkout reads neither from a store, so no later order can be sent as one of them.
 */
export function openCheckout(query: BuyStep1Query, flash?: FlashSale) {
  push({ ...checkoutRoute(flash ? { ...query, activity_type: FLASH_SALE } : query), carry: { flash } })
}

/** Opens the checkout of services. */
export const openServiceCheckout = (query: BuyStepVr1Query) => push(serviceCheckoutRoute(query))

/** Forgets a group buy that the user has begun on a goods page: for other goods, and for buying alone. */
export function resetPurchase() {
  const goods = useGoodsStore()
  goods.SET_IS_SPELL_BTN(false)
  goods.SET_PIN_HEAD_ORDERSN('')
  goods.SET_GROUP_BUY_ID(0)
  goods.SET_PIN_GOODS_SPEC([])
}
