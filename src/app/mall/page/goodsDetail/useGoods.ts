import { computed, inject, type InjectionKey, provide, reactive, shallowReactive, toRefs, watch } from 'vue'
import { showModal, showToast } from '@/platform/feedback'
import { pageScrollTo } from '@/platform/pageControls'
import { onHide, onShow, usePage } from '@/platform/pageEvents'
import type { AreaEntry } from '@/components/place/address/areas'
import { fewestPieces, mostPieces, type Purchase } from '@/components/goods/goodsChose/limits'
import { useLatest } from '@/hooks/guards'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { Id } from '@/store/types'
import { accepted, replyMessage } from '@/utils/accepted'
import { toHome } from '@/utils/login'
import { findSku, initialChoice, resetPurchase, type SpecChoice } from '@/utils/purchase'
import { back } from '@/utils/router'
import { hasBegun, helpRuns, isSold, periodOf, withDelivery } from './detail'
import { readEntry } from './entry'
import { askDelivery, askDetail, askFlashSale, askGroupBuy } from './services'
import type { FlashSaleEntry, GoodsDetailAnswer, GroupBuyOffer, PeriodChoice, SheetPurpose, SpecTap } from './types'

/** What a goods page knows of its goods, and how they are about to be bought. */
function createGoods() {
  const page = usePage()
  const store = useGoodsStore()
  const mall = useMallStore()
  const entry = readEntry(page.query, store.scene)
  if (entry.dis_id) mall.SET_DIS_ID(entry.dis_id)
  if (entry.from_scene === 'live') store.SET_VIDEO_SCENE('live')

  const state = shallowReactive({
    /** `failed`: there is nothing to show, and `failure` says why */
    status: 'loading' as 'loading' | 'shown' | 'failed',
    failure: '',

    /** what the page shows */
    goodsDetails: undefined as GoodsDetailAnswer | undefined,
    /** the SKU that would be bought now: while the chooser is open, the one that is chosen there */
    chosenDetail: undefined as GoodsDetailAnswer | undefined,
    /** another SKU was tapped and is on its way: nothing may be bought until it is here */
    choosing: false,
    buynum: 1,

    /** the SKU in the flash sale that the page was opened for, until that is over */
    secKillInfo: undefined as FlashSaleEntry | undefined,
    /** the flash sale has yet to tell its price */
    awaitsFlashSale: false,
    /** what the SKU costs a group, if groups can buy it */
    spellInfo: undefined as GroupBuyOffer | undefined,
    /** a help-to-buy activity runs */
    activityTrue: false,
    periodShop: reactive<PeriodChoice>({
      periodActive: false,
      periodType: 1,
      cycle_num: 1,
      preCycleNum: 3,
    }),

    /** the chooser is open, and what for */
    showWrap: false,
    showSureBtn: '' as SheetPurpose,
    /** where the goods shall go: province, city and district */
    area: [] as AreaEntry[],
  })

  const purchase = computed<Purchase>(() => {
    const { secKillInfo: flash, spellInfo } = state
    return {
      flash: flash && hasBegun(flash.now_date, flash.begin_date) ? flash : undefined,
      group: store.isSpellBtn ? spellInfo : undefined,
    }
  })
  const derived = {
    goods_id: computed<Id>(() => state.chosenDetail?.goods_info.goods_id ?? entry.goods_id),
    /** in stock, on the shelf and delivered to the area */
    buyable: computed(() => {
      const { flash } = purchase.value
      return !!state.chosenDetail && (flash ? flash.stock_surplus > 0 : isSold(state.chosenDetail))
    }),
    purchase,
    /** bounds of the quantity */
    fewest: computed(() => fewestPieces(purchase.value)),
    most: computed(() => mostPieces(state.chosenDetail?.goods_info, purchase.value)),
  }
  const { goods_id, fewest } = derived

  // ------------------------------------------------------------------------------------------------------------ loading

  const latest = useLatest()
  /** the values that were tapped last, whether or not there is an SKU with all of them */
  let choice: SpecChoice = {}

  async function askFor(id: Id) {
    const [error, reply] = await askDetail({
      goods_id: id,
      area_id: state.area[1]?.area_id ?? '',
      dis_id: mall.dis_id,
      activity_type: entry.cid ? 3 : entry.activity_type,
      ...(entry.live_coupon_id && { voucher_live: Number(entry.live_coupon_id) }),
    })
    const detail = accepted(reply) && reply.datas?.goods_info ? reply.datas : undefined
    return { detail: detail && withDelivery(detail, detail.goods_hair_info), reason: error ?? reply }
  }

  /** Each SKU has its own prices in a flash sale and for groups; neither is there for goods in another activity. */
  async function askOffers({ goods_info: { goods_id, goods_commonid, activity_type } }: GoodsDetailAnswer) {
    const [secKillInfo, spellInfo] = await Promise.all([
      entry.cid ? askFlashSale(goods_id, entry.cid, goods_commonid) : undefined,
      Number(activity_type) || entry.type ? undefined : askGroupBuy(goods_id, goods_commonid),
    ])
    return { secKillInfo, spellInfo }
  }

  function show(detail: GoodsDetailAnswer) {
    const other = state.goodsDetails && state.goodsDetails.goods_info.goods_id !== detail.goods_info.goods_id
    state.goodsDetails = state.chosenDetail = detail
    if (other) pageScrollTo({ scrollTop: 0, duration: 300 }, page)
  }

  /** Loads an SKU for the whole page. A purchase that was begun before is forgotten. */
  async function reload(id: Id = goods_id.value) {
    const isLatest = latest()
    outdated = undefined
    resetPurchase()
    if (state.status === 'failed') state.status = 'loading'
    const { detail, reason } = await askFor(id)
    if (!isLatest()) return
    state.choosing = false
    if (!detail) return refuse(reason)

    // offers that are known already stay until the new ones are here
    if (String(goods_id.value) !== String(id)) state.secKillInfo = state.spellInfo = undefined
    show(detail)
    state.status = 'shown'
    choice = initialChoice(detail.goods_info)
    state.buynum = fewest.value
    state.activityTrue = helpRuns(detail)
    state.awaitsFlashSale = !!entry.cid && !state.secKillInfo
    Object.assign(state.periodShop, periodOf(detail))

    const offers = await askOffers(detail)
    if (isLatest()) Object.assign(state, offers, { awaitsFlashSale: false })
  }

  /** What a covered page has to load once it is in front again. */
  let outdated: Id | undefined
  onShow(() => outdated && void reload(outdated))

  /** Prices and stock may be others by now. */
  function renew(id: Id = goods_id.value) {
    if (page.phase === 'covered') outdated = id
    else void (state.showWrap ? take(id) : reload(id))
  }
  // prices and requests for help are the user's own
  watch(
    () => useRootStore().userinfo.userId,
    () => renew(),
  )

  function refuse(reason: unknown) {
    // the mall's own words; a failure has none
    const message = (reason as { datas?: { error?: string } } | undefined)?.datas?.error
    state.failure = message || '商品没有加载出来，请稍后重试'
    state.status = state.goodsDetails ? 'shown' : 'failed'
    if (message) void offerToLeave(message)
    else if (state.goodsDetails) showToast(state.failure)
  }

  // ----------------------------------------------------------------------------------------------------------- choosing

  async function choose(tap: SpecTap) {
    if ('goods_id' in tap) {
      state.choosing = true
      return reload(tap.goods_id)
    }
    choice = { ...choice, [tap.pre]: tap.num }
    const sku = findSku(state.goodsDetails?.spec_list, choice)
    if (sku) await take(sku)
  }

  /** Shows an SKU in the chooser, with its own offers. The page behind follows when the chooser closes. */
  async function take(sku: Id) {
    const isLatest = latest()
    state.choosing = true
    const { detail, reason } = await askFor(sku)
    const offers = detail && (await askOffers(detail))
    if (!isLatest()) return
    state.choosing = false
    if (!detail) {
      choice = initialChoice(state.chosenDetail!.goods_info)
      const message = replyMessage(reason, '规格没有加载出来，请稍后重试')
      if (message === '商品不存在') void offerToLeave('对不起，该商品不存在')
      else showToast(message)
      return
    }
    Object.assign(state, offers, { chosenDetail: detail })
    if (!state.spellInfo) resetPurchase()
    if (Number(detail.goods_info.activity_type) === 2) state.buynum = 1
  }

  function openSheet(purpose: SheetPurpose = '') {
    state.showSureBtn = purpose
    state.buynum = Math.max(state.buynum, fewest.value)
    state.showWrap = true
  }

  function closeSheet() {
    if (!state.showWrap || !state.chosenDetail) return
    state.showWrap = false
    state.buynum = 1
    resetPurchase()
    const sku = findSku(state.goodsDetails?.spec_list, choice)
    show(state.chosenDetail)
    renew(sku)
  }
  onHide(closeSheet)

  // ----------------------------------------------------------------------------------------------------------- delivery

  const latestArea = useLatest()
  async function deliverTo(area: AreaEntry[]) {
    const isLatest = latestArea()
    const id = goods_id.value
    const delivery = await askDelivery(id, area[1]?.area_id ?? '')
    if (!isLatest() || id !== goods_id.value || !state.goodsDetails) return
    if (!delivery) return showToast('配送信息没有加载出来，请稍后重试')
    state.area = area
    show(withDelivery(state.goodsDetails, delivery))
  }

  return reactive({ entry, ...toRefs(state), ...derived, reload, renew, choose, openSheet, closeSheet, deliverTo })
}

async function offerToLeave(content: string) {
  const answer = await showModal({ content, confirmText: '去首页', cancelText: '返回' })
  if (answer === 'confirm') toHome()
  else if (answer === 'cancel') back()
}

export type Goods = ReturnType<typeof createGoods>
const GOODS: InjectionKey<Goods> = Symbol('goods')

/** For the page; what stands on it asks for `useGoods()`. */
export function provideGoods() {
  const goods = createGoods()
  provide(GOODS, goods)
  return goods
}

/** The goods of the page that the calling component stands on. */
export const useGoods = () => inject(GOODS)!
