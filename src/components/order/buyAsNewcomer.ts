import { NOT_NEW } from '@/components/member/newcomerVouchers'
import { NEWCOMER } from '@/domain/goods/activities'
import { openCheckout, openServiceCheckout } from '@/domain/order/purchase'
import { showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import type { MallReply } from '@/utils/appRequest'
import { askRepeatable, tellRefusal } from '@/utils/askFor'
import { askToSignIn, checkLogin } from '@/utils/login'
import { getGoodsDetail } from '@/utils/services/mall'

export const isNoLongerNew = () => [2, 3].includes(useRootStore().isNewPerson)

/**
 * Opens the checkout for one piece at the price that only new users get. `refuse` tells those who are no longer new,
 * which may show only after a sign-in.
 */
export async function buyAsNewcomer(goods_id: Id, refuse: (message: string) => unknown = showToast) {
  if (!(await askToSignIn())) return
  const page = currentPage()
  const query = { act: 'goods', op: 'goods_detail', goods_id, dis_id: useMallStore().dis_id }
  const [reply, [notKnown]] = await Promise.all([
    askRepeatable(getGoodsDetail<MallReply<{ goods_info?: { is_virtual?: Id } }>>(query)),
    decoratePromise(useRootStore().getIsNewPerson()),
  ])
  // the user may have left meanwhile, or the session have ended
  if (!reply || currentPage() !== page || !checkLogin()) return
  // the checkout would ask the ordinary price without a word
  if (notKnown) return tellRefusal(notKnown)
  if (isNoLongerNew()) return void refuse(NOT_NEW)
  const purchase = { goods_id, buynum: 1, is_live: 0, activity_type: NEWCOMER } as const
  if (String(reply.datas?.goods_info?.is_virtual) === '1') openServiceCheckout(purchase)
  else openCheckout(purchase)
}
