import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { fen2yuan } from '@/utils/money'
import { askUntil } from '@/utils/payment/askUntil'
import { isVirtual, leaveToOrders } from '@/utils/payment/orders'
import type { PaymentListQuery, PaySuccessQuery } from '@/utils/payment/types'
import { push, replace } from '@/utils/router'
import { offerProgress } from './notices'

type Query = Partial<PaymentListQuery>

const options = { silent: true, hideError: true }
const CANCELLED = 11
const ACCEPTED = 22
const GROUP_PAID = 20

/** Whether a local order knows of its payment. A service that does not answer is asked no longer: the money is there. */
async function localOrderSettled({ order_sn: orderSn }: Query) {
  const call = $http.scrm.get<{ code?: number; orderListInfo?: { state?: number | string } }>(
    $api.getArriveHomeOrderDetail,
    { orderSn },
    options,
  )
  const [, reply] = await decoratePromise(call)
  const state = Number(reply?.orderListInfo?.state)
  return Number(reply?.code) !== 200 || state >= ACCEPTED || state === CANCELLED ? true : undefined
}

async function groupState({ order_sn: pin_order_sn }: Query) {
  const { userId: user_id } = useRootStore().userinfo
  const call = $http.scrm.get<Reply<{ status?: number | string } | null>>(
    $api.getGroupDetail,
    { pin_order_sn, user_id },
    options,
  )
  const [, reply] = await decoratePromise(call)
  if (Number(reply?.code) !== 200 || !reply?.data) return 'unknown'
  return Number(reply.data.status) >= GROUP_PAID ? 'paid' : undefined
}

/**
 * Waits until a paid order has moved on, and answers with the way on. There always is one: whoever has paid must not be
 * left where they could pay again.
 */
export async function afterPaying(query: Query, isWanted: () => boolean): Promise<() => void> {
  const patience = { times: 30, pause: 1000, isWanted }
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
  await offerProgress(query)
  if (query.pintuan === 'true') {
    const state = await askUntil(() => groupState(query), patience)
    if (state !== 'paid') return () => leaveToOrders(query)
    return () => replace({ path: '/app/spellgroup/spellDetails', query: { pin_order_sn: query.order_sn } })
  }
  if (query.pageType === 'vip') return () => push({ path: '/pages/tabs/member', isTab: true })
  return toSuccess(isVirtual(query) ? 'mallVr' : 'mall')
}
