import { keepGlimpse } from '@/domain/goods/glimpses'
import { report } from '@/utils/report'
import { push } from '@/utils/router'
import type { GoodsRecord } from './records'

/** Opens the goods' own page; goods of a flash sale open in their session. */
export function openGoods(item: GoodsRecord) {
  report('点击商品', 'click', { ...item })
  const { goods_id, title, image, cid } = item
  keepGlimpse('mall', goods_id, title, image)
  push({ path: '/app/mall/page/goodsDetail', query: cid ? { goods_id, cid } : { goods_id } })
}
