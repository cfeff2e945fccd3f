import { decoratePromise } from '@/platform/result'
import { useGoodsStore } from '@/store/goods'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { resetPurchase } from '@/domain/order/purchase'
import type { Goods } from '../useGoods'

/** An open group that needs more members. */
export interface OpenGroup {
  /** number of its first order */
  pin_order_sn: string
  group_buy_id: Id
  pin_sku_id: Id
  portrait: string
  open_name: string
  /** how many are missing */
  participant_number: Id
  end_time: string
}

const quiet = { hideError: true }
const pageOfGroup = (gid: Id, sku_id: Id) => ({ group_id: gid, sku_id, page_size: 100, page_index: 1 })

/** News of users who have opened, joined or completed a group lately. */
export async function askNews<News>(gid: Id, sku_id: Id) {
  const reply = await askQuietly(
    $http.local.get<Reply<News[] | null>>($api.getPinOrderGroupParticipant, pageOfGroup(gid, sku_id), quiet),
  )
  return reply?.data ?? []
}

export async function askOpenGroups(gid: Id, sku_id: Id) {
  const reply = await askQuietly(
    $http.local.get<Reply<OpenGroup[] | null> & { total_count?: number }>(
      $api.getPinOrderGroupParticipantList,
      pageOfGroup(gid, sku_id),
      quiet,
    ),
  )
  const list = reply?.data ?? []
  return { list, total: reply?.total_count ?? list.length }
}

export async function isMemberOf({ pin_order_sn }: OpenGroup) {
  const { userId: user_id } = useRootStore().userinfo
  const call = $http.local.get<Reply<{ is_add_group?: Id } | null>>(
    $api.getGroupDetail,
    { pin_order_sn, user_id },
    quiet,
  )
  return Number((await askQuietly(call))?.data?.is_add_group) === 1
}

/** Opens the chooser for a group buy: in a group of the user's own, or in one that is open already. */
export async function buyInGroup(goods: Goods, joined?: OpenGroup) {
  const store = useGoodsStore()
  resetPurchase()
  store.SET_IS_SPELL_BTN(true)
  if (joined) {
    store.SET_PIN_HEAD_ORDERSN(joined.pin_order_sn)
    store.SET_GROUP_BUY_ID(joined.group_buy_id)
  }
  goods.openSheet('buy')

  const { userId, openId } = useRootStore().userinfo
  const group = joined && { userId, openId, pinOrderSn: joined.pin_order_sn }
  // without the answer all variants can be chosen, and the mall decides
  await decoratePromise(store.getGroupBuySkus(joined?.pin_sku_id ?? goods.goods_id, group))
  if (!store.isSpellBtn) store.SET_PIN_GOODS_SPEC([])
}
