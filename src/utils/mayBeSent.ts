import { showModal, showToast } from '@/platform/feedback'
import { currentPage, type Page } from '@/platform/pages'
import { replace, type RouteArgument } from './router'

interface Way {
  /** the button that leads to the page `to`, where a request of this kind stands once it was made */
  text: string
  to: RouteArgument
}

/**
 * For a request whose answer was lost (see `wasLost`): it may have been made, and making it again could make a second
 * one. The user can go and look, or stay with what they have filled in:
 *
 *     if (wasLost(reason)) return showMayBeSent(page, '预约', { text: '查看预约', to: '/app/center/my-order' })
 */
export async function showMayBeSent(page: Page, what: string, { text, to }: Way) {
  const content = `网络不稳定，${what}可能已经提交，请先核对，不要重复提交`
  // who has left the page meanwhile stays where they are
  if (currentPage() !== page) return showToast(content, { duration: 3000 })
  const answer = await showModal({ content, cancelText: '留在此页', confirmText: text })
  if (answer === 'confirm') replace(to)
}
