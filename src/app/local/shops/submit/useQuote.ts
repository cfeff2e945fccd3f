import { computed, type Ref, shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import type { LocalCartLine } from '@/store/types'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import type { Quote, Receiver } from './order'

interface Priced {
  /** code of the shop, once it is loaded */
  shopId: () => string | undefined
  channelId: number
  ordered: Ref<LocalCartLine[]>
  receiver: Ref<Receiver | undefined>
  isPickup: Ref<boolean>
}

/** The price of a checkout, requested anew whenever its goods or its place change. */
export function useQuote({ shopId, channelId, ordered, receiver, isPickup }: Priced) {
  const quote = shallowRef<Quote>()
  const isPricing = shallowRef(false)
  const latest = useLatest()

  /** Requests the price. Answers whether it is known now. */
  async function loadPrice() {
    const isLatest = latest()
    isPricing.value = Boolean(shopId() && ordered.value.length)
    if (!isPricing.value) {
      quote.value = undefined
      return false
    }
    const wish = {
      destinationX: receiver.value?.longitude ?? 0,
      destinationY: receiver.value?.latitude ?? 0,
      shopId: shopId(),
      promotionProduct: ordered.value.map(({ num, sku_id }) => ({ count: num, skuId: String(sku_id) })),
      totalWeight: ordered.value.reduce((sum, { weight = 0, num }) => sum + weight * num, 0),
      channelId,
    }
    const reply = await askQuietly($http.local.post<Quote>($api.calcPromotionMoney, wish, { hideError: true }))
    if (!isLatest()) return false
    isPricing.value = false
    quote.value = reply
    return Boolean(reply)
  }
  watch(
    () =>
      JSON.stringify([
        shopId(),
        ordered.value.map(({ sku_id, num, price }) => [sku_id, num, price]),
        receiver.value?.latitude,
        receiver.value?.longitude,
      ]),
    loadPrice,
  )

  /** fen */
  const payable = computed(() => {
    if (!quote.value) return undefined
    const { actualMoneyByMinUnit: goods, mirtActualDjMoneyByMinUnit: fee } = quote.value
    return isPickup.value ? goods : goods + fee
  })
  return { quote, isPricing, loadPrice, payable }
}
