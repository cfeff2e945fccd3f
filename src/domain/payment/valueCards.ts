import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { chinaTime } from '@/utils/dates'

/** A stored-value card. Amounts are yuan. */
export interface ValueCard {
  card_id: string | number
  card_name: string
  card_number: string
  corpus_balance: number
  /** a gift, which pays in the hospitals only */
  present_balance: number
  /** times as texts, the date before the first blank */
  create_time: string
  expiry_date: string
  /** valid in all hospitals, not only in the one that opened it */
  chained: boolean
  org_id: string
  org_name: string
  /* with regard to the order that was asked for */
  is_available?: boolean
  /** the service pays the order with this card */
  is_checked?: boolean
  /** the card's share, in the payment service's own unit */
  pay_amount?: number
}

interface OrderToPay {
  orderType?: string
  /** fen */
  amount: number
  financeCode?: string
}

/** The user's cards; for an order with which of them pay it. */
export const getValueCards = (order?: OrderToPay) =>
  $http.scrm.get<Reply<{ cards?: ValueCard[] | null } | null>>(
    $api.valueCardList,
    order && {
      channelId: order.orderType === 'mall' ? 5 : 1,
      payMoney: order.amount,
      financeCode: order.financeCode ?? '',
    },
    { hideError: true },
  )

export const dateOf = (time = '') => time.split(' ')[0]!

/** The card ended before today. */
export const isExpired = ({ expiry_date }: Pick<ValueCard, 'expiry_date'>) =>
  chinaTime(expiry_date).isBefore(chinaTime().startOf('day'))
