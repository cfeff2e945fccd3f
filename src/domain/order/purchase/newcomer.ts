import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import type { MallReply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { getGoodsDetail } from '@/utils/services/mall'
import { openCheckout, openServiceCheckout } from '.'

const NEWCOMER = 2

/** Opens the checkout for one piece at the price that only new users get. */
export async function buyAsNewcomer(goods_id: Id) {
  if (!checkLogin()) return
  const query = { act: 'goods', op: 'goods_detail', goods_id, dis_id: useMallStore().dis_id }
  const reply = await askRepeatable(getGoodsDetail<MallReply<{ goods_info?: { is_virtual?: Id } }>>(query))
  // the session may have ended meanwhile
  if (!reply || !checkLogin()) return
  const purchase = { goods_id, buynum: 1, is_live: 0, activity_type: NEWCOMER } as const
  if (String(reply.datas?.goods_info?.is_virtual) === '1') openServiceCheckout(purchase)
  else openCheckout(purchase)
}
