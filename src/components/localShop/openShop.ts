import { useLocalMallStore } from '@/store/localMall'
import type { LocalShopFacts } from '@/store/types'
import { refreshCart } from './refresh'

/** Makes a shop the open one, to which goods, cart and checkout refer, with the cart that the user left there. */
export function openShop(shop: LocalShopFacts) {
  const store = useLocalMallStore()
  store.CLEAR_SHOPS_DETAILS()
  store.SET_SHOPS_DETAILS(shop)
  store.restoreCart()
  // it may have been left days ago
  void refreshCart()
}
