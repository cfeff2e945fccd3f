import { oneAtATime } from '@/hooks/guards'
import { currentPage } from '@/platform/pages'
import { useVipStore } from '@/store/vip'
import { push } from '@/utils/router'

const STANDARD = 1

/** Opens the checkout for the kind of health card whose price the app shows: that of the user's card, if they have one. */
export const buyShownCard = oneAtATime(async () => {
  const vip = useVipStore()
  const findOrder = () => vip.vipOrderList.find(({ order_sn }) => order_sn === vip.vipCardInfo.order_sn)
  if (vip.vipCardInfo.vip_card_state && !findOrder()) {
    const page = currentPage()
    await vip.getVipCardInfo({ isCheckOrder: true })
    if (currentPage() !== page) return
  }
  push({ path: '/app/vip/checkstand', query: { id: findOrder()?.t_id ?? STANDARD } })
})
