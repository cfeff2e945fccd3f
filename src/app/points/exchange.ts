import { showModal } from '@/platform/feedback'
import type { Id } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { readReply, tellRefusal } from '@/utils/askFor'
import { isAnswerLost } from '@/utils/payment/answers'
import { push } from '@/utils/router'
import { exchangePointsApi } from '@/utils/services/points'

interface Wish {
  goods_id: Id
  /** where goods that come by post are sent */
  address_id?: Id
  /** kind of the goods */
  type: Id
}

/** Buys a piece with points; true when the user has it. Whatever went wrong, they have read it. */
export async function exchange({ goods_id, address_id, type }: Wish) {
  const order = { goods_id: Number(goods_id), ...(address_id && { address_id: Number(address_id) }) }
  const [reason] = await readReply(exchangePointsApi(order, { hideError: true }), accepted)
  if (!reason) return true
  if (!isAnswerLost(reason)) tellRefusal(reason)
  else {
    // the points may be spent: another try could spend them twice
    const content = '网络不稳定，兑换可能已经成功，请先查看兑换订单'
    const answer = await showModal({ content, showCancel: true, cancelText: '留在此页', confirmText: '查看订单' })
    if (answer === 'confirm') push({ path: '/app/points/center/order', query: { type } })
  }
  return false
}
