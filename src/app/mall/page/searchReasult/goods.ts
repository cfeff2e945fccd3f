import type { GoodsClass, GoodsQuery } from '@/components/goods/classifyQuery/classes'
import type { GoodsItem } from '@/domain/goods/listedGoods'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'

/* The requests of the result page. */

export interface Wanted {
  keyword: string
  voucher_t_id?: string
  /** id of the goods to which similar ones are listed */
  similarTo?: string
}
type Goods = MallReply<{ goods_list?: GoodsItem[] | null } | null>

const orders: Record<GoodsQuery['sort'], string> = {
  mixed: ' desc',
  sales: 'goods_salenum desc',
  dear: 'goods_price desc',
  cheap: 'goods_price asc',
}

export function askForGoods({ keyword, voucher_t_id, similarTo }: Wanted, { gcId, sort }: GoodsQuery, curpage: number) {
  if (similarTo) {
    const query = { act: 'goods', op: 'recommend_by_goods', goods_id: similarTo, curpage }
    return $http.mall.get<Goods>('index.php', query)
  }
  const query = { page: 10, curpage, keyword, order_by: orders[sort], gc_id: gcId }
  if (voucher_t_id) return $http.mall.get<Goods>($api.getVoucherGoodsList, { ...query, voucher_t_id })
  const search = { act: 'goods', op: 'goods_list', ...query }
  return $http.mall.get<Goods>('index.php', search)
}

interface ClassRecord {
  gc_id: Id
  gc_name: string
  gc_parent_id: Id
  /** 1: first level */
  deep: Id
}
export interface Classes {
  goods_class?: Record<string, ClassRecord> | ClassRecord[] | null
  voucher_text?: string
}
export const askForClasses = ({ keyword, voucher_t_id }: Wanted) =>
  $http.mall.get<MallReply<Classes | null>>($api.getGoodsClass, {
    voucher_t_id: voucher_t_id ? Number(voucher_t_id) : undefined,
    keyword,
  })

/** Puts the classes into two levels; the mall sends them in one list. */
export function readClasses({ goods_class }: Classes): GoodsClass[] {
  const all = Object.values(goods_class ?? {})
  return all
    .filter(({ deep }) => Number(deep) === 1)
    .map(({ gc_id, gc_name }) => ({
      gc_id,
      gc_name,
      children: all.filter(({ deep, gc_parent_id }) => Number(deep) !== 1 && String(gc_parent_id) === String(gc_id)),
    }))
}
