import { isVirtual } from '@/domain/payment/orderLists'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'
import { passwordDigest } from '@/domain/payment/passwordDigest'
import { parseJson } from '@/platform/json'
import type { ResultPair } from '@/platform/result'
import { showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { readReply, tellRefusal } from '@/utils/askFor'
import { isAnswerLost, isCancelled, isPaidAlready, readPart } from '@/domain/payment/answers'
import type { ValueCard } from '@/domain/payment/valueCards'

type Query = Partial<PaymentListQuery>
type Id = string | number
type Details = { order_id?: Id } | null | undefined

/** by value cards */
const TRANSACTION = 8
const WRONG_PASSWORD = 4012
const options = { hideError: true }

/** The number under which the cards pay, from the service that the order belongs to. */
function askForNumber(query: Query): Promise<ResultPair<Id>> {
  const { order_sn, pay_sn } = query
  const { openId } = useRootStore().userinfo
  if (query.orderType === 'shop') {
    const order = { openid: openId, order_sn, transType: TRANSACTION }
    const call = $http.scrm.post<Reply<string | null>>($api.setOrderpay, order, options)
    return readPart(call, ({ data }) => readDetails(data)?.order_id)
  }
  if (query.pintuan === 'true') {
    const order = { open_id: openId, pin_order_sn: order_sn, trans_type: TRANSACTION }
    const call = $http.scrm.post<{ details?: Details }>($api.pinOrderPay, order, options)
    return readPart(call, ({ details }) => details?.order_id)
  }
  const path = isVirtual(query) ? $api.vr_pay_newxcx : $api.wx_xcx_pay
  const call = $http.mall.post<MallReply<Details>>(path, { pay_sn, trans_type: TRANSACTION }, options)
  return readPart(call, ({ datas }) => datas?.order_id)
}

function readDetails(text: string | null | undefined): Details {
  try {
    return (parseJson(text ?? '') as { details?: Details } | null)?.details
  } catch {
    return undefined
  }
}

/** `closed`: the order had been paid already or has been cancelled, so nothing was charged; `refused`: by the cards */
type Outcome = 'paid' | 'closed' | 'wrongPassword' | 'refused'

function tell(reason: unknown) {
  tellRefusal(reason)
  return isPaidAlready(reason) || isCancelled(reason) ? 'closed' : undefined
}

/**
 * Pays an order with value cards. For every outcome but "paid" the user has been told the reason. There is none when the
 * same payment can be tried again: if the answer to an attempt was lost, the next one uses the same payment number, so
 * that the cards are charged once. Nothing is charged once `isWanted` answers false, since the user has left.
 */
export function useCardPayment(query: Query, isWanted = () => true) {
  let number: Id | undefined

  return async function charge(cards: ValueCard[], password: string): Promise<Outcome | undefined> {
    if (!number) {
      const [refusal, given] = await askForNumber(query)
      if (refusal) return tell(refusal)
      number = given
    }
    if (!isWanted()) return undefined
    const payment = {
      cards: cards.map(({ card_id, pay_amount }) => ({ card_id, pay_money: pay_amount })),
      finance_code: query.finance_code ?? '',
      order_sn: number,
      order_source: query.orderType === 'mall' ? '01' : '02',
      order_type: '03',
      pay_pwd: passwordDigest(password),
    }
    const [reason] = await readReply($http.scrm.post($api.valueCardPay, payment, options), accepted)
    if (!reason) return 'paid'
    if (isAnswerLost(reason)) {
      showToast('没有收到支付结果，请重试')
      return undefined
    }
    number = undefined
    const outcome = tell(reason) ?? 'refused'
    // a refusal comes as an answer, or in the body of a failed request
    return [reason, field(reason, 'data')].some(body => codeOf(body) === WRONG_PASSWORD) ? 'wrongPassword' : outcome
  }
}
