import { MAX_PRESCRIBED, overLimitNotice } from '@/domain/localShop/cartLines'
import { showToast } from '@/platform/feedback'
import { useLocalMallStore } from '@/store/localMall'
import type { LocalCartLine } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { $sr, report } from '@/utils/report'

/* The cart of the shop that is open. Ids come as numbers or texts, depending on the service. */

const isSame = (a: Id | undefined, b: Id | undefined) => String(a) === String(b)

export const lineOf = ({ id }: Pick<LocalCartLine, 'id'>) =>
  useLocalMallStore().shopsDetails.shoppingCart.find(line => isSame(line.id, id))

/** Saves the cart in the store, which keeps it for the shop and assigns the discounts again. */
const saveCart = (lines: LocalCartLine[]) => useLocalMallStore().SET_SHOPPING_CART(lines)

/** How many pieces of each SKU the shop has, by SKU id; nothing when the service does not answer. */
export async function askStock(lines: LocalCartLine[]): Promise<Record<string, number> | undefined> {
  const { finance_code } = useLocalMallStore().shopsDetails
  const products_info = lines.map(({ product_type, sku_id, sku_group }) => ({
    product_type,
    sku_id,
    details: (sku_group ?? []).map(({ count, group_product_id, group_sku_id, product_type }) => ({
      count,
      group_product_id,
      group_sku_id,
      product_type,
    })),
  }))
  type Stock = { finance_code: Id; stock_info: Record<string, number> }
  const reply = await askQuietly(
    $http.local.post<Reply<Stock[] | null>>($api.getGoodsStock, { products_info, finance_code }, { hideError: true }),
  )
  // the user may have turned to another shop meanwhile
  if (!reply || !isSame(useLocalMallStore().shopsDetails.finance_code, finance_code)) return
  return reply.data?.find(entry => isSame(entry.finance_code, finance_code))?.stock_info
}

/** One piece more. Answers with what the user should know of the discount, if anything. */
export async function addToCart(item: LocalCartLine, price: Id): Promise<string | undefined> {
  if (!item.id) return
  report('到家商品-加入购物车', 'click')
  const { shoppingCart } = useLocalMallStore().shopsDetails
  const line = lineOf(item)
  if (!line) {
    const copy = JSON.parse(JSON.stringify(item)) as LocalCartLine
    saveCart([...shoppingCart, { ...copy, num: (copy.num || 0) + 1 }])
    track(item, price, 'append_to_cart')
    return overLimitNotice(item, 1)
  }

  if (line.stock === undefined || (line.num <= 1 && line.stock === 1)) return addAfterCheck(line)

  const isDrug = Boolean(line.is_prescribed_drug)
  if (isDrug) line.stock = Math.min(line.stock ?? MAX_PRESCRIBED, MAX_PRESCRIBED)
  if (line.num >= (line.stock ?? 0)) return void showToast(isDrug ? '处方商品限购10件' : '库存不足')
  track(item, price, 'append_to_cart')
  return addPiece(line)
}

async function addAfterCheck({ id, sku_id }: LocalCartLine) {
  const asked = lineOf({ id })!
  const stocks = await askStock([asked])
  const line = lineOf({ id })
  if (!line) return
  if (!stocks) return void showToast('没有查到库存，请稍后再试')
  line.stock = Math.min(stocks[sku_id] ?? line.stock ?? 1, line.is_prescribed_drug ? MAX_PRESCRIBED : Infinity)
  if (line.num >= line.stock) return void showToast('库存不足')
  return addPiece(line)
}

function addPiece(line: LocalCartLine) {
  line.num++
  saveCart([...useLocalMallStore().shopsDetails.shoppingCart])
  return overLimitNotice(line, line.num)
}

/** One piece less; the last one takes its line along. */
export function takeFromCart(item: LocalCartLine, price: Id) {
  const line = lineOf(item)
  if (!line) return
  line.num--
  saveCart(useLocalMallStore().shopsDetails.shoppingCart.filter(({ num }) => num > 0))
  track(item, price, 'remove_from_cart')
}

/** Marks what happens to goods of the open shop. */
export function trackSku(event: string, item: LocalCartLine, price: Id, more: object) {
  const { finance_code, shop_name } = useLocalMallStore().shopsDetails
  const id = String(item.sku_id)
  $sr.track(event, {
    sku: { sku_id: id, sku_name: item.name },
    spu: { spu_id: id, spu_name: item.name },
    sku_category: [
      {
        sku_cat_id: String(item.category_id),
        sku_cat_name: item.channel_last_category_name || '默认分类',
        sku_parent_cat_id: 'null',
      },
    ],
    shipping_shop: { shipping_shop_id: String(finance_code), shipping_shop_name: shop_name },
    ...more,
    sale: { original_price: Number(item.price), current_price: Number(price) },
  })
}
const track = (item: LocalCartLine, price: Id, action_type: string) =>
  trackSku('add_to_cart', item, price, { action_type, sku_num: 1 })
