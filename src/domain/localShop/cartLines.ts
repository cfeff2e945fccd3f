import { hasEnded } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import { timeDiscountOf } from './offers'
import { isUsedUp } from './prices'

/* How many pieces of goods a cart can hold, and which of its lines can be ordered. */

/** Most pieces of a prescription drug in one order. */
export const MAX_PRESCRIBED = 10

/** Listed goods as a line of the cart. Lists come without the stock, which is asked for when a second piece is wanted. */
export const newCartLine = <Goods extends object>(goods: Goods) => ({ ...goods, stock: 1, num: 0, isInvalid: 1 })

/** Why the latest piece costs the full price; said once, with the first piece that the discount does not cover. */
export function overLimitNotice(item: LocalCartLine, quantity: number) {
  const discount = timeDiscountOf(item)
  if (!discount || hasEnded(discount) || (item.category_type !== 1 && isUsedUp(discount))) return
  const rest = discount.timeDiscount_limitCountByStock ? (discount.timeDiscount_remainCountByStock ?? 0) : Infinity
  const perOrder = discount.timeDiscount_limitCountByOrder || Infinity
  if (quantity !== Math.min(rest, perOrder) + 1) return
  return rest < perOrder ? '超出促销商品库存，超出部分原价购买' : `促销商品限购${perOrder}件，超出部分原价购买`
}

const hasStock = ({ num, stock = num }: LocalCartLine) => stock > 0 && num <= stock

export const canBeSettled = (line: LocalCartLine) => line.isInvalid !== 0 && hasStock(line)

/** Why a line cannot be settled. */
export const faultOf = (line: LocalCartLine) => (hasStock(line) ? '已下架' : '已售罄')
