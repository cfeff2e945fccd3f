import { onHide, onShareAppMessage, onShow } from '@/platform/pageEvents'
import { watch } from 'vue'
import { useRootStore } from '@/store/root'
import { BP, getSr, report } from '@/utils/report'
import { saveFootprintApi } from '@/utils/services/member'
import { decoratePromise } from '@/platform/result'
import { shareCard } from './share'
import type { Goods } from './useGoods'

/** Records the visit in the user's footprints and among the pages that lead to an order, and offers the share card. */
export function useVisit(goods: Goods) {
  const root = useRootStore()

  function saveFootprint() {
    if (root.isLogin && goods.chosenDetail) void decoratePromise(saveFootprintApi({ sku_id: Number(goods.goods_id) }))
  }
  watch(() => goods.chosenDetail?.goods_info.goods_id, saveFootprint)
  onShow(() => {
    root.SET_PAGE_LINK({ id: 18, title: '大仓（实物/虚拟）商品详情页' })
    saveFootprint()
  })

  watch(
    () => goods.goodsDetails,
    detail => {
      if (!detail) return
      BP(Number(detail.goods_info.is_virtual) ? 'fictitious_details_show' : 'whole_details_show')
      getSr().track('browse_sku_page')
    },
  )

  // a recommendation counts for the first look at the page only
  let { dis_id } = goods.entry
  onHide(() => (dis_id = ''))
  onShareAppMessage(() => {
    report('商城商品详情-分享商品', 'click')
    return goods.goodsDetails ? shareCard(goods, dis_id) : {}
  })
}
