import { renewPrices } from '@/domain/goods/renewPrices'
import { isAnswerLost } from '@/domain/payment/answers'
import { bus } from '@/platform/bus'
import type { ResultPair } from '@/platform/result'
import { useRootStore } from '@/store/root'

/** Orders whose buyers have not been led to the payment yet, by buyer and wish. */
const left = new Map<string, Promise<unknown>>()
/** An order that its buyer does not come back for by then may have run out, in ms. */
const KEPT = 10 * 60_000

/** For a buyer who pays an order, or changes one: what they order from now on is meant as a new order. */
export const forgetLeftOrders = () => left.clear()
for (const event of ['OrderStatusChange', 'VrOrderStatusChange']) bus.on(event, forgetLeftOrders)

/**
 * Sends the order of a checkout. Who goes back before the payment opens and then orders the same again gets the order
 * that they have left, not a second one; `wish` holds what tells an order from others, with its price.
 */
export async function sendOrder<Reply>(
  wish: object,
  send: () => Promise<ResultPair<Reply>>,
): Promise<ResultPair<Reply>> {
  const key = JSON.stringify([useRootStore().userinfo.userId, wish])
  const sent = (left.get(key) as Promise<ResultPair<Reply>> | undefined) ?? sendNow(send)
  left.set(key, sent)
  const answer = await sent
  const forget = () => left.get(key) === sent && left.delete(key)
  if (answer[0]) forget()
  else setTimeout(forget, KEPT)
  return answer
}

async function sendNow<Reply>(send: () => Promise<ResultPair<Reply>>) {
  const answer = await send()
  const [reason] = answer
  // the prices for newcomers end with their first order, even if they never pay it
  if (useRootStore().isNewPerson === 1 && (!reason || isAnswerLost(reason))) void renewPrices()
  return answer
}
