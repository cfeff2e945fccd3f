import { showToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { accepted, replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { askFor } from '@/utils/askFor'
import { passwordDigest } from '@/utils/payment/digest'
import { isVirtual } from '@/utils/payment/orders'
import type { PaymentListQuery } from '@/utils/payment/types'
import type { ValueCard } from '@/utils/payment/valueCards'

type Query = Partial<PaymentListQuery>
type Id = string | number
type Details = { order_id?: Id } | null | undefined

/** by value cards */
const TRANSACTION = 8
const WRONG_PASSWORD = 4012
const options = { silent: true, hideError: true }

/** The number under which the cards pay, from the service that the order belongs to. */
async function askForNumber(query: Query): Promise<Id | undefined> {
  const { order_sn, pay_sn } = query
  const { openId } = useRootStore().userinfo
  if (query.orderType === 'shop') {
    const order = { openid: openId, order_sn, transType: TRANSACTION }
    const call = $http.scrm.post<Reply<string | null>>($api.setOrderpay, order, options)
    return readDetails((await askFor(decoratePromise(call)))?.data)?.order_id
  }
  if (query.pintuan === 'true') {
    const order = { open_id: openId, pin_order_sn: order_sn, trans_type: TRANSACTION }
    const call = $http.scrm.post<{ details?: Details }>($api.pinOrderPay, order, options)
    return (await askFor(decoratePromise(call)))?.details?.order_id
  }
  const path = isVirtual(query) ? $api.vr_pay_newxcx : $api.wx_xcx_pay
  const call = $http.mall.post<MallReply<Details>>(path, { pay_sn, trans_type: TRANSACTION }, options)
  return (await askFor(decoratePromise(call)))?.datas?.order_id
}

function readDetails(text: string | null | undefined): Details {
  try {
    return (JSON.parse(text ?? '') as { details?: Details } | null)?.details
  } catch {
    return undefined
  }
}

/**
 * Pays an order with value cards. Answers with "paid", or once the user has read what is wrong. As long as nobody knows
 * what became of an attempt, the next one goes on under its number, so that the cards are charged once.
 */
export function useCardPayment(query: Query) {
  let number: Id | undefined

  return async function charge(cards: ValueCard[], password: string): Promise<'paid' | 'wrongPassword' | 'refused'> {
    number ??= await askForNumber(query)
    if (!number) return 'refused'
    const payment = {
      cards: cards.map(({ card_id, pay_amount }) => ({ card_id, pay_money: pay_amount })),
      finance_code: query.finance_code ?? '',
      order_sn: number,
      order_source: query.orderType === 'mall' ? '01' : '02',
      order_type: '03',
      pay_pwd: passwordDigest(password),
    }
    const [error, reply] = await decoratePromise($http.scrm.post($api.valueCardPay, payment, options))
    if (accepted(reply)) return 'paid'

    // a refusal comes as an answer, as the reason of a rejection or in the body of a failed request
    const code = [reply, error, field(error, 'data')].map(body => codeOf(body)).find(found => !Number.isNaN(found))
    const isAnswer = code !== undefined && Math.floor(code / 100) !== 5
    if (isAnswer) number = undefined
    showToast(replyMessage(error ?? reply, '没有收到支付结果，请重试'))
    return code === WRONG_PASSWORD ? 'wrongPassword' : 'refused'
  }
}
