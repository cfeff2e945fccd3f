import { shallowRef, watch } from 'vue'
import { costsWhatWasShown } from '@/components/payment/lastQuestions'
import { openPayment, type PaymentOrder } from '@/components/payment/openPayment'
import { sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { $conf } from '@/config/subscribe'
import { useSubmit } from '@/hooks/guards'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { showToast, useModal } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { getStorageSync } from '@/platform/storage'
import { useLocalMallStore } from '@/store/localMall'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { yuan2fen } from '@/utils/money'
import { isAnswerLost, readPart } from '@/domain/payment/answers'
import { push } from '@/utils/router'
import { checkMobile } from '@/utils/validate'
import { wechat } from '@/utils/wechat'
import { orderOf } from './order'
import type { Checkout } from './useCheckout'
import { type RefusedGoods, useOrderRefusal } from './useOrderRefusal'

/** Shops whose order is on its way: the buyer may have left that checkout and opened another one for the same cart. */
const sending = new Set<string>()

/** Places the order of a checkout, once, and hands it over to payment. */
export function useOrder(checkout: Checkout) {
  const { query, isHospital, isPickup, check, receiver, quote, shop } = checkout
  const page = usePage()
  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()
  const showModal = useModal()
  const [root, mall, store] = [useRootStore(), useMallStore(), useLocalMallStore()]
  /** goods that the shop does not sell as they are in the order */
  const refused = shallowRef<RefusedGoods[]>([])

  /** Tells the buyer, unless they have left, what is missing, and answers that the order cannot be placed yet. */
  function notReady(text: string) {
    if (isInFront()) showToast(text)
    return false
  }

  const chooseAddress = () =>
    push({
      path: '/app/local/area/mall-area-list',
      query: { currentSelectedId: checkout.address.value?.address_id, finance_code: checkout.code },
    })

  const { missing, lines } = checkout
  function showMissing() {
    refused.value = missing.value.map(({ sku_id, isInvalid }) => ({ sku_id, status: isInvalid === 0 ? 3 : 1 }))
  }
  watch(
    () => missing.value.length > 0 && missing.value.length === lines.value.length,
    isAll => isAll && showMissing(),
  )

  /** Whether the order can be placed. If not, the buyer has been told why. */
  async function isReady() {
    if (!quote.value && !(await checkout.loadPrice())) return notReady('订单金额没有算出来，请重试')
    if (missing.value.length) {
      showMissing()
      return false
    }
    if (isPickup.value)
      return checkMobile(checkout.phone.value.trim()) ? check.keepPickup() : notReady('请输入有效的手机号')
    return canBeDelivered()
  }

  async function canBeDelivered() {
    if (yuan2fen(shop.value?.min_charge ?? 0) > quote.value!.actualMoneyByMinUnit) {
      const answer = await showModal({ content: '商品金额低于起送价', cancelText: '再想想', confirmText: '返回门店' })
      if (answer === 'confirm') check.toShop()
      return false
    }
    if (!check.isOpen()) return false
    if (query.groupId && !checkout.group.value) {
      // the group decides who receives the goods
      await checkout.loadGroup()
      return notReady(checkout.group.value ? '收货信息有更新，请确认后再提交' : '拼团信息没有加载出来，请重试')
    }
    if (!(await checkout.isAddressCurrent())) return notReady('收货信息有更新，请确认后再提交')
    const { latitude, longitude } = receiver.value ?? {}
    const lacksOwnAddress = checkout.isCollected.value && !checkout.address.value
    if (lacksOwnAddress || !(latitude && longitude)) return notReady('请选择收货地址')
    // the rules say whether the shop delivers to stations only
    if (!checkout.rules.value) await checkout.loadRules()
    if (checkout.hasStations.value && !checkout.station.value)
      return notReady(checkout.isStationKnown.value ? '非常抱歉，附近无配送站，无法下单' : '请选择配送站')
    if (!checkout.expectedTime()) return notReady('请选择送达时间')
    return checkout.hasStations.value || query.groupId ? true : check.keepDelivery()
  }

  function body() {
    const { avatarUrl: avatar_url = '', nickName: nick_name = '' } =
      (query.groupId && getStorageSync<{ avatarUrl?: string; nickName?: string }>('wx_userinfo')) || {}
    const own = checkout.isCollected.value ? checkout.address.value : undefined
    const dis_member_id = query.dis_member_id || mall.dis_member_id || ''
    const who = receiver.value ?? {
      latitude: 0,
      longitude: 0,
      receiver_address: '',
      receiver_name: '',
      receiver_phone: '',
    }
    return orderOf({
      shop: shop.value!,
      lines: checkout.ordered.value,
      quote: quote.value!,
      receiver: isPickup.value ? { ...who, receiver_phone: checkout.phone.value.trim() } : who,
      isPickup: isPickup.value,
      channel_id: checkout.channel_id,
      expected_time: checkout.expectedTime(),
      pickup_station_id: checkout.hasStations.value ? (checkout.station.value?.id ?? null) : null,
      buyer_memo: checkout.remark.value,
      consult_order_sn: query.consult_order_sn ?? '',
      dis_id: dis_member_id ? undefined : mall.dis_id,
      extraInfo: {
        group_mobile: own?.mob_phone ?? '',
        group_name: own?.true_name ?? '',
        group_address: own ? `${own.area_info ?? ''}${own.address ?? ''}` : '',
        avatar_url,
        nick_name: avatar_url && nick_name,
        dis_member_id,
        dis_shop_id: query.dis_member_id ? checkout.code : '',
        dis_member_from: mall.dis_member_from,
      },
    })
  }

  /** What differs in an order when the same is ordered again: its prices, and the minute of "as soon as possible". */
  function changing() {
    const prices = { freight: 0, goods_total: 0, total: 0, privilege: 0, total_weight: 0, test_value: '' }
    const isAtOnce = !isPickup.value && checkout.deliverAt.value?.now
    return isAtOnce ? { ...prices, expected_time: '' } : prices
  }

  const showRefusal = useOrderRefusal(checkout, { refused, chooseAddress })

  /** the order, once it exists: a buyer who comes back to this page pays it and does not place another one */
  let order: PaymentOrder | undefined
  const pay = (unpaid: PaymentOrder) =>
    whenInFront(
      () => openPayment(unpaid, { cashier: 'replace', checkstand: 'replace' }),
      '订单已提交，请在到家订单中支付',
    )

  const submit = useSubmit(async () => {
    if (order) return pay(order)
    if (sending.has(checkout.code)) return notReady('上一个订单正在提交，请稍候')
    const shownAmount = checkout.payable.value
    if (!(await isReady())) return
    if (query.groupId || checkout.hasStations.value)
      await decoratePromise(wechat.subscribeMessage($conf.templateId.groupPurchase))
    if (!isInFront()) return
    // the shop may have changed a price while all this was asked
    if (checkout.isPricing.value) return notReady('正在计算金额，请稍候')
    if (!costsWhatWasShown(shownAmount, checkout.payable.value)) return
    const headers = query.groupId ? { group_id: query.groupId } : undefined
    // who goes back meanwhile may change the cart
    const sent = { ...checkout.cart.value, shoppingCart: lines.value.map(line => ({ ...line })) }
    const skus = sent.shoppingCart.map(({ sku_id, num }) => [sku_id, num])
    const request = body()
    const wish = [query, skus, { ...request.order, ...changing() }]
    sending.add(checkout.code)
    const [reason, made] = await sendOrder(wish, () => {
      const fen = checkout.payable.value!
      const call = $http.local.post<{ order_sn?: string }>($api.setOrdersubmit, request, { headers, hideError: true })
      return readPart(call, ({ order_sn }) => (order_sn ? { order_sn, fen } : undefined))
    })
    sending.delete(checkout.code)
    if (reason) {
      if (isAnswerLost(reason)) return showOrderMayExist(page, { pageType: 'shop' })
      return whenInFront(() => showRefusal(reason), '订单没有提交成功')
    }
    const { order_sn, fen } = made
    void decoratePromise(root.setPageLink({ order_sn }))
    void decoratePromise(root.reportPageLinkV2({ order_sn, product_type: 3, amount: fen }))
    // the buyer does not see this page turn empty
    checkout.apart.value = sent
    if (!isHospital) store.removeOrdered(checkout.code, sent.shoppingCart)
    order = { kind: 'shop', orderSn: order_sn, fen, financeCode: checkout.code, hasGroup: 1 }
    await pay(order)
  }, '正在提交订单')

  return { submit, refused, chooseAddress }
}
