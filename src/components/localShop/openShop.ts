import { useLocalMallStore } from '@/store/localMall'
import type { LocalShopFacts } from '@/store/types'

/** Makes a shop the open one, to which goods, cart and checkout refer, with the cart that the user left there. */
export function openShop(shop: LocalShopFacts) {
  const store = useLocalMallStore()
  store.CLEAR_SHOPS_DETAILS()
  store.SET_SHOPS_DETAILS(shop)
  const saved = store.shopsList.find(({ finance_code }) => finance_code === shop.finance_code)
  if (!saved) return
  const { shoppingCart, shoppingCartNum, shoppingCartPrice } = saved
  const copy = JSON.parse(JSON.stringify(shoppingCart)) as typeof shoppingCart
  store.SET_SHOPS_DETAILS({ shoppingCart: copy, shoppingCartNum, shoppingCartPrice })
}
