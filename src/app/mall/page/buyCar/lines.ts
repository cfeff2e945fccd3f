import type { MallCart, MallCartGoods } from '@/store/types'
import { fenText, yuan2fen } from '@/utils/money'
import { writeLines } from '@/domain/order/purchase'

export type CartStore = MallCart['cart_list'][number]

const PRESALE = 4
const isSet = (limit: string | undefined) => Boolean(limit) && limit !== '0'

export const inStock = (line: MallCartGoods) => Number(line.goods_storage) > 0
export const isPresale = (line: MallCartGoods) => Number(line.invalid_type) === PRESALE
/** Can be selected. */
export const isSelectable = (line: MallCartGoods) => inStock(line) && !Number(line.invalid_type)
export const isSelected = (line: MallCartGoods) => String(line.cart_state) === '1'

/** Whether every line of the store is selected, including lines that can no longer be selected. */
export const isAllSelected = ({ goods }: CartStore) => goods.every(isSelected)

/** Why a line cannot be bought. */
export function faultOf(line: MallCartGoods) {
  if (isPresale(line)) return '预售'
  if (!line.state) return '失效'
  return inStock(line) ? '' : '无货'
}

/** How many pieces can be chosen. */
export function mostPieces({ promotion_info, goods_limit, goods_storage }: MallCartGoods) {
  const limit = promotion_info?.promotion_type === '3' ? promotion_info.upper_limit : goods_limit
  return Number(isSet(limit) ? limit : goods_storage)
}

/** How long and for how many pieces the price of a line holds. */
export function promotionNote({ promotion_info: info, choose_member }: MallCartGoods) {
  if (info?.promotion_type !== '2' && info?.promotion_type !== '3') return ''
  if (info.promotion_type === '3' && isSet(info.upper_limit)) return `活动期间限购${info.upper_limit}件`
  const { max_limit, promotion_price, goods_price } = info
  return info.promotion_type === '3' || !isSet(max_limit) || choose_member
    ? `活动期间享优惠价每件${promotion_price}元，结束后恢复原价${goods_price}元`
    : `活动期间前${max_limit}件${promotion_price}元，超出恢复原价${goods_price}元`
}

/** What the checkout gets, and what it costs before vouchers and freight. */
export function orderOf(stores: CartStore[]) {
  const lines = stores.flatMap(({ goods }) => goods).filter(line => isSelected(line) && isSelectable(line))
  return {
    cartIdStr: writeLines(lines.map(({ cart_id, goods_num }) => ({ id: cart_id, count: goods_num }))),
    totalAmount: fenText(lines.reduce((sum, { goods_total }) => sum + yuan2fen(goods_total), 0)),
  }
}
