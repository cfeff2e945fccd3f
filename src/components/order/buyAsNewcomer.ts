import { NEWCOMER } from '@/domain/goods/activities'
import { openCheckout, openServiceCheckout } from '@/domain/order/purchase'
import { currentPage } from '@/platform/pages'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import type { MallReply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { askToSignIn, checkLogin } from '@/utils/login'
import { getGoodsDetail } from '@/utils/services/mall'

/** Opens the checkout for one piece at the price that only new users get. */
export async function buyAsNewcomer(goods_id: Id) {
  if (!(await askToSignIn())) return
  const page = currentPage()
  const query = { act: 'goods', op: 'goods_detail', goods_id, dis_id: useMallStore().dis_id }
  const reply = await askRepeatable(getGoodsDetail<MallReply<{ goods_info?: { is_virtual?: Id } }>>(query))
  // the user may have left meanwhile, or the session have ended
  if (!reply || currentPage() !== page || !checkLogin()) return
  const purchase = { goods_id, buynum: 1, is_live: 0, activity_type: NEWCOMER } as const
  if (String(reply.datas?.goods_info?.is_virtual) === '1') openServiceCheckout(purchase)
  else openCheckout(purchase)
}
