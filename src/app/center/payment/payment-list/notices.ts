import { registerNotices } from '@/components/order/orderNotices'
import { $conf } from '@/config/subscribe'
import { isVirtual } from '@/domain/payment/orderLists'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'
import { decoratePromise } from '@/platform/result'
import { requestSubscription } from '@/platform/subscription'
import { useRootStore } from '@/store/root'
import { callSubscribe, handleSubscribe, handleSubscribeMsg } from '@/utils/subscribe'

/* Asks which notices the buyer wants about an order. The payment goes on whatever they answer. */

type Query = Partial<PaymentListQuery>

const forget = (call: Promise<unknown>) => void decoratePromise(call)

/** Before the payment. */
export async function offerNotices(query: Query) {
  if (!isVirtual(query)) {
    const decision = await requestSubscription($conf.templateId.orderTemplate)
    const order_sn = query.order_sn || query.order_id || query.pay_sn || ''
    return forget(useRootStore().setSubscribeLog({ ...decision, order_sn }))
  }
  const answers = await callSubscribe('templateId.buyStepVrTemplate', true)
  const idsOf = (accepted: boolean) =>
    answers.filter(({ isAccept }) => isAccept === accepted).map(({ templateId }) => templateId)
  const [accepted, refused] = [idsOf(true), idsOf(false)]
  // where nobody was asked, nobody refused
  if (!accepted.length) return
  for (const notice of ['vr_code_expire', 'vr_code_use']) forget(handleSubscribe(notice, 1))
  forget(handleSubscribeMsg(accepted, 1))
  if (refused.length) forget(handleSubscribeMsg(refused, 0))
}

function templatesAfter({ pintuan, isPeriod, deposit, ...query }: Query) {
  const { spellGroup, spellGroupVr, deposit: depositTemplates } = $conf.templateId
  if (pintuan === 'true') return isVirtual(query) ? spellGroupVr : spellGroup
  if (isPeriod === 'true') return spellGroup.filter(({ type }) => type === 3)
  return deposit === 'true' ? depositTemplates : []
}

/** After it: how a group, a further period or a presale gets on. */
export const offerProgress = (query: Query) => registerNotices(templatesAfter(query), query.order_sn)
