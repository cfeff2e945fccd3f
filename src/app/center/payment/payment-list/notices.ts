import { $conf } from '@/config/subscribe'
import { decoratePromise } from '@/platform/result'
import { requestSubscription } from '@/platform/subscription'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { isVirtual } from '@/utils/payment/orders'
import type { PaymentListQuery } from '@/utils/payment/types'
import { callSubscribe, handleSubscribe, handleSubscribeMsg } from '@/utils/subscribe'
import { wechat } from '@/utils/wechat'

/* Which notices the buyer wants about an order. Whatever becomes of the question, the payment goes on. */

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
  if (accepted.length) {
    for (const notice of ['vr_code_expire', 'vr_code_use']) forget(handleSubscribe(notice, 1))
    forget(handleSubscribeMsg(accepted, 1))
  }
  if (refused.length) forget(handleSubscribeMsg(refused, 0))
}

function templatesAfter({ pintuan, isPeriod, deposit, ...query }: Query) {
  const { spellGroup, spellGroupVr, deposit: depositTemplates } = $conf.templateId
  if (pintuan === 'true') return isVirtual(query) ? spellGroupVr : spellGroup
  if (isPeriod === 'true') return spellGroup.filter(({ type }) => type === 3)
  return deposit === 'true' ? depositTemplates : []
}

/** After it: how a group, a further period or a presale gets on. */
export async function offerProgress(query: Query) {
  const templates = templatesAfter(query)
  if (!templates.length) return
  const [, answer] = await decoratePromise(wechat.subscribeMsg(templates))
  const wx_info = templates.filter(({ template_id }) => answer?.selected?.includes(template_id))
  if (!wx_info.length) return
  const { openId: open_id, userId: user_id } = useRootStore().userinfo
  const order = { order_sn: query.order_sn, open_id, user_id, wx_info }
  await decoratePromise($http.scrm.post($api.pinOrderSetSubscribeMessage, order, { silent: true, hideError: true }))
}
