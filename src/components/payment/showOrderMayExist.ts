import { type Listed, ordersRoute } from '@/domain/payment/orderLists'
import { showModal, showToast } from '@/platform/feedback'
import { currentPage, type Page } from '@/platform/pages'
import { replace } from '@/utils/router'

/**
 * For an order whose answer was lost (see `isAnswerLost`): it may have been created, and sending it again could create
 * a second one.
 */
export async function showOrderMayExist(page: Page, order: Listed) {
  const content = '网络不稳定，订单可能已经提交，请先查看订单'
  // who has left the page meanwhile stays where they are
  if (currentPage() !== page) return showToast(content, { duration: 3000 })
  const answer = await showModal({ content, cancelText: '留在此页', confirmText: '查看订单' })
  if (answer === 'confirm') replace(ordersRoute(order))
}
