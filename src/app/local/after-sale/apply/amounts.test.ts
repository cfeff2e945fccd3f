/*
 * Checks `refundOf` in fen against an order of 25.07 yuan that includes a delivery fee of 5.
 */
import { expect, it } from 'vitest'
import { refundOf, type RefundableOrder } from './amounts'

/**
 * The 1990 fen count for a virtual order only; the other rows must ignore them.
 */
const goods = (pay_price: number, surplus_number: number, refund_number = 0) => ({
  product_name: '',
  number: surplus_number + refund_number,
  price: pay_price,
  pay_price,
  surplus_number,
  refund_number,
  surplus_refund_amount: 1990,
  sku_id: 1,
  order_product_id: 1,
})
const order = (state: number, ...product: ReturnType<typeof goods>[]): RefundableOrder => ({
  order_sn: '1',
  shop_id: 'S',
  total: 25.07,
  freight: 5,
  order_status_child: state,
  product,
})

// Delivered and whole: 2507 - 500 = 2007. Not yet sent, the fee is included: 2507. After one piece
// went back earlier: 2507 - 669 - 500 = 1338.
it.each([
  ['some pieces', order(20106, goods(6.69, 2), goods(6.69, 1)), [1, 0], 669],
  ['everything that was delivered', order(20106, goods(6.69, 2), goods(6.69, 1)), [2, 1], 2007],
  ['everything before it was sent', order(20101, goods(6.69, 2), goods(6.69, 1)), [2, 1], 2507],
  ['the rest after an earlier refund', order(20106, goods(6.69, 2), goods(6.69, 0, 1)), [2, 0], 1338],
  ['a voucher', { ...order(20101, goods(6.69, 1)), is_virtual: 1 }, [1], 1990],
  ['nothing', order(20106, goods(6.69, 2)), [0], 0],
])('gives back what was paid for %s', (_, bought, counts, fen) => {
  expect(refundOf(bought, counts)).toBe(fen)
})
