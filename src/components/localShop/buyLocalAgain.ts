import { sellsToGroupsOnly } from '@/domain/localShop/groupShops'
import type { LocalOrderItem } from '@/domain/localShop/localOrders'
import { showModal } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { useLocalMallStore } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { push } from '@/utils/router'
import type { Id } from '@/utils/wire'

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
  if (sellsToGroupsOnly(shop.data?.[0] ?? {})) return refuse()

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
