import { describe, expect, it } from 'vitest'
import { giftsOf } from '@/domain/goods/gifts'
import type { MallCartGoods } from '@/store/types'
import { type CartStore, faultOf, mostPieces, orderOf, promotionNote } from './lines'

const line = (more: Partial<MallCartGoods> = {}): MallCartGoods => ({
  cart_id: 11,
  goods_id: 1,
  store_id: 1,
  goods_name: '',
  goods_image_url: '',
  goods_price: '10.10',
  goods_num: 1,
  goods_total: '10.10',
  goods_storage: 8,
  state: true,
  cart_state: '1',
  ...more,
})
const stores = (...goods: MallCartGoods[]): CartStore[] => [{ store_id: 1, store_name: '', goods }]

it('orders the selected lines that can be bought', () => {
  const order = orderOf([
    ...stores(line(), line({ cart_id: 12, goods_num: 3, goods_total: '0.20' }), line({ cart_state: '0' })),
    ...stores(line({ goods_storage: 0 }), line({ invalid_type: 4 }), line({ invalid_type: 3 })),
  ])
  expect(order).toEqual({ cartIdStr: '11|1,12|3', totalAmount: '10.30' })
  expect(orderOf([])).toEqual({ cartIdStr: '', totalAmount: '0.00' })
})

const promotion = (promotion_type: string, max_limit: string, upper_limit: string) => ({
  promotion_info: { promotion_type, max_limit, upper_limit, promotion_price: '8.00', goods_price: '10.00' },
})

describe('limits and notes', () => {
  it.each([
    ['2', '0', '0', 8, '活动期间享优惠价每件8.00元，结束后恢复原价10.00元'],
    ['2', '3', '0', 8, '活动期间前3件8.00元，超出恢复原价10.00元'],
    ['3', '0', '2', 2, '活动期间限购2件'],
    ['3', '3', '0', 8, '活动期间享优惠价每件8.00元，结束后恢复原价10.00元'],
  ])('type %s, first %s pieces, limit %s', (type, max, upper, most, note) => {
    const promoted = line(promotion(type, max, upper))
    expect([mostPieces(promoted), promotionNote(promoted)]).toEqual([most, note])
  })

  it('holds to the limit of the goods, else to the stock', () => {
    expect(['1', '0', ''].map(goods_limit => mostPieces(line({ goods_limit })))).toEqual([1, 8, 8])
  })
})

it.each([
  [{}, ''],
  [{ goods_storage: 0 }, '无货'],
  [{ state: false, invalid_type: 3 }, '失效'],
  [{ state: false, invalid_type: 4 }, '预售'],
])('%o: %s', (more, fault) => expect(faultOf(line(more))).toBe(fault))

it('gives no more than there is', () => {
  const gift = (gift_amount: number, goods_storage: number) => ({
    gift_id: 1,
    gift_goodsid: 1,
    gift_goodsname: '',
    gift_amount,
    goods_storage,
  })
  expect(giftsOf([gift(2, 5), gift(1, 0), gift(1, 9)], '3').map(({ count }) => count)).toEqual([5, 3])
})
