import { renewPrices } from '@/domain/goods/renewPrices'
import { isAnswerLost } from '@/domain/payment/answers'
import { bus } from '@/platform/bus'
import type { ResultPair } from '@/platform/result'
import { useRootStore } from '@/store/root'

/** For how long after its answer an order is taken for the one that its buyer wants to pay, in ms. */
const RECENT = 30_000

/** The latest order, unless its buyer has come to a payment since. */
let latest: { key: string; answer: Promise<unknown>; until: number } | undefined

/** For a buyer who pays an order, or changes one: what they order from now on is meant as a new order. */
export const forgetLatestOrder = () => (latest = undefined)
for (const event of ['OrderStatusChange', 'VrOrderStatusChange', 'homeOderStatusChange'])
  bus.on(event, forgetLatestOrder)

/**
 * Sends the order of a checkout. Who goes back while it is on its way and at once orders the same again gets that order,
 * not a second one. `wish` holds what the buyer has chosen; the price is no part of it, since the first order may have
 * used up a voucher or a newcomer's price. So the reply has to hold the price at which the order was made.
 */
export async function sendOrder<Reply>(
  wish: object,
  send: () => Promise<ResultPair<Reply>>,
): Promise<ResultPair<Reply>> {
  const key = JSON.stringify([useRootStore().userinfo.userId, wish])
  if (latest?.key === key && Date.now() < latest.until) return latest.answer as Promise<ResultPair<Reply>>
  const answer = send()
  const order = (latest = { key, answer, until: Infinity })
  const [reason] = await answer
  order.until = reason ? 0 : Date.now() + RECENT
  // the prices for newcomers end with their first order, even if they never pay it
  if (useRootStore().isNewPerson === 1 && (!reason || isAnswerLost(reason))) void renewPrices()
  return answer
}
