import type { EquityGoods } from '@/components/member/goods'
import { type GoodsItem, goodsMemberPrice, goodsPrice } from '@/hooks/goods'
import type { Id } from '@/store/types'
import type { MallReply, Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { getGoodsListApi } from '@/utils/services/mall'
import { getGoodsList, getShopGoodsListApi, getVipGiftList } from '@/utils/services/vip'

const CARD_GOODS = 2
export const MEMBER_PRICES = 4
const GIFT_BAGS = 5
export const HEALTH_GOODS = 10

type MallGoods = MallReply<{ goods_list?: EquityGoods[] | null }>
type Goods = Reply<EquityGoods[] | null>
const silent = { silent: true, hideError: true }

/** Goods of the local shops' service, which has names and units of its own. */
const readMemberGoods = (item: GoodsItem): EquityGoods => ({
  goods_id: item.sku_id ?? item.goods_id ?? '',
  name: item.short_name || item.name,
  goods_image: item.pic,
  // some have another offer in its place
  member_price_1: Number(goodsMemberPrice(item)) || goodsPrice(item),
})

/** The goods of an equity by its kind; nothing when they could not be loaded. */
export async function loadEquityGoods(kind?: number, goods_id?: unknown): Promise<EquityGoods[] | undefined> {
  switch (kind) {
    case CARD_GOODS: {
      if (!goods_id) return []
      const reply = await askQuietly(getGoodsListApi<MallGoods>({ goods_id }, silent))
      return reply && (reply.datas?.goods_list ?? [])
    }
    case MEMBER_PRICES: {
      const reply = await askQuietly(getShopGoodsListApi<Reply<GoodsItem[] | null>>({ type: 0, page_size: 9 }, silent))
      return reply && (reply.data ?? []).map(readMemberGoods)
    }
    case GIFT_BAGS: {
      const reply = await askQuietly(getVipGiftList<Goods>({ state: 1, stock_state: 1 }, silent))
      return reply && (reply.data ?? [])
    }
    default:
      return []
  }
}

/** Goods of some classes that the health card helps to pay. */
export async function loadHealthGoods(gc_ids: Id) {
  const reply = await askQuietly(getGoodsList<MallGoods>({ page: 999, curpage: 1, gc_ids }, silent))
  return reply && (reply.datas?.goods_list ?? [])
}
