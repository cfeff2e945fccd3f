import type { LocalCartLine, LocalShop } from './types'

/** The number of pieces in a local shop's cart, and what they cost in yuan at their ordinary prices. */
export function cartTotals(shoppingCart: LocalCartLine[]) {
  const sum = shoppingCart.reduce((total, { price, num }) => total + Number(price) * num, 0)
  return {
    shoppingCart,
    shoppingCartNum: shoppingCart.reduce((total, { num }) => total + num, 0),
    shoppingCartPrice: Math.round(sum * 100) / 100,
  }
}

const byId = <Entry, Key>(entries: Entry[], idOf: (entry: Entry) => Key) =>
  new Map(entries.map(entry => [String(idOf(entry)), entry]))

/** Joins the carts that a user had in local shops with those filled since. Of goods in both, the newer quantity holds. */
export function joinCarts(before: LocalShop[], since: LocalShop[]): LocalShop[] {
  const shops = byId(before, shop => shop.finance_code)
  for (const shop of since) {
    const code = String(shop.finance_code)
    const lines = byId([...(shops.get(code)?.shoppingCart ?? []), ...shop.shoppingCart], line => line.id)
    shops.set(code, { ...shop, ...cartTotals([...lines.values()]) })
  }
  return [...shops.values()]
}
