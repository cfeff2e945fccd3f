import { yuanText } from '@/utils/money'
import { isExpired, type ValueCard } from '@/domain/payment/valueCards'

const GIFT_RULE = '储值赠送类型的储值卡，当日充值当日消费只能使用70%本金，赠送金额不能用于Tavro消费。'

/** Principal and gift together: whole amounts as they are, all others with two decimals. */
export function balanceOf({ corpus_balance, present_balance }: ValueCard) {
  const text = yuanText(Math.round((Number(corpus_balance) + Number(present_balance)) * 100) / 100)
  return text === '0.00' ? text : text.replace(/\.00$/, '')
}

/** What has to be said about a card, mostly why it does not pay an order of this shop. */
export function hintOf(card: ValueCard, shop: string) {
  const rule = Number(card.present_balance) ? GIFT_RULE : ''
  if (card.is_available) return rule
  if (isExpired(card)) return '已失效'
  return card.chained || card.org_id === shop ? rule : `该卡仅适用于${card.org_name}店`
}
