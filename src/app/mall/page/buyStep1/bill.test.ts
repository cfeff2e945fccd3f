import { describe, expect, it } from 'vitest'
import { billOf, faceValue, remarkFor, stillUsable } from './bill'
import type { OrderGoods, OrderStore, OrderVoucher, Pricing } from './pricing'

const voucher = (store: number, id: number, price: string): OrderVoucher => ({
  voucher_id: id,
  voucher_t_id: id * 10,
  voucher_store_id: store,
  voucher_price: price,
  voucher_limit: '99.00',
  voucher_title: '',
  date_desc: '',
  is_usable: 1,
})
const goods = (more: Partial<OrderGoods> = {}) =>
  ({ goods_id: 1, goods_price: '50.00', goods_num: 2, ...more }) as OrderGoods
const store = (applied?: OrderVoucher, ...lines: OrderGoods[]): OrderStore => ({
  store_name: '',
  store_goods_total: '100.00',
  goods_list: lines.length ? lines : [goods()],
  store_voucher_info: applied ?? [],
})

/** Two stores: 100 − 8 + 8 freight, and 100 − 5.55. */
const pricing: Pricing = {
  store_cart_list: { 10: store(voucher(10, 2, '5.55')), 9: store(voucher(9, 1, '8.00')) },
  store_final_total_list: { 9: '100.00', 10: '94.45' },
  order_amount: '194.45',
  address_api: { content: { 9: '8.00' } },
}

describe('what is deducted is what the order carries', () => {
  it.each([
    ['as the mall has priced it', {}, 19445, '10|9|8.00,20|10|5.55'],
    ['another voucher in one store', { vouchers: { 9: voucher(9, 3, '5.00') } }, 19745, '30|9|5.00,20|10|5.55'],
    ['no voucher', { noVoucher: true }, 20800, ''],
    ['free of freight', { freeFreight: true }, 18645, '10|9|8.00,20|10|5.55'],
    ['free of freight, without a voucher', { freeFreight: true, noVoucher: true }, 20000, ''],
    ['a flash sale', { flash: { price: 1999, count: 3 } }, 6797, ''],
  ])('%s', (_, terms, payable, vouchers) => {
    expect(billOf(pricing, terms)).toMatchObject({ payable, vouchers })
  })

  it('keeps the stores in the order of their ids', () => {
    expect(billOf(pricing).stores.map(({ id, freight }) => [id, freight])).toEqual([
      ['9', '8.00'],
      ['10', '0.00'],
    ])
  })
})

it('keeps a chosen voucher for as long as a new price allows it', () => {
  const [chosen, other] = [voucher(9, 3, '5.00'), voucher(9, 4, '6.00')]
  const offer = (...vouchers: OrderVoucher[]) => ({
    ...pricing,
    store_cart_list: {
      9: { ...store(), store_voucher_list: Object.fromEntries(vouchers.map(v => [v.voucher_id, v])) },
    },
  })
  expect(stillUsable({ 9: chosen }, offer(chosen, other))).toEqual({ 9: chosen })
  expect(stillUsable({ 9: chosen }, offer({ ...chosen, is_usable: 0 }, other))).toEqual({})
  expect(stillUsable({ 9: chosen, 10: other }, offer(other))).toEqual({})
})

it('takes the deposit now, and a voucher off the rest', () => {
  const line = goods({ activity_type: 1, pre_info: { deposit: '30.00', rest: '149.00' } })
  const presale = { ...pricing, store_cart_list: { 1: store(voucher(1, 1, '10.00'), line) } }
  expect(billOf(presale)).toMatchObject({ payable: 3000, presale: { rest: '149.00' } })
  expect(billOf(presale, { noVoucher: true })).toMatchObject({ payable: 3000, presale: { rest: '159.00' } })
})

it('replaces the separators within a remark', () => {
  expect(remarkFor(['1'], '放门口|谢谢,别按铃')).toBe('1|放门口｜谢谢，别按铃,')
  expect(remarkFor(['2'], '')).toBe('1|,2|,')
})

it.each([
  ['12.50', '12.5'],
  ['12.00', '12'],
  ['12.05', '12.05'],
  ['100', '100'],
])('shows a voucher of %s as %s', (price, shown) => expect(faceValue(price)).toBe(shown))
