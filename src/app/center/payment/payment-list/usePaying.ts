import { ref, shallowRef } from 'vue'
import { leaveSettled, tellOrderPaid } from '@/domain/payment/orderLists'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { currentPages } from '@/platform/pages'
import { push } from '@/utils/router'
import { afterPaying } from './afterPaying'
import { useCardPayment } from './cardPayment'
import { offerNotices } from './notices'
import type { Means } from './useMeans'

export const openPassword = () => push('/app/center/pay-password/set-password?setType=setPwd')

/** Pays with the cards that the service chose, then opens the next page. */
export function usePaying(query: Partial<PaymentListQuery>, { chosen, hasPassword, load }: Means) {
  const page = usePage()
  const isOpen = () => currentPages().includes(page)
  const password = ref('')
  /** The order is paid. The page takes no second payment, even if a later request fails. */
  const isPaid = shallowRef(false)
  const whenInFront = useWhenInFront()

  const charge = useCardPayment(query, useIsInFront())
  async function payByCard() {
    if (isPaid.value || !chosen.value?.length) return
    if (hasPassword.value === false) return openPassword()
    if (password.value.length !== 6) return showToast('请输入6位数字的密码')

    await offerNotices(query)
    const outcome = await charge(chosen.value, password.value)
    if (outcome === 'wrongPassword') password.value = ''
    // a card may have been used elsewhere
    if (outcome === 'refused') void load()
    if (outcome !== 'paid' && outcome !== 'closed') return
    isPaid.value = true
    const continueAfterPayment = outcome === 'paid' ? await afterPaying(query, isOpen) : () => leaveSettled(query)
    tellOrderPaid(query)
    whenInFront(continueAfterPayment, outcome === 'paid' ? '订单已支付成功' : '')
  }

  return { password, isPaid, payByCard }
}
