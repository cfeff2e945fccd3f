import { computed } from 'vue'
import { keepGlimpse } from '@/domain/goods/glimpses'
import { type GoodsItem, goodsRoute, shownFacts } from '@/domain/goods/listedGoods'
import { listedPrices, offerOf } from '@/domain/goods/listedPrices'
import { showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore, useRootStore, useVipStore } from '@/store'
import { askToSignIn } from '@/utils/login'
import { getSr, report } from '@/utils/report'
import { push } from '@/utils/router'
import { oneAtATime } from './guards'

export interface GoodsCardProps {
  item: GoodsItem
  /** "recommend" for the recommendations under a goods' details */
  from?: string
  isShowSale?: boolean
  /** the member price is in yuan */
  isYuan?: boolean
  isShowCart?: boolean
  isShowVip?: boolean
  isInsurance?: boolean
}

/** What a goods card shows of an item, and what it does when tapped. */
export function goodsInfo(props: GoodsCardProps) {
  const root = useRootStore()
  const item = computed(() => props.item)

  const facts = computed(() => shownFacts(item.value))
  const prices = computed(() => listedPrices(item.value, props))
  const offer = computed(() => offerOf(item.value))

  function recordPageLink() {
    const step = { title: '商品详情页-底部更多推荐' }
    root.SET_PAGE_LINK({ id: 25, ...step })
    root.SET_PAGE_LINK_V2({ path: 'app/mall/page/goodsDetail', query: step })
  }

  function track() {
    const { gc_id_3, gc_id_2, gc_id_1, channel_last_category_name, cate_name } = item.value
    const id = String(facts.value.id)
    getSr().track('trigger_sku_component', {
      sku: { sku_id: id, sku_name: facts.value.name },
      spu: { spu_id: id, spu_name: facts.value.name },
      sku_category: [
        {
          sku_cat_id: String(gc_id_3 || gc_id_2 || gc_id_1 || ''),
          sku_cat_name: channel_last_category_name || cate_name || '默认分类',
          sku_parent_cat_id: 'null',
        },
      ],
      sale: { original_price: Number(prices.value.price), current_price: Number(prices.value.price) },
      primary_image_url: facts.value.picture,
    })
  }

  return {
    isInsurance: computed(() => prices.value.isCovered),
    goodsName: computed(() => facts.value.name),
    mark: computed(() => item.value.mark || offer.value?.mark),
    priceName: computed(() => item.value.priceName || offer.value?.priceName),
    goodsImg: computed(() => facts.value.picture),
    goodsSelling: computed(() => facts.value.note),
    goodsPrice: computed(() => prices.value.price),
    memberPrice: computed(() => prices.value.memberPrice),
    peopleNum: computed(() => facts.value.sold),
    showQuality: computed(() => facts.value.isGenuine),
    /** the member price is the main price, and the ordinary one stands beside it */
    vipStatus: computed(() =>
      props.isInsurance
        ? useVipStore().isVip
        : Number(prices.value.memberPrice) > 0 && Number(item.value.is_member_price) > 0,
    ),

    navigatorTo() {
      const { url, click } = goodsRoute(item.value, item.value.finance_code || root.currentFinanceCode)
      const searched = currentPage()?.route.includes('app/search/index')
      if (searched) report('首页搜索结果-点击搜索结果商品', 'click')
      else if (click) report(click, 'click')
      if (props.from === 'recommend') recordPageLink()
      const { id, name, picture } = facts.value
      if (Number(item.value.data_type) === 4) keepGlimpse('shop', item.value.product_id ?? '', name, picture)
      else keepGlimpse('mall', id, name, picture)
      push(url)
      if (Number(item.value.data_type) !== 3) track()
    },

    addIntoCart: oneAtATime(async () => {
      if (!(await askToSignIn())) return
      const [failure] = await decoratePromise(useMallStore().putCart({ goods_id: facts.value.id, quantity: 1 }))
      // the store has told the user why
      if (!failure) showToast('添加成功')
    }),
  }
}
