import { computed, reactive, shallowReactive } from 'vue'
import type { GoodsDetailAnswer, GoodsInfo } from '@/domain/goods/mallGoods'
import type { FlashSaleEntry, GroupBuyOffer, PeriodChoice } from '@/domain/goods/offers'
import { fewestPieces, mostPieces, type Purchase } from '@/domain/goods/purchaseLimits'
import { useGoodsStore } from '@/store/goods'
import type { Id } from '@/utils/wire'
import { hasBegun, isSold } from './detail'
import type { GoodsEntry, SheetPurpose } from './types'

/** What a goods page knows of its goods, and what follows from it. */
export function createState(entry: GoodsEntry) {
  const store = useGoodsStore()
  const state = shallowReactive({
    /** `failed`: there is nothing to show, and `failure` says why */
    status: 'loading' as 'loading' | 'ready' | 'failed',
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
    /** the price of the flash sale is still loading */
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
  })

  const purchase = computed<Purchase>(() => {
    const { secKillInfo: flash, spellInfo } = state
    return {
      flash: flash && hasBegun(flash.now_date, flash.begin_date) ? flash : undefined,
      group: store.isSpellBtn ? spellInfo : undefined,
    }
  })
  const derived = {
    /** of the goods on the page; its parts can rely on it, since they are created once the goods have loaded */
    info: computed(() => state.goodsDetails?.goods_info as GoodsInfo),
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
  return { state, derived }
}
