import { usePagedList } from '@/hooks/usePagedList'
import { onLoad, onPullDownRefresh, onReachBottom } from '@/platform/pageEvents'
import { getPointsGoodsApi, type PointsGoods } from '@/utils/services/points'

const SIZE = 10

/** The goods of a page of the points mall, by what it filters them for at the time. */
export function usePointsGoods(filter: () => object) {
  const list = usePagedList<PointsGoods>(
    page => getPointsGoodsApi({ page_size: SIZE, page_index: page, ...filter() }),
    {
      size: SIZE,
      key: ({ id }) => id,
    },
  )
  onLoad(list.reload)
  onReachBottom(list.next)
  onPullDownRefresh(list.reload)
  return list
}
