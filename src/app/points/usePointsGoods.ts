import { usePagedList } from '@/hooks/usePagedList'
import { onPullDownRefresh, onReachBottom, onShow } from '@/platform/pageEvents'
import { getPointsGoodsApi, type PointsGoods } from '@/utils/services/points'

const SIZE = 10

/** The goods that a page of the points mall lists; `filter` is read at every load. */
export function usePointsGoods(filter: () => object) {
  const load = (page: number) => getPointsGoodsApi({ page_size: SIZE, page_index: page, ...filter() })
  const list = usePagedList<PointsGoods>(load, { size: SIZE, key: ({ id }) => id })
  // an exchange changes what is left, and what the user can still have
  onShow(list.renew)
  onReachBottom(list.next)
  onPullDownRefresh(list.reload)
  return list
}
