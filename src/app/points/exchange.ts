import { showModal, showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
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

/** Buys a piece with points. Where it ends well, `open` shows the page that says so; else the user reads why not. */
export async function exchange({ goods_id, address_id, type }: Wish, open: typeof push) {
  const page = currentPage()
  const order = { goods_id: Number(goods_id), ...(address_id && { address_id: Number(address_id) }) }
  const [reason] = await readReply(exchangePointsApi(order, { hideError: true }), accepted)
  if (!reason) {
    if (currentPage() === page) open({ path: '/app/points/mall/exchange-success', query: { type } })
    else showToast('兑换成功，请在“积分兑换订单”中查看', { duration: 3000 })
  } else if (!isAnswerLost(reason)) tellRefusal(reason)
  else {
    // the points may be spent: another try could spend them twice
    const content = '网络不稳定，兑换可能已经成功，请先查看兑换订单'
    const answer = await showModal({ content, showCancel: true, cancelText: '留在此页', confirmText: '查看订单' })
    if (answer === 'confirm') push({ path: '/app/points/center/order', query: { type } })
  }
}
