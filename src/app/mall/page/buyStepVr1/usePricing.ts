import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { useLoad } from '@/hooks/useLoad'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askQuietly, demand } from '@/utils/askFor'
import type { FirstStep, Purchase, SecondStep } from './purchase'

/** The mall sometimes loses the buyer's WeChat id; it is sent again up to this many times. */
const MAX_REPAIRS = 4

/** Loads the price and the terms of the service. */
export function usePricing(purchase: Purchase, showRefusal: (refusal: Refusal) => unknown) {
  const mall = useMallStore()
  const post = <T>(path: string, data: object) => $http.mall.post<MallReply<T>>(path, data, { hideError: true })

  async function price(repairs = 0) {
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
    if (isIdLost && repairs < MAX_REPAIRS && (await askQuietly(post($api.setOpenId, { openid: openId }))))
      return price(repairs + 1)
    return { ...second, promotion: first.promotion ?? [] }
  }

  return useLoad(
    async () => {
      try {
        return await price()
      } catch (reason) {
        const refusal = actionableRefusal(reason)
        if (refusal) showRefusal(refusal)
        throw reason
      }
    },
    ({ goods_info, ...rest }) => goods_info && { ...rest, goods: goods_info },
  )
}
