import type { GoodsItem } from '@/domain/goods/listedGoods'
import type { ListPage } from '@/hooks/usePagedList'
import type { Id } from '@/utils/wire'
import type { MallReply, Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import { getGoodsList, getShopGoodsListApi } from '@/utils/services/vip'

const SIZE = 10
const MEMBERS = 3
type CoveredGoods = MallReply<{ goods_list?: GoodsItem[] | null }> & { hasmore?: boolean }

interface Filter {
  /** only goods that the health card helps to pay; otherwise all with a member price */
  isCovered: boolean
  keyword?: string
  /** of covered goods */
  category?: Id
}

/** A page of goods for members. */
export async function loadMemberGoods(
  page: number,
  { isCovered, keyword, category }: Filter,
): Promise<ListPage<GoodsItem>> {
  if (isCovered) {
    const query = { keyword, page: SIZE, curpage: page, gc_ids: category }
    const { datas, hasmore } = await demand(getGoodsList<CoveredGoods>(query))
    return { rows: datas?.goods_list, more: Boolean(hasmore) }
  }
  const query = { type: MEMBERS, good_name: keyword, page_index: page, page_size: SIZE }
  const { data: rows, total } = await demand(getShopGoodsListApi<Reply<GoodsItem[] | null>>(query))
  return { rows, total }
}
