import { shallowRef } from 'vue'
import { openCheckstand } from '@/components/payment/openPayment'
import { sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { oneAtATime } from '@/hooks/guards'
import { useWhenInFront } from '@/hooks/whenInFront'
import { useBus } from '@/platform/bus'
import { showToast, useWaiting } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { accepted } from '@/utils/accepted'
import { readReply, tellRefusal } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { isAnswerLost } from '@/domain/payment/answers'

const HAS_ORDERED = 3
const LOVE_COINS = 5
const ORDERED = '订单已提交，请在“我的订单”中支付'

/** Ten love coins for one fen, which only new users of the mall can buy, in a sheet that can be closed meanwhile. */
export function useCoinOffer(isSheetOpen: () => boolean) {
  const isOpen = shallowRef(false)
  let orderSn = ''
  // the order has been paid, or has run out
  useBus('VrOrderStatusChange', () => (orderSn = ''))
  const page = usePage()
  const { showLoading, hideLoading } = useWaiting()

  /** Asks the mall whether the user is new. */
  async function check() {
    const [error, tag] = await decoratePromise(useRootStore().getIsNewPerson())
    if (!error) isOpen.value = (tag ?? HAS_ORDERED) !== HAS_ORDERED
  }

  async function order() {
    const { wechatMobile: buyer_phone } = useRootStore().userinfo
    const wish = { quantity: 1, buyer_phone, source: 2, first_order: 0, activity_type: LOVE_COINS }
    showLoading()
    const [reason, reply] = await sendOrder(wish, () =>
      readReply(
        $http.mall.post<MallReply<{ order_sn: string }>>($api.vr_buy_step3, wish, { hideError: true }),
        accepted,
      ),
    )
    hideLoading()
    if (reason && isAnswerLost(reason)) await showOrderMayExist(page, { pageType: 'mallVr' })
    else if (reason) tellRefusal(reason)
    return reply?.datas.order_sn ?? ''
  }

  const whenInFront = useWhenInFront()
  const buy = oneAtATime(async () => {
    if (!checkLogin()) return
    // a second tap pays the same order
    orderSn ||= await order()
    if (!orderSn) return
    if (!isSheetOpen()) return showToast(ORDERED)
    await whenInFront(() => openCheckstand({ kind: 'mallVr', orderSn, fen: 1 }), ORDERED)
  })

  return { isOpen, check, buy }
}
