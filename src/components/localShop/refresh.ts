import { useLocalMallStore } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { askStock } from './cart'

/** What the shop may have changed since goods were put into the cart. */
const factsOf = (goods: LocalCartLine) => ({
  price: goods.price,
  marketing_price: goods.marketing_price,
  vip_price: goods.vip_price,
  only_vip_price: goods.only_vip_price,
  promotion: goods.promotion,
  weight: goods.weight,
  product_type: goods.product_type,
  sku_group: goods.sku_group,
  is_prescribed_drug: goods.is_prescribed_drug,
})

/** Brings the cart of the open shop up to date: prices and promotions, stock, and what is still on sale. */
export async function refreshCart() {
  const store = useLocalMallStore()
  const { finance_code, shoppingCart } = store.shopsDetails
  if (!shoppingCart.length) return
  const product_id = shoppingCart.map(({ id }) => id).join()

  async function ask<T>(path: string): Promise<T[]> {
    const query = { channel_id: 1, product_id, finance_code }
    const reply = await askQuietly($http.local.get<Reply<T[] | null>>(path, query, { hideError: true }))
    return reply?.data ?? []
  }
  /** Changes the lines that are in the cart by now; the user may have changed it, or opened another shop. */
  function update(changesOf: (line: LocalCartLine) => Partial<LocalCartLine> | undefined) {
    const now = store.shopsDetails
    if (now.finance_code === finance_code)
      store.SET_SHOPPING_CART(now.shoppingCart.map(line => ({ ...line, ...changesOf(line) })))
  }

  async function getGoods() {
    const found = await ask<LocalCartLine>($api.getGoodsDetails)
    update(({ id }) => {
      const goods = found.find(item => String(item.id) === String(id))
      return goods && factsOf(goods)
    })
  }
  async function checkStock() {
    const stocks = await askStock(shoppingCart)
    if (!stocks) return
    update(({ sku_id }) => (sku_id in stocks ? { stock: stocks[sku_id] } : undefined))
    type Shelf = { finance_code: Id; state_info: Record<string, number> }
    const shelves = await ask<Shelf>($api.getGoodsUpdownstatus)
    const shelf = shelves.find(entry => String(entry.finance_code) === String(finance_code))?.state_info ?? {}
    update(({ id }) => (id in shelf ? { isInvalid: shelf[id] } : undefined))
  }
  await Promise.all([getGoods(), checkStock()])
}
