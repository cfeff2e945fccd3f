/*
 * Shows a user's insurance policies and the accounts behind policies and health cards, and offers
 * the actions of the insurer's own page. Both kinds of account share accountEntries, where the
 * account field holds a policy number or a card id as text. Handlers first find the policy or card
 * through ownPolicy or ownCard, which admit only the signed-in user's own, and then work out the
 * balances from the entries. No balance is stored here; each is summed anew for every request.
 */
import { type Call, subject, timeText } from '../core'
import { activeCardsOf, cardsOf } from '../data/cards'
import { accountEntries, beginCover, insurancePolicies, insure } from '../data/insurance'
import { pets } from '../data/pets'
import { offerActions } from '../otherApps'
import { drawPicture } from '../pictures'

/**
 * One parameter serves two purposes: ownPolicy reads it as a policy number, ownCard as the id of a
 * card.
 */
const number = ({ text }: Call) => text('insurance_policy_number')

function ownPolicy(call: Call) {
  const policy = insurancePolicies.find(
    ({ userId, insurance_policy_number }) => userId === call.me.userId && insurance_policy_number === number(call),
  )
  if (!policy) throw call.refuse('保单不存在')
  return policy
}

/** The account belongs to a health card; links name it by the card's id or not at all. */
function ownCard(call: Call) {
  // A number that fits none of the user's cards also leads to the first card, so the refusal comes
  // only for a user without cards.
  const cards = cardsOf(call.me)
  const card = cards.find(({ id }) => String(id) === number(call)) ?? cards[0]
  if (!card) throw call.refuse('您还没有开通健康卡')
  return card
}

const CARD = 2
/**
 * Card ids are numbers and accounts are text, so without String a card would find no entries.
 */
const entriesOf = (wanted: string | number) => accountEntries.filter(({ account }) => account === String(wanted))
const sum = (entries: { generate_amount: number }[]) =>
  entries.reduce((total, { generate_amount }) => total + generate_amount, 0)
/** What orders and visits have taken, without what came back from them. */
const spent = (entries: { generate_amount: number; link_order_number?: string }[]) =>
  -sum(entries.filter(({ generate_amount, link_order_number }) => generate_amount < 0 || link_order_number))

/* The mini program of the insurer, where the holder of a card names the pet that it covers. */
offerActions('pages/insure/index', ({ query: { card = '' }, user }) => {
  // Returning undefined offers no actions, here for a card that the user does not own.
  if (!cardsOf(user).some(({ order_sn }) => order_sn === card)) return undefined
  const policy = insurancePolicies.find(policy => policy.card === card)
  // A card with a policy never gets to the choice of pets, so it cannot be insured a second time
  // here. Its only action is to begin the cover, while the policy is in state 1.
  if (policy) return policy.insurance_policy_state === 1 ? { 审核通过: () => beginCover(policy) } : undefined
  const own = pets.filter(({ userId, hidden }) => userId === user.userId && !hidden)
  return Object.fromEntries(own.map(pet => [`为${pet.petName}投保`, () => insure(user, card, pet)]))
})

export default subject({
  // the picture's name does not say what to draw
  'GET /tavro/index/insurance_detail_bg.png': ({ file }) => {
    const { body } = drawPicture('/sandbox-picture/banner/宠物看病也能报销-看看保什么、怎么赔-medical@646x160.png')!
    return file(String(body), 'image/svg+xml')
  },

  'GET /virtual-api/medical-insurance/insure/list': ({ me, answer, page }) => {
    const own = insurancePolicies.filter(({ userId }) => userId === me.userId)
    const { rows, total } = page(own)
    return answer(rows, { page_count: total })
  },
  'GET /virtual-api/medical-insurance/insure/detail': ownPolicy,

  'GET /virtual-api/medical-insurance/insure-account/detail': call => {
    const policy = ownPolicy(call)
    const entries = entriesOf(policy.insurance_policy_number)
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

  'GET /virtual-api/medical-insurance/service-account/detail': call => {
    const card = ownCard(call)
    const entries = entriesOf(card.id)
    // The total is rebuilt from what is left and what was spent. Entries of 500, -120 and a linked
    // return of 20 leave 400 and count 100 as spent, which gives 500. The expiry date is compared
    // as text, so it must have the same year-first form as timeText.
    return {
      insurance_policy_number: String(card.id),
      insurance_people: call.me.userName,
      vip_card_state: activeCardsOf(call.me).includes(card) && card.expiry_date > timeText() ? 1 : 0,
      service_accumulate_quota: sum(entries) + spent(entries),
      service_used_quota: spent(entries),
      service_unused_quota: sum(entries),
      service_unused_quota_expire: card.expiry_date,
      service_freeze_quota: 0,
    }
  },

  'GET /virtual-api/medical-insurance/account-detail/list': call => {
    const isCard = call.number('quota_type') === CARD
    // Only the lookup that fits the quota type runs, so a user without a card can still list the
    // entries of a policy.
    const own = entriesOf(isCard ? ownCard(call).id : ownPolicy(call).insurance_policy_number)
    const { rows, total } = call.page(own)
    return call.answer(rows, { page_count: total })
  },
})
