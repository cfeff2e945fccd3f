import { decoratePromise, type ResultPair } from '@/platform/result'
import type { ListPage } from '@/hooks/usePagedList'
import { useCityInfoStore, useLocationStore } from '@/store'
import { $api } from '@/utils/api'
import { demand } from '@/utils/askFor'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import type { GoodsAttributes, ListData } from './attributes'
import {
  type DepositGoods,
  fromDeposit,
  fromGroup,
  fromMall,
  fromPeriod,
  fromPresale,
  type GoodsRecord,
  type GroupGoods,
  inOrder,
  type MallGoods,
  type PeriodGoods,
} from './records'

/* Where the goods of a list come from: the mall by tag, category or hand, the product service by kind of sale. */

export type Sale = 'mall' | 'group' | 'period' | 'presale'

type Answer = ResultPair<ListPage<GoodsRecord>>
type Load = (page: number) => Promise<Answer>
type MallList = MallReply<{ goods_list?: MallGoods[] | null } | null>

/** Code of the city that the goods of a sale are looked for in. */
export function cityFor(sale: Sale) {
  const place = sale === 'mall' ? useCityInfoStore().positionCity : useLocationStore().userLocation
  return place.ad_info?.adcode || '110100'
}

const ask = <T>(
  client: 'mall' | 'local',
  url: string,
  query: object,
  read: (answer: NonNullable<T>) => ListPage<GoodsRecord>,
) => decoratePromise(demand($http[client].get<T>(url, query)).then(read))

/** Goods of a tag or a category. */
const classified =
  (size: number, query: () => object, read: (goods: MallGoods) => GoodsRecord): Load =>
  curpage =>
    ask<MallList>('mall', $api.getTagClassGoods, { curpage, page: size, ...query() }, ({ datas, hasmore }) => ({
      rows: datas?.goods_list?.map(read),
      more: Boolean(hasmore),
    }))

/** Goods that an operator picked by hand, so many at a time. */
const picked =
  (
    size: number,
    { moreList = [] }: ListData,
    query: object,
    read: (goods: MallGoods[], ids: (string | number)[]) => GoodsRecord[],
  ): Load =>
  async page => {
    const ids = moreList.slice((page - 1) * size, page * size).map(({ goods_id }) => goods_id)
    if (!ids.length) return [undefined, { rows: [], more: false }]
    return ask<MallList>('mall', $api.getGoodsByIds, { goods_id: ids.join(), page: size, ...query }, ({ datas }) => ({
      rows: read(datas?.goods_list ?? [], ids),
      more: ids.length === size,
    }))
  }

const products =
  <Goods>(url: string, query: (page: number) => object, read: (goods: Goods) => GoodsRecord): Load =>
  page =>
    ask<Reply<Goods[] | null>>('local', url, query(page), ({ data, total }) => ({
      rows: data?.map(read),
      total: Number(total) || 0,
    }))

const loaders: Record<Sale, (size: number, list: ListData, attributes: GoodsAttributes) => Load | undefined> = {
  mall(size, list, { filterByCity, goodsSort = '' }) {
    const { type, tag_id, gc_id } = list
    if (type === 'more')
      return picked(size, list, {}, (goods, ids) => inOrder(ids, goods).map(item => fromMall(item, true)))
    const from = type === 'tag' ? { tag_id } : type === 'category' ? { gc_id } : undefined
    const query = () => ({ ...from, area_c_id: filterByCity ? cityFor('mall') : '', order_type: goodsSort })
    return from && classified(size, query, item => fromMall(item))
  },

  group: (size, { type, gc_id, group_sort }) =>
    products<GroupGoods>(
      $api.getProductList,
      pageIndex => ({
        channelId: 5,
        pageIndex,
        pageSize: size,
        orderBy: group_sort || 1,
        gid: String(type) === '1' ? gc_id : undefined,
      }),
      fromGroup,
    ),

  period: (size, { type, gc_id, group_sort }) =>
    products<PeriodGoods>(
      $api.getAllPeriodGoodsList,
      page_index => ({
        channel_id: 5,
        page_index,
        page_size: size,
        orderBy: group_sort || 1,
        gid: String(type) === '1' ? gc_id : undefined,
      }),
      fromPeriod,
    ),

  presale(size, list) {
    const order = Number(list.group_sort) === 1 ? 0 : 1
    if (String(list.type) === '0')
      return products<DepositGoods>(
        $api.getDepositProductList,
        pageIndex => ({ channelId: 5, pageIndex, pageSize: size, orderBy: order }),
        fromDeposit,
      )
    const query = { order_type: order, is_presale: 1 }
    return list.mode === 'tag'
      ? classified(size, () => ({ tag_id: list.tag_id, ...query }), fromPresale)
      : picked(size, list, query, goods => goods.map(fromPresale))
  },
}

/** How to load the pages of a list; nothing for a list that names no source. */
export function sourceOf(sale: Sale, attributes: GoodsAttributes): Load | undefined {
  const { listData, count } = attributes
  const known = sale === 'mall' || ['0', '1'].includes(String(listData?.type))
  return listData && known ? loaders[sale](Number(count) || 10, listData, attributes) : undefined
}
