import { inject, type InjectionKey, provide, reactive, toRef, toRefs } from 'vue'
import { isForNewcomers } from '@/domain/goods/activities'
import { keepGlimpse } from '@/domain/goods/glimpses'
import { picturesIn } from '@/domain/goods/goodsTexts'
import type { GoodsDetailAnswer } from '@/domain/goods/mallGoods'
import { findSku, initialChoice, type SpecChoice } from '@/domain/goods/skuKey'
import { resetPurchase } from '@/domain/order/purchase'
import { useLatest } from '@/hooks/guards'
import { whenPricesChange } from '@/hooks/whenPricesChange'
import { useDraft } from '@/hooks/useDraft'
import { showToast, useModal } from '@/platform/feedback'
import { pageScrollTo } from '@/platform/pageControls'
import { onHide, onShow, usePage } from '@/platform/pageEvents'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import type { Id } from '@/utils/wire'
import { replyMessage } from '@/utils/accepted'
import { toHome } from '@/utils/login'
import { back } from '@/utils/router'
import { helpRuns, periodOf } from './detail'
import { readEntry } from './entry'
import { loadDetail, loadOffers } from './load'
import { createState } from './state'
import type { SheetPurpose, SpecTap } from './types'

/** The goods of a page, and how they are about to be bought: loading, choosing a variant, opening its chooser. */
function createGoods() {
  const page = usePage()
  const showModal = useModal()
  const store = useGoodsStore()
  const mall = useMallStore()
  const entry = readEntry(page.query, store.scene)
  if (entry.dis_id) mall.SET_DIS_ID(entry.dis_id)
  if (entry.from_scene === 'live') store.SET_VIDEO_SCENE('live')

  const { state, derived } = createState(entry)
  const { goods_id, fewest } = derived
  useDraft('deliveries', { count: toRef(state.periodShop, 'cycle_num') })

  // ------------------------------------------------------------------------------------------------------------ loading

  const latest = useLatest()
  /** the values that were tapped last, whether or not there is an SKU with all of them */
  let choice: SpecChoice = {}

  function show(detail: GoodsDetailAnswer) {
    const { goods_id, goods_name } = detail.goods_info
    keepGlimpse('mall', goods_id, goods_name, picturesIn(detail.goods_image || detail.goods_image_url)[0], 750)
    const other = state.goodsDetails && state.goodsDetails.goods_info.goods_id !== goods_id
    state.goodsDetails = state.chosenDetail = detail
    if (other) pageScrollTo({ scrollTop: 0, duration: 300 }, page)
  }

  /** the last load of the page; true if it brought the goods */
  let loading = Promise.resolve(true)
  /** Loads an SKU for the whole page. A purchase that was begun before is forgotten. */
  const reload = (id: Id = goods_id.value) => (loading = load(id))

  async function load(id: Id): Promise<boolean> {
    const isLatest = latest()
    outdated = undefined
    resetPurchase()
    if (state.status === 'failed') state.status = 'loading'
    const { detail, reason } = await loadDetail(entry, id)
    if (!isLatest()) return false
    state.choosing = false
    if (!detail) {
      refuse(reason)
      return false
    }

    // offers that are known already stay until the new ones are here
    if (String(goods_id.value) !== String(id)) state.secKillInfo = state.spellInfo = undefined
    show(detail)
    state.status = 'ready'
    choice = initialChoice(detail.goods_info)
    state.buynum = fewest.value
    state.activityTrue = helpRuns(detail)
    state.awaitsFlashSale = !!entry.cid && !state.secKillInfo
    Object.assign(state.periodShop, periodOf(detail, state.periodShop.cycle_num))

    const offers = await loadOffers(entry, detail)
    if (isLatest()) Object.assign(state, offers, { awaitsFlashSale: false })
    return isLatest()
  }

  /** Waits until the page shows what holds for a user who has just signed in. Answers whether it does. */
  async function renewed(): Promise<boolean> {
    const current = outdated ? reload(outdated) : loading
    const isLoaded = await current
    return current === loading ? isLoaded : renewed()
  }

  /** What a covered page has to load once it is in front again. */
  let outdated: Id | undefined
  onShow(() => outdated && void reload(outdated))

  /** Loads the goods again after something that may have changed their price or stock. */
  function renew(id: Id = goods_id.value) {
    if (page.phase === 'covered') outdated = id
    else void (state.showWrap ? showInChooser(id) : reload(id))
  }
  // prices and requests for help are the user's own
  whenPricesChange(() => renew())

  function refuse(reason: unknown) {
    // the mall's message for the user; a failed call has none
    const message = (reason as { datas?: { error?: string } } | undefined)?.datas?.error
    state.failure = message || '商品没有加载出来，请稍后重试'
    state.status = state.goodsDetails ? 'ready' : 'failed'
    if (message) void offerToLeave(message)
    else if (state.goodsDetails) showToast(state.failure)
  }

  // ----------------------------------------------------------------------------------------------------------- choosing

  async function choose(tap: SpecTap | { goods_id: Id }) {
    if ('goods_id' in tap) {
      state.choosing = true
      return reload(tap.goods_id)
    }
    choice = { ...choice, [tap.pre]: tap.num }
    const sku = findSku(state.goodsDetails?.spec_list, choice)
    if (sku) await showInChooser(sku)
  }

  /** Shows an SKU in the chooser, with its own offers. The page behind follows when the chooser closes. */
  async function showInChooser(sku: Id) {
    const isLatest = latest()
    state.choosing = true
    const { detail, reason } = await loadDetail(entry, sku)
    const offers = detail && (await loadOffers(entry, detail))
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
    Object.assign(state.periodShop, periodOf(detail, state.periodShop.cycle_num))
    if (!state.spellInfo) resetPurchase()
    if (isForNewcomers(detail.goods_info)) state.buynum = 1
  }

  async function offerToLeave(content: string) {
    const answer = await showModal({ content, confirmText: '去首页', cancelText: '返回' })
    if (answer === 'confirm') toHome()
    else if (answer === 'cancel') back()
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

  return reactive({ entry, ...toRefs(state), ...derived, reload, renew, renewed, choose, openSheet, closeSheet })
}

export type Goods = ReturnType<typeof createGoods>
const GOODS: InjectionKey<Goods> = Symbol('goods')

/** Called by the page. Its parts get the goods by `useGoods()`. */
export function provideGoods() {
  const goods = createGoods()
  provide(GOODS, goods)
  return goods
}

/** The goods of the page that the calling component stands on. */
export const useGoods = () => inject(GOODS)!
