import type { GoodsInfo } from '@/domain/goods/mallGoods'
import { memberAmount } from '@/domain/goods/memberPrice'
import { periodAmount } from '@/domain/goods/prices'
import { kvMultiply, kvSub } from '@/utils/money'

/** A number of deliveries that can be bought at once; amounts in yuan. */
export interface Periods {
  count: number
  /** of one delivery */
  price: number
  total: number
  /** against as many single purchases by this user; below 0 they would be cheaper */
  saving: number
}

export const periodsOf = (info: GoodsInfo): Periods[] =>
  [3, 6, 12]
    .filter(count => periodAmount(info, count))
    .map(count => {
      const price = Number(periodAmount(info, count))
      const total = kvMultiply(price, count)
      return { count, price, total, saving: kvSub(kvMultiply(memberAmount(info) ?? info.goods_price, count), total) }
    })
