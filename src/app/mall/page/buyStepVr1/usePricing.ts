import type { Refusal } from '@/components/payment/PopDeposit.vue'
import { useLoad } from '@/hooks/useLoad'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { field } from '@/utils/appRequest/outcomes'
import { askQuietly, demand } from '@/utils/askFor'
import type { FirstStep, Purchase, SecondStep } from './purchase'

/** How often the mall is told the buyer's account in the chat app, which it forgets sometimes. */
const REPAIRS = 4

/** A refusal with a way out, which its popup offers. */
export function wayOutOf(reason: unknown) {
  const refusal = field(reason, 'datas') as Refusal | undefined
  return refusal?.error && refusal.action ? refusal : undefined
}

/** What the mall asks for the service, and under which conditions. */
export function usePricing(purchase: Purchase, tell: (refusal: Refusal) => unknown) {
  const mall = useMallStore()
  const post = <T>(path: string, data: object) => $http.mall.post<MallReply<T>>(path, data, { hideError: true })

  async function price(repairs = 0) {
    const { goods_id, buynum, isSpell, pin_head_order_sn, power_id, gid, activity_type, original_buy } = purchase
    const wish = {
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
    const { datas: first } = await demand(post<FirstStep>($api.vr_buy_step1, { cart_id: goods_id, ...wish }))
    const { datas: second } = await demand(post<SecondStep>($api.vr_buy_step2, { goods_id, ...wish }))
    const { openId } = useRootStore().userinfo
    if (openId && second.member_info && !second.member_info.weixin_mini_openid && repairs < REPAIRS) {
      if (await askQuietly(post($api.setOpenId, { openid: openId }))) return price(repairs + 1)
    }
    return { ...second, promotion: first.promotion ?? [] }
  }

  return useLoad(
    async () => {
      try {
        return await price()
      } catch (reason) {
        const refusal = wayOutOf(reason)
        if (refusal) tell(refusal)
        throw reason
      }
    },
    ({ goods_info, ...rest }) => goods_info && { ...rest, goods: goods_info },
  )
}
