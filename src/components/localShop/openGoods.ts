import { keepGlimpse } from '@/domain/goods/glimpses'
import { push } from '@/utils/router'
import type { Id } from '@/utils/wire'

interface Listed {
  /** of the product */
  id?: Id
  sku_id?: Id
  name?: string
  pic?: string
}

/** Opens the page of goods that a shop nearby delivers, from a list that shows their picture at `width` rpx. */
export function openGoods({ id, sku_id, name, pic }: Listed, finance_code: string, width: number) {
  keepGlimpse('shop', id ?? '', name, pic, width)
  push({ path: '/app/local/shops/goods-details', query: { id, skuId: sku_id, finance_code } })
}
