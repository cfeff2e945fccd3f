import { leaveSettled } from '@/domain/payment/orderLists'
import { fen2yuan } from '@/utils/money'
import { push, replace } from '@/utils/router'
import type { PayQuery } from './launch'

/** Opens the page that follows the payment of an order. */
export function afterPaying(query: PayQuery) {
  const { pageType, orderSn, insurancePolicyNumber } = query
  if (pageType === 'vip') return push({ path: '/pages/tabs/member', isTab: true })
  if (pageType === 'appointment') return leaveSettled(query)
  const price = fen2yuan(query.price)
  replace({ path: '/app/goods/pay-success', query: { pageType, orderSn, price, insurancePolicyNumber } })
}
