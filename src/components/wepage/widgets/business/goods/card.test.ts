import { expect, it } from 'vitest'
import { faceOf, helpIsOn, salesText } from './card'
import { fromMall, type GoodsRecord } from './records'

const visible = { goodsNameVisible: true, goodsPriceVisible: true, goodsSaleNumVisible: true, goodsHelpVisible: true }
const now = Date.now() / 1000
const offer = { ma_status: '1', ma_start_date: now - 60, ma_end_date: now + 60, ma_product_price: '59.00' }

/** goods, layout, and what the card says of the price */
it.each<[string, Partial<GoodsRecord>, number, object]>([
  ['a flash sale before all else', { discount_price: '0.00', member_price: '8' }, 2, { price: '0.00' }],
  ['a presale', { activity_type: 1, book_price: '5.00' }, 2, { caption: '预售价', price: '5.00' }],
  ['a presale in a narrow card', { activity_type: '1', book_price: '5.00' }, 3, { caption: '', price: '5.00' }],
  ['a new user', { activity_type: 2, newcomer_info: { price: '1.90' } }, 1, { caption: '新人价', price: '1.90' }],
  ['members first', { member_price: '8', is_member_price: '1' }, 2, { memberPrice: '8', memberFirst: true }],
  ['members too', { member_price: '8', is_member_price: '0' }, 2, { memberPrice: '8', memberFirst: false }],
  ['nobody in particular', { member_price: '0.00' }, 2, { price: '9.90', memberPrice: undefined }],
  ['friends who help', { help_goods_info: offer, member_price: '8' }, 2, { price: '59.00', tags: ['助力补贴'] }],
  [
    'friends who come too late',
    { help_goods_info: { ...offer, ma_end_date: now - 1 } },
    2,
    { price: '9.90', tags: [] },
  ],
])('shows the price for %s', (_, goods, listStyle, price) => {
  const face = faceOf('mall', { goods_id: 1, price: '9.90', ...goods }, { ...visible, listStyle })
  expect({ memberPrice: undefined, ...face }).toMatchObject(price)
})

it.each([0, 1])('names the price with and without a health card that pays a part; card holder: %i', is_member_price => {
  const goods = { goods_id: 1, goods_price: '198.00', goods_marketprice: '244.00', vip_state: 2, is_member_price }
  const face = faceOf('mall', fromMall({ ...goods, member_price: '0.00' }), visible)
  expect(face).toMatchObject({ price: '244.00', memberPrice: '198.00', memberFirst: Boolean(is_member_price) })
})

it.each([
  ['a discount', { promotion_type: 'xianshi', promotion_price: '49.00' }],
  ['newcomers', { activity_type: 2, newcomer_info: { price: '49.00' } }],
])('names the price for %s, for members too', (_, offer) => {
  const goods = { goods_id: 1, goods_price: '68.00', member_price: '60.00', is_member_price: 1, ...offer }
  expect(faceOf('mall', fromMall(goods), visible)).toMatchObject({ price: '49.00' })
  expect(faceOf('mall', fromMall(goods), visible).memberPrice).toBeUndefined()
})

it('offers help only while the campaign runs and is on', () => {
  const at = (seconds: number, more = {}) =>
    helpIsOn({ ma_status: '1', ma_start_date: 100, ma_end_date: '200', ...more }, seconds * 1000)
  expect([at(99), at(100), at(199), at(200), at(150, { ma_status: '0' })]).toEqual([false, true, true, false, false])
})

it('writes sales short, cut and never rounded up', () => {
  const counts = [0, 1000, 1001, 1550, 2000, 99999, 100000, 100001]
  expect(counts.map(salesText)).toEqual(['0', '1000', '1k+', '1.5k+', '2k+', '99.9k+', '100k+', '10w+'])
})
