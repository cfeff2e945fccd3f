import type { Id } from '@/store/types'
import type { LocalRefundGoods } from '@/components/afterSale/localRefunds'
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
  /** yuan, with the way */
  total: Id
  freight: Id
  is_virtual?: Id
  order_status_child?: Id
  product?: RefundableGoods[] | null
}

/** The order has not left the shop: the way is paid back as well. */
const NOT_SENT = [20101, 20102]
const DELIVERED = 20106

/** Only what was delivered can go back. */
export const mayReturn = ({ order_status_child, is_virtual }: RefundableOrder) =>
  Number(order_status_child) === DELIVERED && !Number(is_virtual)

interface Choice {
  /** pieces of each goods, in their order */
  counts: number[]
}

export function isWhole({ product }: RefundableOrder, { counts }: Choice) {
  const goods = product ?? []
  return (
    goods.some(({ surplus_number }) => surplus_number > 0) &&
    goods.every(({ surplus_number }, at) => counts[at] === surplus_number)
  )
}

/** Fen that the chosen pieces bring back. Whoever gives back all that is left gets all that is left of their money. */
export function refundOf(order: RefundableOrder, choice: Choice) {
  const goods = order.product ?? []
  const worth = (counts: number[]) =>
    goods.reduce((sum, { pay_price }, at) => sum + yuan2fen(pay_price) * (counts[at] ?? 0), 0)
  if (!isWhole(order, choice)) return worth(choice.counts)
  const before = worth(goods.map(({ refund_number }) => refund_number || 0))
  const paid = Number(order.is_virtual) ? (goods[0]?.surplus_refund_amount ?? 0) : yuan2fen(order.total) - before
  return Math.max(0, paid - (NOT_SENT.includes(Number(order.order_status_child)) ? 0 : yuan2fen(order.freight)))
}

/** The chosen goods as the service takes them. */
export const chosenGoods = ({ product }: RefundableOrder, { counts }: Choice) =>
  (product ?? []).flatMap((goods, at) => {
    const quantity = counts[at] ?? 0
    return quantity > 0
      ? {
          goods_name: goods.product_name,
          quantity,
          refund_amount: fenText(yuan2fen(goods.pay_price) * quantity),
          refund_price: Number(goods.price),
          refund_reality_price: Number(goods.pay_price),
          sku_id: String(goods.sku_id),
          spec: goods.specs,
          sub_biz_order_id: '',
          order_product_id: goods.order_product_id,
          parent_sku_id: goods.parent_sku_id,
        }
      : []
  })
