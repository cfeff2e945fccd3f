import type { LocalRefundGoods } from '@/domain/afterSale/localRefunds'
import type { Id } from '@/utils/wire'
import { fenText, yuan2fen } from '@/utils/money'

/** Goods of an order with what can still be given back of them. */
export interface RefundableGoods extends LocalRefundGoods {
  /** pieces */
  surplus_number: number
  refund_number: number
  /** fen that are left of what was paid for them */
  surplus_refund_amount?: number
  sku_id: Id
  order_product_id: Id
  parent_sku_id?: Id
}
export interface RefundableOrder {
  order_sn: string
  shop_id: Id
  shop_name?: string
  /** yuan, with the delivery fee */
  total: Id
  freight: Id
  is_virtual?: Id
  order_status_child?: Id
  product?: RefundableGoods[] | null
}

/** The order has not left the shop, so the delivery fee is paid back as well. */
const NOT_SENT = [20101, 20102]
const DELIVERED = 20106

/** Only what was delivered can go back. */
export const canReturnGoods = ({ order_status_child, is_virtual }: RefundableOrder) =>
  Number(order_status_child) === DELIVERED && !Number(is_virtual)

/** Whether the chosen pieces are everything that is left. `counts` are pieces, in the order of the goods. */
export function isWhole({ product }: RefundableOrder, counts: number[]) {
  const goods = product ?? []
  return (
    goods.some(({ surplus_number }) => surplus_number > 0) &&
    goods.every(({ surplus_number }, at) => counts[at] === surplus_number)
  )
}

/** Fen that are paid back for the chosen pieces. With everything that is left, all the remaining money is paid back. */
export function refundOf(order: RefundableOrder, counts: number[]) {
  const goods = order.product ?? []
  const priceOf = (pieces: number[]) =>
    goods.reduce((sum, { pay_price }, at) => sum + yuan2fen(pay_price) * (pieces[at] ?? 0), 0)
  if (!isWhole(order, counts)) return priceOf(counts)
  const refundedBefore = priceOf(goods.map(({ refund_number }) => refund_number || 0))
  const paid = Number(order.is_virtual)
    ? (goods[0]?.surplus_refund_amount ?? 0)
    : yuan2fen(order.total) - refundedBefore
  const keptFee = NOT_SENT.includes(Number(order.order_status_child)) ? 0 : yuan2fen(order.freight)
  return Math.max(0, paid - keptFee)
}

/** The chosen goods as the service takes them. */
export const chosenGoods = ({ product }: RefundableOrder, counts: number[]) =>
  (product ?? [])
    .map((goods, at) => ({
      goods_name: goods.product_name,
      quantity: counts[at] ?? 0,
      refund_amount: fenText(yuan2fen(goods.pay_price) * (counts[at] ?? 0)),
      refund_price: Number(goods.price),
      refund_reality_price: Number(goods.pay_price),
      sku_id: String(goods.sku_id),
      spec: goods.specs,
      sub_biz_order_id: '',
      order_product_id: goods.order_product_id,
      parent_sku_id: goods.parent_sku_id,
    }))
    .filter(({ quantity }) => quantity > 0)
