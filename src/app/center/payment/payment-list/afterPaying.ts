import { isVirtual, leaveToOrders } from '@/domain/payment/orderLists'
import type { PaymentListQuery, PaySuccessQuery } from '@/domain/payment/pageQueries'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { fen2yuan } from '@/utils/money'
import { askUntil } from '@/domain/payment/askUntil'
import { push, replace } from '@/utils/router'
import { offerProgress } from './notices'

type Query = Partial<PaymentListQuery>

const options = { hideError: true }
const CANCELLED = 11
const ACCEPTED = 22
const GROUP_PAID = 20

/** Whether a local order counts as paid. Without an answer the page stops asking, since the money has been taken. */
async function localOrderSettled({ order_sn: orderSn }: Query) {
  const call = $http.scrm.get<{ code?: number; orderListInfo?: { state?: number | string } }>(
    $api.getArriveHomeOrderDetail,
    { orderSn },
    options,
  )
  const reply = await askQuietly(call)
  const state = Number(reply?.orderListInfo?.state)
  return !reply || state >= ACCEPTED || state === CANCELLED || undefined
}

async function groupState({ order_sn: pin_order_sn }: Query) {
  const { userId: user_id } = useRootStore().userinfo
  const call = $http.scrm.get<Reply<{ status?: number | string } | null>>(
    $api.getGroupDetail,
    { pin_order_sn, user_id },
    options,
  )
  const group = (await askQuietly(call))?.data
  if (!group) return 'unknown'
  return Number(group.status) >= GROUP_PAID ? 'paid' : undefined
}

/**
 * Waits until the order counts as paid, and answers with the function that opens the next page. There always is one, so
 * that nobody stays on a page where they could pay again.
 */
export async function afterPaying(query: Query, isOpen: () => boolean): Promise<() => void> {
  // also for a user who has left: the list of orders must not offer the payment once more
  const patience = { times: 30, pause: 1000 }
  const toSuccess = (pageType: PaySuccessQuery['pageType']) => () =>
    replace({
      path: '/app/goods/pay-success',
      query: {
        pageType,
        orderId: query.order_id,
        orderSn: query.order_sn,
        price: fen2yuan(query.order_amount),
        insurancePolicyNumber: query.insurance_policy_number,
      },
    })

  if (query.orderType === 'shop') {
    await askUntil(() => localOrderSettled(query), patience)
    return toSuccess('shop')
  }
  if (isOpen()) await offerProgress(query)
  if (query.pintuan === 'true') {
    const state = await askUntil(() => groupState(query), patience)
    if (state !== 'paid') return () => leaveToOrders(query)
    return () => replace({ path: '/app/spellgroup/spellDetails', query: { pin_order_sn: query.order_sn } })
  }
  if (query.pageType === 'vip') return () => push({ path: '/pages/tabs/member', isTab: true })
  return toSuccess(isVirtual(query) ? 'mallVr' : 'mall')
}
