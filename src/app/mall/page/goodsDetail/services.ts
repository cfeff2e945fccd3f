import type { GoodsDetailAnswer } from '@/domain/goods/mallGoods'
import type { FlashSaleEntry, GroupBuyOffer } from '@/domain/goods/offers'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { getGoodsDetail } from '@/utils/services/mall'
import { readTime } from '@/utils/dates'

/* The requests of the goods page. They show no toasts, since the page shows the failures that matter to the user. */

const quiet = { hideError: true }

interface DetailQuery {
  goods_id: Id
  area_id: Id
  dis_id: Id
  activity_type?: Id
  voucher_live?: number
}
export const askDetail = (query: DetailQuery) =>
  getGoodsDetail<MallReply<GoodsDetailAnswer>>({ act: 'goods', op: 'goods_detail', area_code: 440304, ...query }, quiet)

/** The description of the goods as HTML. */
export async function askBody(goods_id: Id) {
  const [, body] = await getGoodsDetail<unknown>(
    { act: 'goods', op: 'goods_body', goods_id },
    { ...quiet, auth: false },
  )
  return typeof body === 'string' ? body : undefined
}

/** The SKU in a flash sale, with what is left of it; nothing when it is not part of the sale, or the sale is over. */
export async function askFlashSale(sku_id: Id, cid: Id, spu_id: Id): Promise<FlashSaleEntry | undefined> {
  const [[, list], [, stock]] = await Promise.all([
    decoratePromise(
      $http.localNew.get<Reply<FlashSaleEntry[] | null>>($api.seckillProductSkuList, { sku_id, cid, spu_id }, quiet),
    ),
    decoratePromise(
      $http.localNew.get<Reply<{ stock_surplus?: number } | null>>($api.seckillProductStock, { sku_id, cid }, quiet),
    ),
  ])
  const entry = list?.data?.[0]
  if (String(entry?.sku_id) !== String(sku_id) || String(entry?.cid) !== String(cid)) return undefined
  if (readTime(entry!.now_date) >= readTime(entry!.end_date)) return undefined
  return { ...entry!, stock_surplus: Number(stock?.data?.stock_surplus ?? entry!.stock_surplus) || 0 }
}

/** What the SKU costs a group, if groups can buy it. */
export async function askGroupBuy(skuId: Id, productId: Id): Promise<GroupBuyOffer | undefined> {
  const { userId, openId } = useRootStore().userinfo
  const [, reply] = await decoratePromise(
    $http.local.get<Reply<GroupBuyOffer | null>>($api.getGroupBuyInfo, { userId, openId, skuId, productId }, quiet),
  )
  return reply?.data?.gid ? reply.data : undefined
}
