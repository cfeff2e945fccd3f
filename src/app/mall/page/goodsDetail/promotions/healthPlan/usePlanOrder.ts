import { shallowRef, watch } from 'vue'
import { costsWhatWasShown } from '@/components/payment/lastQuestions'
import { openPayment } from '@/components/payment/openPayment'
import { sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { useBus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { requestPayment } from '@/platform/payment'
import { useSubmit } from '@/hooks/guards'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { tellRefusal } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { ordersRoute, tellOrderChanged, tellOrderPaid } from '@/domain/payment/orderLists'
import { isAnswerLost, isCancelled, isPaidAlready, readPart } from '@/domain/payment/answers'
import { replace } from '@/utils/router'
import { vrPayNewxcxApi } from '@/utils/services/payment'
import type { Goods } from '../../useGoods'

interface PlanOrder {
  order_sn: Id
  order_id: Id
  can_pay_by_card?: boolean | Id
  /** what it costs, in yuan */
  total: string
}
/** The request with which WeChat pays. */
interface WechatPayment {
  timeStamp: Id
  nonceStr: string
  package: string
  signType: string
  sign: string
  orderInfo?: unknown
}

/** where a plan stands among the user's orders */
const LISTED = { pageType: 'mallVr' } as const
const ORDERED = '订单已提交，请在“我的订单”中支付'
/** A phone takes this long to change apps, in ms. Another tap in that time would begin another payment. */
const CHANGE_OF_APPS = 2000

/**
 * Orders the plan on the page and pays it. Until it is paid or cancelled, or another one is chosen, a tap pays the same
 * order.
 */
export function usePlanOrder(goods: Goods, price: () => string | undefined) {
  const [root, mall, store] = [useRootStore(), useMallStore(), useGoodsStore()]
  const order = shallowRef<PlanOrder>()
  const forget = () => (order.value = undefined)
  watch(() => goods.goods_id, forget)
  useBus('VrOrderStatusChange', forget)

  const page = usePage()
  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()

  /** Whether the plan still costs what the page shows: a discount may have ended while it was open. */
  async function isPriceCurrent() {
    const shown = price()
    return (await goods.reload()) && costsWhatWasShown(shown, price())
  }

  async function create(): Promise<PlanOrder | undefined> {
    const wish = {
      goods_id: goods.goods_id,
      quantity: 1,
      buyer_phone: root.userinfo.wechatMobile,
      buyer_msg: '',
      source: 2,
      dis_id: mall.dis_id,
      dis_type: mall.dis_type,
      is_agree: 1,
      is_live: goods.entry.room_id ? '1' : '0',
      first_order: 0,
      from_scene: store.videoScene,
    }
    const total = price() ?? '0'
    const [reason, plan] = await sendOrder(wish, () => {
      const call = $http.mall.post<MallReply<Omit<PlanOrder, 'total'>>>($api.vr_buy_step3, wish, { hideError: true })
      return readPart(call, ({ datas }) => (datas?.order_sn ? { ...datas, total } : undefined))
    })
    if (!reason) return plan
    if (isAnswerLost(reason)) await showOrderMayExist(page, LISTED)
    else tellRefusal(reason)
    return undefined
  }

  async function payInWechat({ order_sn, order_id, total }: PlanOrder) {
    const request = { pay_sn: order_sn, from_scene: store.videoScene }
    const call = vrPayNewxcxApi<MallReply<WechatPayment>>(request, { hideError: true })
    const [reason, payment] = await readPart(call, ({ datas }) => datas)
    if (reason) {
      tellRefusal(reason)
      if (isCancelled(reason)) tellOrderChanged(LISTED)
      if (!isPaidAlready(reason)) return
      tellOrderPaid(LISTED)
      return whenInFront(() => replace(ordersRoute(LISTED)))
    }
    if (!isInFront()) return false
    const { sign, timeStamp, ...rest } = payment
    const details = { provider: 'wxpay', ...rest, timeStamp: String(timeStamp), paySign: sign } as const
    // the page does not wait: who comes back from WeChat by another way than its own button may bring no answer
    void requestPayment(details).then(([failure]) => {
      const unpaid = { path: '/app/mall/page/orderList', query: { isvr: 1, orderType: 'state_new' } }
      const query = { pageType: 'mallVr', orderId: order_id, orderSn: order_sn, price: total }
      whenInFront(() => replace(failure ? unpaid : { path: '/app/goods/pay-success', query }))
      tellOrderPaid(LISTED)
    })
    return new Promise(resolve => setTimeout(resolve, CHANGE_OF_APPS))
  }

  async function pay(made: PlanOrder) {
    const { order_sn, order_id, can_pay_by_card, total } = made
    let isPaidHere = false
    const opened = await openPayment(
      { kind: 'mallVr', orderSn: order_sn, orderId: order_id, yuan: total, firstOrder: 0 },
      { byCard: Boolean(Number(can_pay_by_card)), checkstand: () => (isPaidHere = true) },
    )
    return isPaidHere ? payInWechat(made) : opened
  }

  return useSubmit(async () => {
    if (!checkLogin()) return
    const sku = goods.goods_id
    if (!order.value && (!(await isPriceCurrent()) || !isInFront())) return
    const made = order.value ?? (await create())
    if (!made) return
    // another plan may have been chosen meanwhile
    if (goods.goods_id !== sku) return showToast(ORDERED)
    order.value = made
    await whenInFront(() => pay(made), ORDERED)
  }, '正在提交订单')
}
