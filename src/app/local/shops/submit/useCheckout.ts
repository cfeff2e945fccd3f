import dayjs from 'dayjs'
import { computed, ref, shallowRef, watch } from 'vue'
import { useShopCheck } from './useShopCheck'
import { openShop } from '@/components/localShop/openShop'
import { canBeSettled, refreshCart } from '@/components/localShop/refresh'
import { askShop } from '@/components/localShop/useShop'
import { isPlaced } from '@/components/place/address/addressBook'
import { restoreOrderArea } from '@/components/place/address/orderArea'
import { useLatest } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { useBus } from '@/platform/bus'
import { onShow } from '@/platform/pageEvents'
import type { PageQuery } from '@/platform/pages'
import { useLocalMallStore } from '@/store/localMall'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { LocalCartLine } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly, demand } from '@/utils/askFor'
import { decoded } from '@/utils/text'
import type { Quote, Receiver } from './order'
import { firstDelivery, pickupDays, type Slot } from './slots'
import type { DeliveryRules, Station } from './types'

/** Stations that a member of a community group and their leader agreed on. */
interface Group {
  final_take_type: number
  receiver_address: string
  receiver_name: string
  receiver_mobile: string
  lat: number
  lng: number
  pay_amount: number
  min_amount: number
  expected_desc?: string
}
const LEADER_COLLECTS = 1

/** The medicines of a hospital's recommendation: "1001|2,1002|1" */
const countsOf = (text = '') =>
  new Map(
    decoded(text)
      .split(',')
      .map(pair => pair.split('|') as [string, string]),
  )

const point = (value: unknown) => Number(Number(value).toFixed(6)) || 0

export type Checkout = ReturnType<typeof useCheckout>

/** What is ordered, where it goes to, when, and what that costs. */
export function useCheckout(query: PageQuery) {
  const [root, mall, store] = [useRootStore(), useMallStore(), useLocalMallStore()]
  const isHospital = query.from_scene === 'hospital'
  /** The prescription says where its medicines go; after a reload of the page the buyer chooses. */
  const isPlaceGiven = isHospital && Boolean(query.lng_lat)
  const channel_id = isHospital ? 9 : 1

  /* ---- the goods ---- */
  /** from a hospital; the user's own cart stays what it is */
  const recommended = shallowRef<LocalCartLine[]>()
  const lines = computed(() => recommended.value ?? store.shopsDetails.shoppingCart)
  const ordered = computed(() => lines.value.filter(({ isInvalid }) => isInvalid !== 0))
  const missing = computed(() => lines.value.filter(line => !canBeSettled(line)))

  async function askRecommended(finance_code: string) {
    const counts = countsOf(query.sku_num)
    const wanted = { channel_id, finance_code, sku_id: [...counts.keys()].join() }
    const { data } = await demand(
      $http.local.get<Reply<LocalCartLine[] | null>>($api.getGoodsDetails, wanted, { silent: true, hideError: true }),
    )
    return (data ?? []).map(line => ({ ...line, num: Number(counts.get(String(line.sku_id))) || 1 }))
  }

  /** After a reload no shop is open: the cart that was filled last is meant. */
  const filled = () => store.shopsList.findLast(({ shoppingCartNum }) => shoppingCartNum)?.finance_code
  const code = String((isHospital ? query.financial_code : store.shopsDetails.finance_code || filled()) ?? '')
  const {
    answer: shop,
    state,
    refusal,
    load,
  } = useLoad(async () => {
    const { data } = await demand(askShop(code, channel_id))
    if (isHospital) recommended.value = await askRecommended(code)
    return data?.[0]
  })

  const rules = shallowRef<DeliveryRules>()
  const hasStations = computed(() => Boolean(rules.value?.enable_pickup) && !query.groupId && !isHospital)
  const group = shallowRef<Group>()
  const isCollected = computed(() => group.value?.final_take_type === LEADER_COLLECTS)

  async function refreshGoods() {
    if (isHospital) await load()
    else await refreshCart()
  }

  const quiet = { silent: true, hideError: true }
  async function askRules() {
    const asked = { channel_Id: channel_id, finance_Code: code }
    const reply = await askQuietly($http.local.get<Reply<DeliveryRules>>($api.queryMirtDjShopDelivery, asked, quiet))
    rules.value = reply?.data ?? rules.value
  }

  async function askGroup() {
    const wanted = { id: query.groupId }
    const reply = await askQuietly($http.local.get<Reply<Group | null>>($api.getMallGroupDetail, wanted, quiet))
    group.value = reply?.data ?? undefined
  }

  async function open() {
    if (!code || !root.isLogin) return
    await load()
    if (!shop.value) return
    if (!isHospital) {
      openShop(shop.value)
      void refreshCart()
    }
    if (!isPlaceGiven) restoreOrderArea()
    when.value ??= firstDelivery(shop.value)
    check.isOpen()
    void askRules()
    if (query.groupId) await askGroup()
  }
  watch(() => root.isLogin, open, { immediate: true })

  /* ---- where and when ---- */
  const address = computed(() => (isPlaced(mall.orderArea ?? {}) ? mall.orderArea : undefined))
  const receiver = computed((): Receiver | undefined => {
    if (isPlaceGiven) {
      const [longitude, latitude] = (query.lng_lat ?? '').split(',')
      return {
        latitude: Number(latitude) || 0,
        longitude: Number(longitude) || 0,
        receiver_address: decoded(query.address),
        receiver_name: decoded(query.receiver),
        receiver_phone: query.phone_number ?? '',
      }
    }
    if (isCollected.value) {
      const { lat, lng, receiver_address, receiver_name, receiver_mobile: receiver_phone } = group.value!
      return { latitude: point(lat), longitude: point(lng), receiver_address, receiver_name, receiver_phone }
    }
    if (!address.value) return undefined
    const { area_txlat, area_txlng, fullname = '', true_name = '', mob_phone = '', area_info } = address.value
    return {
      latitude: point(area_txlat),
      longitude: point(area_txlng),
      receiver_address: fullname,
      receiver_name: true_name,
      receiver_phone: mob_phone,
      area: area_info,
    }
  })

  const isPickup = ref(false)
  const mayPickUp = computed(() => Boolean(shop.value?.is_self_lifting) && !query.groupId && !isHospital)
  const when = shallowRef<Slot>()
  const pickupAt = shallowRef<number>()
  const phone = ref(root.userinfo.wechatMobile ?? '')
  watch(isPickup, now => now && shop.value && (pickupAt.value = pickupDays(shop.value)[0]?.slots[0]))

  const station = shallowRef<Station>()
  useBus('selectedStation', (chosen: Station) => (station.value = chosen))
  /** The service has said which station is the nearest, or that there is none. */
  const isStationKnown = shallowRef(false)
  const latestPlace = useLatest()
  watch([hasStations, () => receiver.value?.latitude, () => receiver.value?.longitude], async ([wanted, lat, lng]) => {
    const isLatest = latestPlace()
    station.value = undefined
    isStationKnown.value = false
    if (!wanted || !lat) return
    const asked = { finance_code: code, lat, lng }
    const reply = await askQuietly($http.local.get<Reply<Station | null>>($api.getNearestStationApi, asked))
    if (!isLatest()) return
    isStationKnown.value = Boolean(reply)
    station.value ??= reply?.data ?? undefined
  })

  /* ---- what it costs ---- */
  const quote = shallowRef<Quote>()
  const isAsking = shallowRef(false)
  const latest = useLatest()
  /** Asks for the price of what is on the screen. Answers whether it is known. */
  async function price() {
    if (!shop.value || !ordered.value.length) return false
    const isLatest = latest()
    isAsking.value = true
    const wish = {
      destinationX: receiver.value?.longitude ?? 0,
      destinationY: receiver.value?.latitude ?? 0,
      shopId: code,
      promotionProduct: ordered.value.map(({ num, sku_id }) => ({ count: num, skuId: String(sku_id) })),
      totalWeight: ordered.value.reduce((sum, { weight = 0, num }) => sum + weight * num, 0),
      channelId: channel_id,
    }
    const reply = await askQuietly(
      $http.local.post<Quote>($api.calcPromotionMoney, wish, { silent: true, hideError: true }),
    )
    if (!isLatest()) return false
    isAsking.value = false
    quote.value = reply
    return Boolean(reply)
  }
  watch(
    () =>
      JSON.stringify([
        shop.value?.finance_code,
        ordered.value.map(({ sku_id, num, price }) => [sku_id, num, price]),
        receiver.value?.latitude,
        receiver.value?.longitude,
      ]),
    price,
  )
  const payable = computed(() => {
    if (!quote.value) return undefined
    const { actualMoneyByMinUnit: goods, mirtActualDjMoneyByMinUnit: fee } = quote.value
    return isPickup.value ? goods : goods + fee
  })

  const check = useShopCheck({ shop, when, pickupAt, isHospital, code })
  onShow(() => isPickup.value && check.keepPickup())

  return {
    ...{ query, isHospital, isPlaceGiven, channel_id, code, shop, state, refusal, open, refreshGoods },
    ...{ lines, ordered, missing, recommended },
    takeRecommended: (rest: LocalCartLine[]) => (recommended.value = rest),
    ...{ rules, askRules, hasStations, group, askGroup, isCollected, address, receiver, station, isStationKnown },
    ...{ isPickup, mayPickUp, when, pickupAt, phone, expected: () => expectedTime() },
    ...{ quote, isAsking, price, payable, check },
  }

  /** When the goods are promised, as services write it. */
  function expectedTime() {
    if (isPickup.value) return pickupAt.value ? dayjs(pickupAt.value).format('YYYY-MM-DD HH:mm:ss') : ''
    if (hasStations.value) return station.value?.expected_time ?? ''
    if (!when.value) return ''
    const at = when.value.now ? Date.now() + 3600_000 : when.value.at
    return dayjs(at).format('YYYY-MM-DD HH:mm:ss')
  }
}
