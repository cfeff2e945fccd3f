import type { GoodsItem } from '@/domain/goods/listedGoods'
import { goodsMemberPrice, goodsPrice } from '@/domain/goods/listedPrices'
import { type EquityGoods, equityTypes } from '@/domain/member/equityGoods'
import type { MallReply, Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { getGoodsListApi } from '@/utils/services/mall'
import { getShopGoodsListApi, getVipGiftList } from '@/utils/services/vip'

type MallGoods = MallReply<{ goods_list?: EquityGoods[] | null }>
type Goods = Reply<EquityGoods[] | null>
const quiet = { hideError: true }

/** Goods of the local shops' service, whose fields have other names and units. */
const readMemberGoods = (item: GoodsItem): EquityGoods => ({
  goods_id: item.sku_id ?? item.goods_id ?? '',
  name: item.short_name || item.name,
  goods_image: item.pic,
  // goods in another promotion have no member price
  member_price_1: Number(goodsMemberPrice(item)) || goodsPrice(item),
})

/** The goods of an equity by its kind; undefined when they could not be loaded. */
export async function loadEquityGoods(kind?: number, goods_id?: unknown): Promise<EquityGoods[] | undefined> {
  switch (kind) {
    case equityTypes.cardGoods: {
      if (!goods_id) return []
      const reply = await askQuietly(getGoodsListApi<MallGoods>({ goods_id }, quiet))
      return reply && (reply.datas?.goods_list ?? [])
    }
    case equityTypes.memberPrices: {
      const reply = await askQuietly(getShopGoodsListApi<Reply<GoodsItem[] | null>>({ type: 0, page_size: 9 }, quiet))
      return reply && (reply.data ?? []).map(readMemberGoods)
    }
    case equityTypes.giftBags: {
      const reply = await askQuietly(getVipGiftList<Goods>({ state: 1, stock_state: 1 }, quiet))
      return reply && (reply.data ?? [])
    }
    default:
      return []
  }
}
