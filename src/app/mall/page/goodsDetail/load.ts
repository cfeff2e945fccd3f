import { FLASH_SALE } from '@/domain/goods/activities'
import type { GoodsDetailAnswer } from '@/domain/goods/mallGoods'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import { accepted } from '@/utils/accepted'
import { withDelivery } from './detail'
import { askDetail, askFlashSale, askGroupBuy } from './services'
import type { GoodsEntry } from './types'

/** The record of an SKU, or why there is none. */
export async function loadDetail(entry: GoodsEntry, id: Id) {
  const [error, reply] = await askDetail({
    goods_id: id,
    area_id: '',
    dis_id: useMallStore().dis_id,
    activity_type: entry.cid ? FLASH_SALE : entry.activity_type,
    voucher_live: entry.live_coupon_id ? Number(entry.live_coupon_id) : undefined,
  })
  const detail = accepted(reply) && reply.datas?.goods_info ? reply.datas : undefined
  return { detail: detail && withDelivery(detail), reason: error ?? reply }
}

/** The flash sale and the group buy of an SKU. Goods in another activity cannot be bought by a group. */
export async function loadOffers(
  entry: GoodsEntry,
  { goods_info: { goods_id, goods_commonid, activity_type } }: GoodsDetailAnswer,
) {
  const [secKillInfo, spellInfo] = await Promise.all([
    entry.cid ? askFlashSale(goods_id, entry.cid, goods_commonid) : undefined,
    Number(activity_type) || entry.type ? undefined : askGroupBuy(goods_id, goods_commonid),
  ])
  return { secKillInfo, spellInfo }
}
