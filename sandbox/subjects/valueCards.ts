import { subject, timeText } from '../core'
import { payPasswords } from '../data/payPasswords'
import type { User } from '../data/users'
import { cardChanges, type ValueCard, valueCards } from '../data/valueCards'
import { findPayable, findPayment, settle } from '../payments'

const fen = (yuan: number) => Math.round(yuan * 100)
const cardsOf = ({ userId }: User) => valueCards.filter(card => card.userId === userId)
const isValid = (card: ValueCard) => card.expiry_date > timeText()

/** Whether a card can pay an order of a shop, or without a shop one of the mall. */
const canPay = (card: ValueCard, shop = '') =>
  isValid(card) && card.corpus_balance > 0 && (card.chained || card.org_id === shop)

/** What each card pays of an amount, in fen; undefined when the cards do not cover it. */
function sharesOf(cards: ValueCard[], amount: number) {
  const shares = new Map<ValueCard, number>()
  let rest = amount
  for (const card of cards) {
    const share = Math.min(fen(card.corpus_balance), rest)
    if (share > 0) shares.set(card, share)
    rest -= share
  }
  return rest > 0 ? undefined : shares
}

export default subject({
  'GET /pay/card/balance': ({ me }) => {
    const cards = cardsOf(me).filter(isValid)
    const sum = (field: 'corpus_balance' | 'present_balance') =>
      cards.reduce((total, card) => total + fen(card[field]), 0) / 100
    const principal = sum('corpus_balance')
    return { balance: principal, available_balance: principal, gift_amount: sum('present_balance') }
  },

  'GET /pay/card/pay-type': ({ me, text, number }) => {
    const cards = cardsOf(me)
    const shares = sharesOf(
      cards.filter(card => canPay(card, text('financeCode'))),
      number('payMoney'),
    )
    return { is_jump_cashier: cards.length > 0 && number('payMoney') > 0, pay_type: shares ? 8 : 1 }
  },

  'GET /pay/card/list': ({ me, text, number }) => {
    const cards = cardsOf(me)
    const amount = number('payMoney')
    if (!amount) return { cards }
    const usable = cards.filter(card => canPay(card, text('financeCode')))
    const shares = sharesOf(usable, amount)
    return {
      cards: cards.map(card => ({
        ...card,
        is_available: usable.includes(card),
        is_checked: Boolean(shares?.has(card)),
        pay_amount: shares?.get(card) ?? 0,
      })),
    }
  },

  'POST /pay/card/record': ({ me, number, answer, page }) => {
    const card = cardsOf(me).find(({ card_id }) => card_id === number('card_id'))
    const own = cardChanges.filter(({ card_id }) => card_id === card?.card_id)
    const { rows, total } = page(own, 20)
    return answer(rows, { data_count: total })
  },

  'POST /pay/card/pay': ({ me, body, text, refuse }) => {
    const payment = findPayment(text('order_sn'), me.userId)
    if (!payment) return refuse('支付单不存在')
    // the app sends the payment again when its answer was lost
    if (payment.method === 'card') return null

    const password = payPasswords.find(({ userId }) => userId === me.userId)
    if (password?.digest !== text('pay_pwd')) return refuse('支付密码错误，请重新输入', 4012)

    const sent = (Array.isArray(body.cards) ? body.cards : []) as { card_id: unknown; pay_money: unknown }[]
    // the buyer has agreed to the amount on the screen, which may be outdated
    if (sent.reduce((sum, { pay_money }) => sum + Number(pay_money), 0) !== payment.amount)
      return refuse('支付金额与订单金额不一致，请从订单重新发起支付')
    const named = sent.map(({ card_id }) => Number(card_id))
    const shop = findPayable(payment.order)?.financeCode
    const cards = cardsOf(me).filter(card => named.includes(card.card_id) && canPay(card, shop))
    const shares = sharesOf(cards, payment.amount)
    if (!shares) return refuse('储值卡余额不足')
    const paid = settle(payment, 'card', new Map([...shares].map(([{ card_id }, share]) => [card_id, share])))
    return paid ? null : refuse('订单已支付，请勿重复支付')
  },
})
