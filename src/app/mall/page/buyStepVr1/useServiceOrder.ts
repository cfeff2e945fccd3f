import { shallowRef } from 'vue'
import { buysWithoutHelp, costsWhatWasShown, isGroupOpen, isHelpOver } from '@/components/payment/lastQuestions'
import { openPayment } from '@/components/payment/openPayment'
import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { useSubmit } from '@/hooks/guards'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { useModal } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askQuietly, tellRefusal } from '@/utils/askFor'
import { yuan2fen } from '@/utils/money'
import { isAnswerLost, readPart } from '@/domain/payment/answers'
import type { InsuredContact } from '../insureList/contact'
import type { PricedService, Purchase } from './purchase'

export interface InsuredPet {
  pet_id: string
  pet_name: string
  petAvatar: string
}

/** What the buyer has entered. */
interface Details {
  remark: string
  pet?: InsuredPet
  contact?: InsuredContact
}
interface Created {
  order_sn?: string
  order_id?: Id
  can_pay_by_card?: unknown
  /** what it costs, in yuan */
  total: string
}
interface Page {
  showRefusal: (refusal: Refusal) => unknown
  openGoods: () => unknown
  /** Asks for the price again. Without an answer the buyer has been told why. */
  reprice: () => Promise<PricedService | undefined>
}

/** Creates the order of a service and opens its payment. */
export function useServiceOrder(purchase: Purchase, { showRefusal, openGoods, reprice }: Page) {
  const [root, mall] = [useRootStore(), useMallStore()]
  const page = usePage()
  const isInFront = useIsInFront()
  const showModal = useModal()
  const order = shallowRef<Created>()
  let withoutHelp = false

  const post = <T>(path: string, data: object) => $http.mall.post<MallReply<T>>(path, data, { hideError: true })

  function fieldsOf({ member_info, first_order }: PricedService, { remark, pet, contact }: Details) {
    const { ds_uid } = root.pageCrm
    const { userName = '', userAvatar = '' } = root.userinfo
    const { goods_id, buynum, isSpell, pin_head_order_sn, gid, activity_type, original_buy, is_live } = purchase
    return {
      goods_id,
      quantity: buynum,
      buyer_phone: member_info?.member_mobile ?? '',
      buyer_msg: remark,
      source: { ios: 10, android: 9 }[root.systemName as 'ios' | 'android'] ?? 2,
      ds_uid: ds_uid || mall.dis_member_id,
      dis_id: mall.dis_id,
      dis_type: ds_uid ? 2 : mall.dis_type,
      is_agree: 1,
      pet_info: JSON.stringify(pet ?? {}),
      insure_info: JSON.stringify(contact ?? {}),
      is_live,
      first_order,
      power_id: purchase.power_id,
      power_state: withoutHelp ? 1 : '',
      pin_head_order_sn,
      pin_type: pin_head_order_sn ? 1 : 0,
      gid,
      pintuan: isSpell ? 1 : 0,
      wx_name: userName,
      wx_img: userAvatar,
      from_scene: useGoodsStore().videoScene,
      activity_type,
      original_buy,
    }
  }

  async function create(service: PricedService, details: Details): Promise<Created | undefined> {
    const { goods_total: total } = service.goods
    // the first order ends the offer for newcomers, and with it this type
    const wish = [{ ...purchase, activity_type: undefined }, details]
    const [reason, made] = await sendOrder(wish, () => {
      const call = post<Omit<Created, 'total'>>($api.vr_buy_step3, fieldsOf(service, details))
      return readPart(call, ({ datas }) => (datas?.order_sn ? { ...datas, total } : undefined))
    })
    if (made) {
      mall.SET_DIS_ID('')
      return made
    }
    if (isAnswerLost(reason)) {
      await showOrderMayExist(page, { pageType: 'mallVr', pintuan: purchase.isSpell ? 'true' : 'false' })
      return undefined
    }
    const refusal = actionableRefusal(reason)
    if (refusal) showRefusal(refusal)
    else if (isHelpOver(reason) && !withoutHelp) return buyWithoutHelp(details)
    else tellRefusal(reason)
    return undefined
  }

  async function buyWithoutHelp(details: Details) {
    if (!(await buysWithoutHelp(showModal))) return undefined
    withoutHelp = true
    const service = await reprice()
    return service && isInFront() ? create(service, details) : undefined
  }

  const whenInFront = useWhenInFront()
  /** Creates the order at the first tap; later taps pay the same order. */
  const submit = useSubmit(async (shown: PricedService, details: Details) => {
    if (!order.value) {
      const { isSpell, pin_head_order_sn } = purchase
      if (isSpell && pin_head_order_sn && !(await isGroupOpen(pin_head_order_sn, showModal, openGoods))) return
      // a discount or an allowance may have ended while the page was open
      const service = await reprice()
      if (!service || !isInFront()) return
      if (!costsWhatWasShown(shown.goods.goods_total, service.goods.goods_total)) return
      order.value = await create(service, details)
      if (!order.value) return
      const { order_sn = '' } = order.value
      void askQuietly(root.setPageLink({ order_sn }))
      const amount = yuan2fen(order.value.total)
      void askQuietly(root.reportPageLinkV2({ order_sn, product_type: 2, amount }))
    }
    const { order_sn = '', order_id, can_pay_by_card, total } = order.value
    const unpaid = {
      kind: 'mallVr' as const,
      orderSn: order_sn,
      orderId: order_id,
      yuan: total,
      pintuan: purchase.isSpell,
      firstOrder: shown.first_order,
      insurancePolicyNumber: String(shown.promotion[0]?.[2]?.type ?? ''),
    }
    const ways = { cashier: 'replace', checkstand: 'replace', byCard: Boolean(can_pay_by_card) } as const
    await whenInFront(() => openPayment(unpaid, ways), '订单已提交，请在“我的订单”中支付')
  }, '正在提交订单')

  return { order, submit }
}
