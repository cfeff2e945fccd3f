import type { ShallowRef } from 'vue'
import { getClose } from '@/domain/localShop/openingHours'
import { useModal } from '@/platform/feedback'
import type { LocalShopFacts } from '@/store/types'
import { back, push, replace } from '@/utils/router'
import { canBeKept, firstDelivery, pickupDays, type Slot } from './slots'

interface Checked {
  shop: ShallowRef<LocalShopFacts | undefined>
  deliverAt: ShallowRef<Slot | undefined>
  pickupAt: ShallowRef<number | undefined>
  isHospital: boolean
  code: string
}

/** Checks that the shop is still open and the chosen time still possible, and tells the buyer otherwise. */
export function useShopCheck({ shop, deliverAt, pickupAt, isHospital, code }: Checked) {
  const showModal = useModal()
  const toShop = () =>
    isHospital ? push({ path: '/app/local/shops/index', query: { finance_code: code }, reLaunch: true }) : back()

  async function leave(content: string) {
    const answer = await showModal({ content, cancelText: '返回店铺', confirmText: 'Tavro到家首页' })
    if (answer === 'cancel') toShop()
    if (answer === 'confirm') replace('/app/local/index')
  }

  return {
    toShop,
    leave,
    isOpen() {
      if (!shop.value || !getClose(shop.value)) return true
      void leave('下手晚了，店铺已打烊')
      return false
    },
    /** Replaces a time that has passed by the next one. Then the answer is false, so that the buyer sees it first. */
    async keepDelivery() {
      if (!shop.value || !deliverAt.value || canBeKept(shop.value, deliverAt.value)) return true
      deliverAt.value = firstDelivery(shop.value)
      await showModal({
        content: '系统已根据当前时间为您变更了送达时间',
        showCancel: false,
        confirmText: '我知道了',
      })
      return false
    },
    async keepPickup() {
      const slots = shop.value ? pickupDays(shop.value).flatMap(day => day.slots) : []
      if (pickupAt.value && slots.includes(pickupAt.value)) return true
      pickupAt.value = slots[0]
      await showModal({ content: '系统已根据当前时间为您变更了取货时间', showCancel: false, confirmText: '好的' })
      return false
    },
  }
}
