import { showModal } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { useLocalMallStore } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { push } from '@/utils/router'

/* Orders that a shop nearby delivers, as its service sends them. Amounts are yuan. */

export interface LocalOrderLine {
  productId: Id
  productCount: Id
  productName?: string
  /** the first of its pictures, or all with commas between them */
  productPic?: string
  /** values with commas between them */
  productSpecifica?: string
  productPrice?: Id
  /** above 0: a promotion applied, and `productActualPrice` was paid */
  promotionId?: Id
  productActualPrice?: Id
  is_prescribed_drug?: unknown
  /** the combination that this line was split from */
  parentProductId?: Id
  /** what a combination consists of */
  childProductList?: LocalOrderLine[]
  verifyCodeList?: { verifyCode: string; verifyStatus: Id; verifyCodeExpiryDate: string }[]

  /* the names that a line of the cart has for the same */
  name?: string
  pic?: string
  price?: Id
  num?: Id
}

export interface LocalOrderItem {
  orderId: Id
  orderNo: string
  /** the shop's finance code */
  shopId: string
  shopName?: string
  state: Id
  totalMoney: Id
  productList: LocalOrderLine[]
  /** vouchers, which are redeemed in the shop */
  is_virtual?: unknown
  /** the after-sale request of the order: 11 and 12 end with `returnState` 3 */
  returnWay?: Id
  returnState?: Id
  returnNo?: string
}

interface StateTexts {
  stateText: string
  /** over the rider on the map */
  riderStateText?: string
}

const stateTexts: Record<string, string | undefined> = {
  0: '全部订单',
  10: '待付款',
  11: '订单已取消',
  20: '已付款',
  21: '订单已取消',
  22: '待商家接单',
  23: '商家已接单',
  24: '骑手已接单',
  25: '骑手配送中',
  26: '商家配送中',
  27: '商家已接单',
  28: '备货已完成，待买家自提',
  29: '商家已接单，备货中',
  30: '订单已完成',
  31: '拆单中',
  32: '拆单失败',
  33: '待核销',
  34: '待骑手接单',
  50: '待发货 ',
  51: '已发货 ',
}
const riderTexts: Record<string, string | undefined> = { 24: '已接单', 25: '正在配送中' }

/** The state of a local order in words; a state without words is not shown. */
export function jugmentType(code: Id): StateTexts {
  return { stateText: stateTexts[code] ?? '', riderStateText: riderTexts[code] }
}

/** To be paid, or to be fetched at the shop. */
const DUE = [10, 28, 33]
/** Cancelled, completed or failed. */
const OVER = [11, 21, 30, 32]
/** How the label of a state looks. */
export function localOrderTone(state: Id) {
  if (DUE.includes(Number(state))) return 'due'
  return OVER.includes(Number(state)) ? undefined : 'going'
}

/** The shop sells to community groups only. */
const GROUPS_ONLY = 2

async function refuse() {
  await showModal({
    content: '加购失败，商品已不能购买',
    showCancel: false,
    confirmText: '知道了',
    confirmColor: '#FFB414',
  })
  return false
}

/**
 * Opens the shop with the goods of an order in its cart. Answers whether it did; otherwise the user has read why not,
 * or has left the page meanwhile.
 */
export async function buyLocalAgain({
  shopId: finance_code,
  productList,
  is_virtual,
}: Pick<LocalOrderItem, 'shopId' | 'productList' | 'is_virtual'>) {
  if (is_virtual) return refuse()
  const page = currentPage()
  const ask = <T>(path: string, query: object) =>
    askRepeatable(
      $http.local.get<Reply<T[] | null>>(path, { channel_id: 1, finance_code, ...query }, { hideError: true }),
    )

  const shop = await ask<{ activity_state?: Id }>($api.getShopsDetails, {})
  if (!shop) return false
  if (Number(shop.data?.[0]?.activity_state) === GROUPS_ONLY) return refuse()

  // an order has two lines for the same goods when a discount covered only some of the pieces
  const counts = new Map<string, number>()
  for (const { productId, productCount } of productList)
    counts.set(String(productId), (counts.get(String(productId)) ?? 0) + Number(productCount))
  const goods = await ask<LocalCartLine>($api.getGoodsDetails, { product_id: [...counts.keys()].join() })
  if (!goods || currentPage() !== page) return false
  if (!goods.data?.length) return refuse()

  const cart = goods.data.map(line => ({ ...line, num: counts.get(String(line.id)) ?? 1 }))
  useLocalMallStore().SET_BUY_AGAIN_PRODUCT_INFO({ shopId: finance_code, cart })
  push({ path: '/app/local/shops/index', query: { finance_code } })
  return true
}
