import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { Refusal } from '@/components/payment/PopDeposit.vue'
import { useLatest } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/pageEvents'
import { pageBelow } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { accepted, replyMessage } from '@/utils/accepted'
import { tellRefusal } from '@/utils/askFor'
import { type FlashSale, readBuyStep1Query } from '@/utils/purchase'
import { back, push, replace } from '@/utils/router'
import { allGoods, billOf, stillUsable } from './bill'
import { type OrderGoods, type OrderVoucher, type Pricing, record } from './pricing'
import { bindOpenIdApi, type OrderNumbers, priceOrderApi } from './services'

/** A user whose chat account the mall does not know is told to it, but not for ever. */
const BINDINGS = 5
/** days between the deliveries of a period purchase */
const USUAL_INTERVAL = 30
const FAILED = '发送请求失败，请稍后重试'

/** What is bought, as the page was asked to, and what it costs with the choices that the buyer makes. */
export function useCheckout() {
  const page = usePage()
  const [root, mall, goods] = [useRootStore(), useMallStore(), useGoodsStore()]
  const asked = readBuyStep1Query(page.query)
  const flash = page.carry.flash as FlashSale | undefined
  // a reload forgets the sale: its goods then cost what they cost everybody
  const isSaleLost = asked.activity_type === '3' && !flash
  if (isSaleLost) showToast('秒杀价已失效，请返回商品页重新下单，或按日常价购买', { duration: 5000 })
  const query = {
    ...asked,
    activity_type: isSaleLost ? '' : asked.activity_type,
    from_scene: asked.from_scene || goods.videoScene,
    /** the group that is joined */
    pin_head_order_sn: asked.isSpell ? asked.pin_head_order_sn || goods.pinHeadOrderSn : '',
  }

  const pricing = shallowRef<Pricing>()
  /** a newer price is on its way */
  const asking = ref(false)
  /** why there is nothing to show */
  const failure = ref('')
  const terms = reactive({
    vouchers: {} as Record<string, OrderVoucher>,
    noVoucher: false,
    freeFreight: query.power_status === '2',
    flash: flash && { price: flash.price, count: Number(query.buynum) },
  })
  const bill = computed(() => pricing.value && billOf(pricing.value, terms))
  const address = computed(() => record(pricing.value?.address_info))
  /** goods that stand in the way of the order */
  const invalid = shallowRef<OrderGoods[]>([])
  const invalidShown = ref(false)
  const cycle = reactive({ interval: USUAL_INTERVAL, deliveries: [] as NonNullable<Pricing['cycle_info']> })

  const state = reactive({ fromLive: query.is_live === 1, originalPrice: false })
  /** Once it is made the page keeps showing what it was made of: a newer price would tell of another order. */
  const order = shallowRef<OrderNumbers>()

  function toGoods() {
    if (pageBelow()?.route === 'app/mall/page/goodsDetail') back()
    else replace({ path: '/app/mall/page/goodsDetail', query: { goods_id: query.goods_id } })
  }

  /** what the mall refuses, with something that the buyer can do about it */
  const refusal = shallowRef<Refusal>()
  function followRefusal(action: number) {
    if (action === 2) toGoods()
    if (action === 5) back()
  }

  /** The mall's answer to this page, unless it refuses. */
  function heard<T extends Refusal>(reply: { datas: T } | undefined, error: unknown) {
    const datas = reply?.datas
    if (datas?.error && datas.action) refusal.value = datas
    else if (accepted(reply)) return datas
    else tellRefusal(error ?? reply)
    return undefined
  }

  const latest = useLatest()
  let bindings = 0
  /** whether the newest question for the price was answered with one */
  let running: Promise<boolean> = Promise.resolve(false)

  const price = () => (running = askPrice())
  async function askPrice(): Promise<boolean> {
    if (!root.isLogin || order.value) return false
    const isLatest = latest()
    asking.value = true
    failure.value = ''
    const { cycle_num, isSpell, pin_head_order_sn, originalPrice } = { ...query, ...state }
    const [error, reply] = await priceOrderApi({
      member_buy_id: '',
      cart_id: query.cart_id,
      ifcart: query.ifcart,
      ifchain: '',
      chain_id: '',
      address_id: mall.addressId ?? '',
      dis_id: mall.dis_id,
      power_id: originalPrice ? 0 : query.power_id,
      pintuan: isSpell ? 1 : 0,
      pin_type: pin_head_order_sn ? 1 : 0,
      gid: query.gid,
      activity_type: query.activity_type,
      from_scene: query.from_scene,
      consult_order_sn: query.consult_order_sn,
      recommend_id: query.recommend_id,
      ...(cycle_num && { cycle_num }),
    })
    if (!isLatest()) return running
    asking.value = false
    const datas = heard(reply, error)
    if (datas) take(datas)
    else {
      invalid.value = []
      if (!pricing.value) failure.value = replyMessage(error ?? reply, FAILED)
    }
    return Boolean(datas)
  }

  function take(datas: Pricing) {
    terms.vouchers = stillUsable(terms.vouchers, datas)
    pricing.value = datas
    // the mall plans with the usual interval; a plan for another one was asked for by itself
    if (cycle.interval === USUAL_INTERVAL) cycle.deliveries = datas.cycle_info ?? []
    void bind(datas)

    const lines = allGoods(bill.value!)
    setStorageSync(
      'order_goods_info_for_livepoint',
      bill.value!.stores.map(({ store }) => store.goods_list),
    )
    state.fromLive ||= lines.some(({ is_live }) => Number(is_live) === 1)
    invalid.value = lines.filter(
      line => !(line.state && line.storage_state) && [1, 4].includes(Number(line.invalid_type)),
    )
    invalidShown.value = Boolean(address.value) && invalid.value.length > 0
    if (address.value) void mall.setCurrentAddress(address.value.address_id)
    else showToast('请先添加收货地址', { duration: 4000 })
  }

  async function bind({ weixin_mini_openid }: Pricing) {
    const { openId } = root.userinfo
    if (weixin_mini_openid || !openId || bindings === BINDINGS) return
    bindings++
    const [error] = await bindOpenIdApi({ openid: openId })
    if (!error && bindings < BINDINGS) await price()
  }

  watch(
    () => mall.addressId,
    () => {
      Object.assign(terms, { noVoucher: false, vouchers: {} })
      void price()
    },
  )
  watch(
    () => root.isLogin,
    isLogin => {
      // whoever signs in next must not read where the last one lives
      pricing.value = order.value = undefined
      if (isLogin) void price()
    },
  )
  void price()

  /* An address can also be added or changed without another one being chosen. */
  let left: { addressId: unknown } | undefined
  function chooseAddress() {
    left = { addressId: mall.addressId }
    const currentSelectedId = address.value?.address_id ?? ''
    push({ path: '/app/mall/page/addressList', query: { type: true, isEdit: false, currentSelectedId } })
  }
  onShow(() => {
    if (left && left.addressId === mall.addressId) void price()
    left = undefined
  })

  return {
    query,
    flash,
    pricing,
    asking,
    failure,
    terms,
    bill,
    address,
    invalid,
    invalidShown,
    cycle,
    state,
    order,
    price,
    /** Whether the page shows the price of what would be ordered now; one that is missing is asked for again. */
    isPriced: async () => (await running) || price(),
    heard,
    refusal,
    followRefusal,
    toGoods,
    chooseAddress,
  }
}
export type Checkout = ReturnType<typeof useCheckout>
