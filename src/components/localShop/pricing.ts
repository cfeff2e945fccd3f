import { computed, shallowRef, watch } from 'vue'
import { type Reduction, reductionHint } from '@/domain/localShop/reductionHint'
import { useLatest } from '@/hooks/guards'
import { usePage } from '@/platform/pageEvents'
import { useLocalMallStore } from '@/store/localMall'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { fen2yuan, formatAmount, kvSub } from '@/utils/money'

interface PriceReply {
  code: number
  /** fen, after all promotions */
  actualMoneyByMinUnit?: number
  promotionReduceList?: Reduction[] | null
}

/** What the cart of the open shop costs. The service is asked after every change, but not while the page is covered. */
export function usePricing() {
  const store = useLocalMallStore()
  const page = usePage()
  const discountPrice = shallowRef<number>()
  const reached = shallowRef<Reduction[] | null>()

  const latest = useLatest()
  async function getDiscount() {
    const { finance_code, shoppingCart } = store.shopsDetails
    const isLatest = latest()
    if (!shoppingCart.length) return
    const promotionProduct = shoppingCart.map(({ isInvalid, num, sku_id }) => ({
      count: isInvalid === 0 ? 0 : num,
      skuId: String(sku_id),
    }))
    const reply = await askQuietly(
      $http.local.post<PriceReply>(
        $api.calcPromotionMoney,
        { channelId: 1, shopId: finance_code, promotionProduct },
        { hideError: true },
      ),
    )
    if (!isLatest()) return
    // without an answer, what the cart cost before its last change must not show
    discountPrice.value = reply ? fen2yuan(reply.actualMoneyByMinUnit) : undefined
    reached.value = reply?.promotionReduceList
  }

  // the amount of the previous shop must not show
  watch(
    () => store.shopsDetails.finance_code,
    () => (discountPrice.value = reached.value = undefined),
  )
  /** everything that the price depends on; false while the page is covered */
  const basis = () =>
    page.phase !== 'covered' &&
    JSON.stringify([
      store.shopsDetails.finance_code,
      store.shopsDetails.shoppingCart.map(({ sku_id, num, price, isInvalid, promotion }) => {
        return [sku_id, num, price, isInvalid, promotion]
      }),
    ])
  watch(basis, now => now && getDiscount(), { immediate: true })

  const min = computed(() => store.shopsDetails.min_charge ?? 0)
  return {
    discountPrice,
    discountText: computed(() =>
      reductionHint(store.shopsDetails.promotion, store.shopsDetails.shoppingCart, reached.value),
    ),
    getDiscount,
    /** yuan missing for a delivery */
    missing: computed(() =>
      formatAmount(kvSub(min.value, discountPrice.value ?? store.shopsDetails.shoppingCartPrice)),
    ),
    isBuy: computed(() => discountPrice.value !== undefined && discountPrice.value >= min.value),
  }
}
