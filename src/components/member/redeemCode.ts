import { showModal, showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { currentPage, pageBelow } from '@/platform/pages'
import { accepted, replyMessage } from '@/utils/accepted'
import { MAY_BE_DONE, readReply, type ServiceCall, tellRefusal, wasLost } from '@/utils/askFor'
import { back, replace } from '@/utils/router'

/** How services say that a code was redeemed before. */
const SPENT = /已.*(使用|兑换)/

/**
 * Redeems codes, each of which is good for one card or coupon; true once the service has accepted one. If its answer is
 * lost, the code may be spent: the user is shown the way to their cards, and a refusal of the same code says that they
 * may have spent it themselves.
 *
 * `cards` is the address of the page that lists them; `renew` loads what the app shows of them elsewhere.
 */
export function useRedeeming(cards: string, renew: () => unknown) {
  const page = usePage()
  let unsure = ''

  async function offerCards(content: string) {
    // who has left the page meanwhile stays where they are
    if (currentPage() !== page) return showToast(content, { duration: 3000 })
    if ((await showModal({ content, cancelText: '留在此页', confirmText: '查看卡券' })) !== 'confirm') return
    if (cards.startsWith(`/${pageBelow()?.route}`)) back()
    else replace(cards)
  }

  return async (code: string, call: ServiceCall<unknown>) => {
    const [reason] = await readReply(call, accepted)
    const isUnsure = reason && wasLost(reason)
    if (!reason || isUnsure) renew()
    if (!reason) return true

    const words = replyMessage(reason, '')
    if (isUnsure) {
      unsure = code
      void offerCards('网络不稳定，兑换可能已经成功，请先查看卡券')
    } else if (code === unsure && SPENT.test(words)) void offerCards(`${words}，可能是您刚才兑换的`)
    else tellRefusal(reason, MAY_BE_DONE)
    return false
  }
}
