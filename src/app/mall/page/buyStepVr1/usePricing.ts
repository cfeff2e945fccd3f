import { actionableRefusal, type Refusal, WITHOUT_OFFER } from '@/components/payment/refusal'
import { useLoad } from '@/hooks/useLoad'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askQuietly, demand, tellRefusal } from '@/utils/askFor'
import type { FirstStep, PricedService, Purchase, SecondStep } from './purchase'

/** The mall sometimes loses the buyer's WeChat id; it is sent again up to this many times. */
const MAX_REPAIRS = 4

/** Loads the price and the terms of the service, also once more before the order. */
export function usePricing(purchase: Purchase, showRefusal: (refusal: Refusal) => unknown) {
  const mall = useMallStore()
  const post = <T>(path: string, data: object) => $http.mall.post<MallReply<T>>(path, data, { hideError: true })

  let repairs = 0
  async function price() {
    const { goods_id, buynum, isSpell, pin_head_order_sn, power_id, gid, activity_type, original_buy } = purchase
    const order = {
      quantity: Number(buynum),
      dis_id: mall.dis_id,
      ds_uid: mall.dis_member_id,
      power_id,
      pintuan: isSpell ? 1 : 0,
      pin_type: pin_head_order_sn ? 1 : 0,
      pin_head_order_sn,
      gid,
      activity_type,
      original_buy,
    }
    const { datas: first } = await demand(post<FirstStep>($api.vr_buy_step1, { cart_id: goods_id, ...order }))
    const { datas: second } = await demand(post<SecondStep>($api.vr_buy_step2, { goods_id, ...order }))
    const { openId } = useRootStore().userinfo
    const isIdLost = openId && second.member_info && !second.member_info.weixin_mini_openid
    if (isIdLost && repairs++ < MAX_REPAIRS && (await askQuietly(post($api.setOpenId, { openid: openId }))))
      return price()
    return { ...second, promotion: first.promotion ?? [] }
  }

  /** A buyer who has seen a price stays: an offer that has ended meanwhile leaves the ordinary price to agree to. */
  async function priceAgain() {
    try {
      return await price()
    } catch (reason) {
      if (Number(actionableRefusal(reason)?.action) !== WITHOUT_OFFER || purchase.original_buy) throw reason
      purchase.original_buy = 1
      return price()
    }
  }

  let isPriced = false
  return useLoad(async (): Promise<PricedService> => {
    try {
      const { goods_info: goods, ...terms } = await (isPriced ? priceAgain() : price())
      if (!goods) throw new Error('a price without goods')
      isPriced = true
      return { ...terms, goods }
    } catch (reason) {
      const refusal = actionableRefusal(reason)
      if (refusal) showRefusal(refusal)
      // the page goes on showing the earlier price
      else if (isPriced) tellRefusal(reason, '价格没有加载出来，请稍后重试')
      throw reason
    }
  })
}
