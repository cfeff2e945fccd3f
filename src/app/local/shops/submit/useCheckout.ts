import { computed, ref, shallowRef, watch } from 'vue'
import { openShop } from '@/components/localShop/openShop'
import { refreshCart } from '@/components/localShop/refresh'
import { askShop } from '@/components/localShop/useShop'
import { checkOrderArea } from '@/components/place/address/addressBook'
import { restoreOrderArea } from '@/components/place/address/orderArea'
import { canBeSettled } from '@/domain/localShop/cartLines'
import { useToday } from '@/hooks/useCountdown'
import { useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import { onShow } from '@/platform/pageEvents'
import type { PageQuery } from '@/platform/pages'
import { useLocalMallStore } from '@/store/localMall'
import { useRootStore } from '@/store/root'
import type { LocalCartLine, LocalShop } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly, demand } from '@/utils/askFor'
import { dateText } from '@/utils/dates'
import { decoded } from '@/utils/text'
import { firstDelivery, pickupDays, sendNow, type Slot } from './slots'
import type { DeliveryRules } from './types'
import { useQuote } from './useQuote'
import { useReceiver } from './useReceiver'
import { useShopCheck } from './useShopCheck'
import { useStation } from './useStation'

/** The number of pieces by SKU in a hospital's recommendation: "1001|2,1002|1". */
const countsOf = (text = '') =>
  new Map(
    decoded(text)
      .split(',')
      .map(pair => pair.split('|') as [string, string]),
  )

const timeText = (time: number) => dateText(time, 'YYYY-MM-DD HH:mm:ss')

export type Checkout = ReturnType<typeof useCheckout>

/** Everything that the parts of the checkout share: the goods with their price, the place and the time. */
export function useCheckout(query: PageQuery) {
  const [root, store] = [useRootStore(), useLocalMallStore()]
  const isHospital = query.from_scene === 'hospital'
  /** The prescription names the receiver. A reload of the page loses them, and the buyer chooses an address. */
  const isPlaceGiven = isHospital && Boolean(query.lng_lat)
  const channel_id = isHospital ? 9 : 1

  /* ---- goods ---- */
  /** goods outside the user's cart: those that a hospital recommends, and those that have just been ordered */
  const apart = shallowRef<Pick<LocalShop, 'shoppingCart' | 'timeDiscountSet'>>()
  const cart = computed(() => apart.value ?? store.shopsDetails)
  const lines = computed(() => cart.value.shoppingCart)
  const ordered = computed(() => lines.value.filter(({ isInvalid }) => isInvalid !== 0))
  const missing = computed(() => lines.value.filter(line => !canBeSettled(line)))

  async function getRecommended(finance_code: string) {
    const counts = countsOf(query.sku_num)
    const wanted = { channel_id, finance_code, sku_id: [...counts.keys()].join() }
    const { data } = await demand(
      $http.local.get<Reply<LocalCartLine[] | null>>($api.getGoodsDetails, wanted, { hideError: true }),
    )
    return (data ?? []).map(line => ({ ...line, num: Number(counts.get(String(line.sku_id))) || 1 }))
  }

  /** The shop whose cart was filled last, for links that name none. */
  const lastFilled = () => store.shopsList.findLast(({ shoppingCartNum }) => shoppingCartNum)?.finance_code
  const ownShop = () => query.finance_code || store.shopsDetails.finance_code || lastFilled()
  const code = String((isHospital ? query.financial_code : ownShop()) ?? '')
  const {
    answer: shop,
    state,
    refusal,
    load,
  } = useLoad(async () => {
    const { data } = await demand(askShop(code, channel_id))
    if (isHospital) apart.value = { shoppingCart: await getRecommended(code), timeDiscountSet: {} }
    return data?.[0]
  })

  /* ---- place ---- */
  const { group, loadGroup, isCollected, address, receiver, isAddressCurrent } = useReceiver(query, isPlaceGiven)
  const rules = shallowRef<DeliveryRules>()
  const hasStations = computed(() => Boolean(rules.value?.enable_pickup) && !query.groupId && !isHospital)

  async function refreshGoods() {
    if (isHospital) await load()
    else await refreshCart()
  }

  async function loadRules() {
    const asked = { channel_Id: channel_id, finance_Code: code }
    const reply = await askQuietly(
      $http.local.get<Reply<DeliveryRules>>($api.queryMirtDjShopDelivery, asked, { hideError: true }),
    )
    rules.value = reply?.data ?? rules.value
  }

  async function open() {
    if (!code || !root.isLogin) return
    await load()
    if (!shop.value) return
    if (!isHospital) openShop(shop.value)
    if (!isPlaceGiven) {
      restoreOrderArea()
      void checkOrderArea()
    }
    if (!canPickUp.value) isPickup.value = false
    if (!deliverAt.value || deliverAt.value.now) deliverAt.value = firstDelivery(shop.value)
    check.isOpen()
    void loadRules()
    if (query.groupId) await loadGroup()
  }
  watch(() => root.isLogin, open, { immediate: true })
  // the shop's hours are those of the day on which it was asked
  watch(useToday(), () => shop.value && load())

  /* ---- pickup and time ---- */
  const isPickup = ref(false)
  const canPickUp = computed(() => Boolean(shop.value?.is_self_lifting) && !query.groupId && !isHospital)
  const deliverAt = shallowRef<Slot>()
  const pickupAt = shallowRef<number>()
  const phone = ref(root.userinfo.wechatMobile ?? '')
  watch(isPickup, now => now && shop.value && (pickupAt.value = pickupDays(shop.value)[0]?.slots[0]))

  const { station, chosenStation, isStationKnown } = useStation(code, hasStations, receiver)

  const { quote, isPricing, loadPrice, payable } = useQuote({
    shopId: () => shop.value && code,
    channelId: channel_id,
    ordered,
    receiver,
    isPickup,
  })

  const remark = ref('')
  useDraft('checkout', { isPickup, deliverAt, pickupAt, phone, remark, chosenStation }, { hours: 1 })

  const check = useShopCheck({ shop, deliverAt, pickupAt, isHospital, code })
  onShow(() => {
    // the buyer may have looked at another shop on the way
    if (!isHospital && shop.value && String(store.shopsDetails.finance_code) !== code) openShop(shop.value)
    if (isPickup.value && shop.value) void check.keepPickup()
  })

  /** The time that the buyer is promised, as services write it; empty as long as there is none. */
  function expectedTime() {
    if (isPickup.value) return pickupAt.value ? timeText(pickupAt.value) : ''
    if (hasStations.value) return station.value?.expected_time ?? ''
    if (!deliverAt.value) return ''
    return timeText(deliverAt.value.now ? sendNow().at : deliverAt.value.at)
  }

  return {
    query,
    isHospital,
    isPlaceGiven,
    channel_id,
    code,
    shop,
    state,
    refusal,
    open,
    check,
    // goods and their price
    lines,
    ordered,
    missing,
    apart,
    cart,
    refreshGoods,
    quote,
    isPricing,
    loadPrice,
    payable,
    // place
    rules,
    loadRules,
    hasStations,
    station,
    isStationKnown,
    group,
    loadGroup,
    isCollected,
    address,
    receiver,
    isAddressCurrent,
    // pickup and time
    isPickup,
    canPickUp,
    phone,
    deliverAt,
    pickupAt,
    expectedTime,
    remark,
  }
}
