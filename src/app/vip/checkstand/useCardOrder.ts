import { shallowRef } from 'vue'
import { costsWhatWasShown } from '@/components/payment/lastQuestions'
import { openPayment } from '@/components/payment/openPayment'
import { sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { useSubmit } from '@/hooks/guards'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { usePage } from '@/platform/pageEvents'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import type { MallReply } from '@/utils/appRequest'
import { tellRefusal } from '@/utils/askFor'
import { loginConfirm2 } from '@/utils/login'
import { isAnswerLost, readPart } from '@/domain/payment/answers'
import { setBuyStep3 } from '@/utils/services/vip'
import { showToast } from '@/utils/showToast'

interface CardOrder {
  order_sn?: Id
  order_id?: Id
  can_pay_by_card?: boolean | Id
}

interface ChosenCards {
  /** kind of the cards */
  sku?: Id
  count: number
  /** price of all of them */
  yuan?: number
}

/** Orders health cards and goes on to the payment. `reprice` asks for their price again; false without an answer. */
export function useCardOrder(chosen: () => ChosenCards, reprice: () => Promise<boolean>) {
  const agreed = shallowRef(true)

  const page = usePage()
  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()
  const submit = useSubmit(async () => {
    if (!(await loginConfirm2(false))) return
    if (!agreed.value) return void showToast('请勾选协议')
    const { sku: goods_id, count: quantity, yuan } = chosen()
    if (!goods_id || yuan === undefined) return
    const isPriced = await reprice()
    if (!isInFront()) return
    if (!isPriced) return void showToast('价格没有加载出来，请稍后重试')
    if (!costsWhatWasShown(yuan, chosen().yuan)) return

    const { dis_id, dis_type } = useMallStore()
    const order = { goods_id, quantity, dis_id: Number(dis_id) || 0, dis_type: Number(dis_type) || 0 }
    const [reason, made] = await sendOrder(order, () => {
      const call = setBuyStep3<MallReply<CardOrder>>(order, { hideError: true })
      return readPart(call, ({ datas }) => (datas?.order_sn ? { ...datas, yuan } : undefined))
    })
    if (reason) return isAnswerLost(reason) ? showOrderMayExist(page, { pageType: 'vip' }) : tellRefusal(reason)
    const card = { kind: 'vip' as const, orderSn: made.order_sn!, orderId: made.order_id, yuan: made.yuan }
    const byCard = Boolean(Number(made.can_pay_by_card))
    const ways = { cashier: 'replace', checkstand: 'replace', byCard } as const
    await whenInFront(() => openPayment(card, ways), '订单已提交，请在“我的订单”中支付')
  }, '正在提交订单')
  return { agreed, submit }
}
