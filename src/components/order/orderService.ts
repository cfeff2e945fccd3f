import { type BuyStepVr1Query, openServiceCheckout } from '@/domain/order/purchase'
import { WITHOUT_OFFER } from '@/components/payment/refusal'
import { showModal } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import { accepted, replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { field } from '@/utils/appRequest/outcomes'
import { sessionEnded } from '@/utils/askFor'

/** The reason when the mall has not answered. */
export const NO_ANSWER = '发送请求失败，请稍后重试'

type Wish = BuyStepVr1Query & { goods_id: Id; buynum: Id }

/**
 * Opens the checkout of a service once the mall has confirmed that the user can buy it. Answers with the reason when
 * they cannot. If they can buy it at the ordinary price only, a dialog offers that, and there is no reason to show.
 */
export async function orderService(query: Wish, { confirmText = '重新选择' } = {}): Promise<string | undefined> {
  const page = currentPage()
  const { goods_id, buynum, isSpell, gid, pin_head_order_sn, activity_type = 0 } = query
  const [error, reply] = await decoratePromise(
    $http.mall.post<MallReply>(
      $api.vr_buy_step1,
      {
        cart_id: goods_id,
        quantity: Number(buynum),
        dis_id: useMallStore().dis_id,
        pintuan: isSpell ? 1 : 0,
        pin_type: pin_head_order_sn ? 1 : 0,
        gid,
        activity_type,
      },
      { hideError: true },
    ),
  )
  if (currentPage() !== page) return undefined
  if (accepted(reply)) {
    openServiceCheckout(query)
    return undefined
  }
  const reason = error ?? reply
  if (sessionEnded(reason)) return undefined
  const content = replyMessage(reason, NO_ANSWER)
  if (Number(field(field(reason, 'datas'), 'action')) !== WITHOUT_OFFER) return content
  const answer = await showModal({
    content,
    cancelText: '原价购买',
    cancelColor: '#ffb414',
    confirmText,
    confirmColor: '#0e0e0e',
  })
  if (answer === 'cancel') openServiceCheckout({ ...query, original_buy: 1 })
  return undefined
}
