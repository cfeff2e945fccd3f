import { reactive, toRefs, watch } from 'vue'
import { defineStore } from 'pinia'
import { cartTotals } from './carts'
import { setters } from './setters'
import type { BuyAgain, LocalCartLine, LocalPromotion, LocalShop, TimeDiscount } from './types'
import { localTime } from '@/utils/localTime'
import { fenText } from '@/utils/money'
import type { Id } from '@/utils/wire'

const emptyShop = (): LocalShop => ({
  shoppingCartNum: 0,
  shoppingCartPrice: 0,
  shoppingCart: [],
  timeDiscountSet: {},
})

const timeDiscounts = (promotions: LocalPromotion[] | null | undefined) =>
  (promotions ?? []).filter(({ type }) => type === 2)

/** Whether a time-limited discount is over; one without an end never is. Both texts have one form, so they compare. */
export const hasEnded = ({ timeDiscount_endDate: end }: LocalPromotion) => Boolean(end && end < localTime())

/** How many pieces of a quantity a time-limited discount covers. */
export function getTimeDiscountNumber(discount: LocalPromotion, quantity: number) {
  if (hasEnded(discount)) return 0
  const { timeDiscount_remainCountByStock: rest = 0, timeDiscount_limitCountByOrder: perOrder } = discount
  return Math.min(quantity, discount.timeDiscount_limitCountByStock ? rest : quantity, perOrder || quantity)
}

/** Gives the discounts of a shop's cart to its lines, the newest first, until the shop's limit per order is reached. */
function allocateDiscounts({ promotion, shoppingCart }: LocalShop) {
  const limit = timeDiscounts(promotion).at(-1)?.timeDiscount_maxSkuCountByOrder
  const discounted: Record<string, TimeDiscount> = {}
  for (const line of [...shoppingCart].reverse()) {
    // taken off the shelf
    if (line.isInvalid === 0) continue
    for (const discount of timeDiscounts(line.promotion)) {
      const timeDiscountNumber = getTimeDiscountNumber(discount, line.num)
      if (timeDiscountNumber <= 0) continue
      const { marketing_price = 0, price: originPrice } = line
      const price = discount.timeDiscount_type === 0 ? marketing_price : fenText(marketing_price)
      discounted[line.id] = { data: line, timeDiscountNumber, price, originPrice }
    }
    if (limit && Object.keys(discounted).length >= limit) break
  }
  return discounted
}

/** The local-delivery shop that is open, and the carts of all shops. */
export const useLocalMallStore = /* @__PURE__ */ defineStore('localMall', () => {
  const state = reactive({
    shopsList: [] as LocalShop[],
    shopsDetails: { ...emptyShop(), finance_code: 0, shipping_fee: 0, min_charge: 0, discountList: [] } as LocalShop,
    /** goods of an earlier order, for the shop page to put into the cart */
    buyAgainProductInfo: {} as BuyAgain,
    /** prescription of the order being placed */
    prescribeInfo: {} as object,
  })

  const savedPlace = (shop = state.shopsDetails.finance_code) =>
    state.shopsList.findIndex(({ finance_code }) => String(finance_code) === String(shop))

  /** Saves a copy of the open shop, so that later changes reach the saved cart only by the next call. */
  function SET_SHOP_LIST() {
    const copy = JSON.parse(JSON.stringify(state.shopsDetails)) as LocalShop
    const place = savedPlace()
    if (place < 0) state.shopsList.push(copy)
    else state.shopsList[place] = copy
  }
  function setTimeDiscountList(ready?: LocalShop['timeDiscountSet']) {
    state.shopsDetails.timeDiscountSet = ready ?? allocateDiscounts(state.shopsDetails)
  }

  /** Gives the open shop the cart that was saved for it. */
  function restoreCart() {
    const saved = state.shopsList[savedPlace()] ?? emptyShop()
    const { shoppingCart, shoppingCartNum, shoppingCartPrice } = JSON.parse(JSON.stringify(saved)) as LocalShop
    Object.assign(state.shopsDetails, { shoppingCart, shoppingCartNum, shoppingCartPrice })
    setTimeDiscountList()
  }
  // replaced as a whole when another browser tab has changed a cart
  watch(() => state.shopsList, restoreCart, { flush: 'sync' })

  return {
    ...toRefs(state),
    ...setters(state, { SET_BUY_AGAIN_PRODUCT_INFO: 'buyAgainProductInfo', SET_PRESCRIBE_INFO: 'prescribeInfo' }),
    SET_SHOP_LIST,
    setTimeDiscountList,
    restoreCart,

    SET_SHOPPING_CART(lines?: LocalCartLine[] | null) {
      Object.assign(state.shopsDetails, cartTotals(lines ?? []))
      SET_SHOP_LIST()
      setTimeDiscountList()
    },
    SET_SHOPPING_PRICE(total: number) {
      state.shopsDetails.shoppingCartPrice = total
    },
    /** Takes ordered goods out of the cart of a shop, open or not. What has come into it since stays. */
    removeOrdered(shop: Id, ordered: LocalCartLine[]) {
      const saved = state.shopsList[savedPlace(shop)]
      if (!saved) return
      const countOf = ({ id }: LocalCartLine) => ordered.find(line => String(line.id) === String(id))?.num ?? 0
      const rest = saved.shoppingCart.map(line => ({ ...line, num: line.num - countOf(line) }))
      Object.assign(saved, cartTotals(rest.filter(({ num }) => num > 0)))
      restoreCart()
    },
    /** Forgets the saved cart of a shop, by default the open one. */
    CLEAR_SHOP_LIST(shop?: Id) {
      const place = savedPlace(shop)
      if (place >= 0) state.shopsList.splice(place, 1)
    },
    CLEAR_SHOPS_DETAILS() {
      state.shopsDetails = emptyShop()
    },
    SET_SHOPS_DETAILS(fields: Partial<LocalShop>) {
      Object.assign(state.shopsDetails, fields)
      setTimeDiscountList()
    },
  }
})
