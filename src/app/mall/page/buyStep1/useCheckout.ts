import type { OrderNumbers } from '@/components/payment/KvPayButton.vue'
import { computed, reactive, ref, shallowRef, toRef, watch } from 'vue'
import { FLASH_SALE } from '@/domain/goods/activities'
import { useAddressChoice } from '@/hooks/addressChoice'
import { useLatest } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useIsInFront } from '@/hooks/whenInFront'
import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/pageEvents'
import { setStorageSync } from '@/platform/storage'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { readReply, sessionEnded } from '@/utils/askFor'
import type { Id } from '@/utils/wire'
import { accepted, replyMessage } from '@/utils/accepted'
import { fenText } from '@/utils/money'
import { type FlashSale, readBuyStep1Query } from '@/domain/order/purchase'
import { allGoods, billOf, stillUsable } from './bill'
import { type OrderGoods, type OrderVoucher, type Pricing, record } from './pricing'
import { bindOpenIdApi, priceOrderApi } from './services'
import { useRefusal } from './useRefusal'

/** How often the page tries to bind the user's WeChat account to the mall. */
const BINDINGS = 5
/** days between the deliveries of a period purchase */
const USUAL_INTERVAL = 30
const FAILED = '发送请求失败，请稍后重试'

export interface MadeOrder extends OrderNumbers {
  /** what it costs, in fen */
  payable: number
}

/** What is bought, and what it costs with the choices that the buyer makes. */
export function useCheckout() {
  const page = usePage()
  const isInFront = useIsInFront()
  const [root, mall, goods] = [useRootStore(), useMallStore(), useGoodsStore()]
  const asked = readBuyStep1Query(page.query)
  const flash = shallowRef<FlashSale>()
  useDraft('sale', { flash }, { hours: 1 })
  if (page.carry.flash) flash.value = page.carry.flash as FlashSale
  // whoever opens the address of such a checkout without its sale pays the ordinary price
  const isSaleLost = Number(asked.activity_type) === FLASH_SALE && !flash.value
  if (isSaleLost) showToast('秒杀价已失效，请返回商品页重新下单，或按日常价购买', { duration: 5000 })
  const query = {
    ...asked,
    activity_type: isSaleLost ? '' : asked.activity_type,
    from_scene: asked.from_scene || goods.videoScene,
    /** the group that is joined */
    pin_head_order_sn: asked.isSpell ? asked.pin_head_order_sn : '',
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
  })
  const remark = shallowRef('')
  const addressId = shallowRef<Id | null>(null)
  const cycle = reactive({ interval: USUAL_INTERVAL, deliveries: [] as NonNullable<Pricing['cycle_info']> })
  /** After a reload the page shows, and orders, what the buyer had chosen. */
  const { clear: clearDraft } = useDraft(
    'order',
    {
      remark,
      addressId,
      interval: toRef(cycle, 'interval'),
      vouchers: toRef(terms, 'vouchers'),
      noVoucher: toRef(terms, 'noVoucher'),
    },
    { hours: 1 },
  )
  if (addressId.value) void mall.setCurrentAddress(addressId.value)
  watch(
    () => mall.addressId,
    id => (addressId.value = id),
    { immediate: true },
  )

  const bill = computed(() => {
    const sale = flash.value && { price: flash.value.price, count: Number(query.buynum) }
    return pricing.value && billOf(pricing.value, { ...terms, flash: sale })
  })
  /** of one piece, in yuan */
  const flashPrice = computed(() => flash.value && fenText(flash.value.price))
  const address = computed(() => record(pricing.value?.address_info))
  /** goods that stand in the way of the order */
  const invalid = shallowRef<OrderGoods[]>([])
  const invalidShown = ref(false)

  const state = reactive({ fromLive: query.is_live === 1, originalPrice: false })
  /** Once the order exists the page asks for no newer price, since that would not be the price of this order. */
  const order = shallowRef<MadeOrder>()
  watch(order, clearDraft)

  const { refusal, followRefusal, offerWayOut, offerCart, refuse, toGoods, toCart } = useRefusal(query)

  const latest = useLatest()
  let bindings = 0
  /** the latest request for a price; true if it succeeded */
  let running: Promise<boolean> = Promise.resolve(false)

  function price() {
    // a newer request answers in place of an outdated one; there is none when the page has closed
    const asked: Promise<boolean> = askPrice().then(done => done ?? (running !== asked && running))
    return (running = asked)
  }
  async function askPrice(): Promise<boolean | undefined> {
    if (!root.isLogin || order.value) return false
    const isLatest = latest()
    asking.value = true
    failure.value = ''
    const chosen = mall.addressId
    const { cycle_num, isSpell, pin_head_order_sn, originalPrice } = { ...query, ...state }
    const call = priceOrderApi({
      member_buy_id: '',
      cart_id: query.cart_id,
      ifcart: query.ifcart,
      ifchain: '',
      chain_id: '',
      address_id: chosen ?? '',
      dis_id: mall.dis_id,
      power_id: originalPrice ? 0 : query.power_id,
      pintuan: isSpell ? 1 : 0,
      pin_type: pin_head_order_sn ? 1 : 0,
      gid: query.gid,
      activity_type: query.activity_type,
      from_scene: query.from_scene,
      consult_order_sn: query.consult_order_sn,
      recommend_id: query.recommend_id,
      cycle_num: cycle_num || undefined,
    })
    const [reason, reply] = await readReply(call, accepted)
    if (!isLatest()) return undefined
    asking.value = false
    if (reply?.datas?.store_cart_list) {
      const hadAddress = Boolean(address.value)
      take(reply.datas)
      // the mall takes another one in place of an address that was deleted on another phone
      if (hadAddress && chosen && address.value && String(address.value.address_id) !== String(chosen))
        showToast('收货地址有更新，请确认后再提交', { duration: 3000 })
      return true
    }
    invalid.value = []
    if (pricing.value) {
      if (!refuse(reason ?? true)) void offerCart()
    } else {
      // the empty page shows the reason itself
      failure.value = replyMessage(reason, FAILED)
      if (!offerWayOut(reason) && !sessionEnded(reason)) void offerCart()
    }
    return false
  }

  function take(datas: Pricing) {
    terms.vouchers = stillUsable(terms.vouchers, datas)
    pricing.value = datas
    // this reply plans with the usual interval; the plan for another interval has come in a reply of its own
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
      // the next user must not see this one's address
      pricing.value = order.value = undefined
      if (isLogin) void price()
    },
  )
  void price()

  /** Goes on with the same goods at their ordinary price. */
  function leaveFlashSale() {
    flash.value = undefined
    query.activity_type = ''
    return price()
  }

  function chooseVoucher(store: string, voucher?: OrderVoucher) {
    terms.noVoucher = !voucher
    if (voucher) terms.vouchers[store] = voucher
  }

  /*
   * In the address book the user can also change an address without choosing another one, so a return asks for the
   * price.
   */
  let left: { addressId: unknown } | undefined
  const openAddressBook = useAddressChoice(({ address_id }) => mall.setCurrentAddress(address_id))
  function chooseAddress() {
    left = { addressId: mall.addressId }
    openAddressBook(address.value?.address_id)
  }
  onShow(() => {
    if (left && left.addressId === mall.addressId) void price()
    left = undefined
  })

  return {
    query,
    flash,
    flashPrice,
    pricing,
    asking,
    failure,
    bill,
    address,
    invalid,
    invalidShown,
    terms,
    cycle,
    remark,
    state,
    order,
    price,
    /** Whether the page shows the current price. After a failure it asks again, unless the buyer has left. */
    isPriced: async () => (await running) || (isInFront() && price()),
    refuse,
    leaveFlashSale,
    chooseVoucher,
    refusal,
    followRefusal,
    toGoods,
    toCart,
    chooseAddress,
  }
}
export type Checkout = ReturnType<typeof useCheckout>
