import { type Call, pageOf, subject, timeText } from '../core'
import { activeCardsOf, cardsOf } from '../data/cards'
import { accountEntries, insurancePolicies } from '../data/insurance'

const number = ({ text }: Call) => text('insurance_policy_number')

function ownPolicy(call: Call) {
  const policy = insurancePolicies.find(
    ({ userId, insurance_policy_number }) => userId === call.me.userId && insurance_policy_number === number(call),
  )
  if (!policy) throw call.refuse('保单不存在')
  return policy
}

const INSURANCE = 1
const CARD = 2
const entriesOf = ({ me }: Call, quota: number) =>
  accountEntries.filter(entry => entry.userId === me.userId && entry.quota === quota)
const sum = (entries: { generate_amount: number }[]) =>
  entries.reduce((total, { generate_amount }) => total + generate_amount, 0)
const spent = (entries: { generate_amount: number }[]) =>
  -sum(entries.filter(({ generate_amount }) => generate_amount < 0))

export default subject({
  'GET /virtual-api/medical-insurance/insure/list': ({ me, number: field, answer }) => {
    const own = insurancePolicies.filter(({ userId }) => userId === me.userId)
    const { rows, total } = pageOf(own, { index: field('page_index', 1), size: field('page_size', 10) })
    return answer(rows, { page_count: total })
  },
  'GET /virtual-api/medical-insurance/insure/detail': ownPolicy,

  'GET /virtual-api/medical-insurance/insure-account/detail': call => {
    const policy = ownPolicy(call)
    const entries = entriesOf(call, INSURANCE)
    return {
      insurance_policy_number: policy.insurance_policy_number,
      insurance_people: policy.insurance_people,
      insurance_order_state: policy.insurance_policy_state,
      insurance_accumulate_quota: policy.total,
      insurance_used_quota: spent(entries),
      insurance_unused_quota: sum(entries),
      insurance_unused_quota_expire: policy.until,
    }
  },

  // The account belongs to a health card; links name it by the card's id or not at all.
  'GET /virtual-api/medical-insurance/service-account/detail': call => {
    const cards = cardsOf(call.me)
    const card = cards.find(({ id }) => String(id) === number(call)) ?? cards[0]
    if (!card) return call.refuse('您还没有开通健康卡')
    const entries = entriesOf(call, CARD)
    return {
      insurance_policy_number: String(card.id),
      insurance_people: call.me.userName,
      vip_card_state: activeCardsOf(call.me).includes(card) && card.expiry_date > timeText() ? 1 : 0,
      service_accumulate_quota: entries.length ? sum(entries) + spent(entries) : 0,
      service_used_quota: spent(entries),
      service_unused_quota: sum(entries),
      service_unused_quota_expire: card.expiry_date,
      service_freeze_quota: 0,
    }
  },

  'GET /virtual-api/medical-insurance/account-detail/list': call => {
    const own = entriesOf(call, call.number('quota_type', INSURANCE))
    const { rows, total } = pageOf(own, { index: call.number('page_index', 1), size: call.number('page_size', 10) })
    return call.answer(rows, { page_count: total })
  },
})
