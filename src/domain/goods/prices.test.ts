import { expect, test, vi } from 'vitest'
import type { GoodsInfo } from './mallGoods'
import { memberAmount } from './memberPrice'
import type { FlashSaleEntry, GroupBuyOffer, PeriodChoice } from './offers'
import { skuPrice } from './prices'
import { fewestPieces, mostPieces, orderLimit, type Purchase } from './purchaseLimits'

vi.mock('@/config/env', async load => {
  const { envConfig } = await load<typeof import('@/config/env')>()
  return { envConfig: { ...envConfig, VUE_APP_MALL_GOODSID: '108389,7' } }
})

const goods = (fields: Partial<GoodsInfo>) =>
  ({ goods_id: '1001', is_virtual: '0', goods_storage: 5, goods_price: '29.90', ...fields }) as GoodsInfo
const flash = (fields: Partial<FlashSaleEntry>): Purchase => ({
  flash: { seckill_price: 1990, stock_surplus: 2, ...fields } as FlashSaleEntry,
})
const group = (fields: Partial<GroupBuyOffer>): Purchase => ({ group: { price: 690, ...fields } as GroupBuyOffer })

test.each<[string, number, number, Partial<GoodsInfo>, Purchase?]>([
  ['no limit', 0, 5, { goods_limit: '0' }],
  ['a limit below the stock', 3, 3, { goods_limit: '3' }],
  ['a limit above the stock', 3, 2, { goods_limit: 3, goods_storage: '2' }],
  ['a service', 2, 2, { is_virtual: '1', goods_limit: 4, virtual_limit: 2 }],
  ['an offer for few pieces', 2, 2, { promotion_type: 'spike', upper_limit: 2, goods_limit: 4 }],
  ['a flash sale with little left', 5, 2, {}, flash({ seckill_order_limit: 5 })],
  ['a flash sale without a limit', 0, 2, {}, flash({ seckill_order_limit: 0 })],
  ['a group', 4, 4, { goods_limit: 1 }, group({ leftLimitNum: 4 })],
  ['a membership card', 0, 1, { goods_id: 108389 }],
  ['goods whose id is only a part of a card’s', 0, 5, { goods_id: 1083 }],
])('%s: limit %i, at most %i', (_, limit, most, fields, purchase = {}) => {
  expect(orderLimit(goods(fields), purchase)).toBe(limit)
  expect(mostPieces(goods(fields), purchase)).toBe(most)
})

test('some groups buy an exact number each', () => {
  expect(fewestPieces(group({ leftLimitNum: 2, buyLimitType: 1 }))).toBe(2)
  expect(fewestPieces(group({ leftLimitNum: 2, buyLimitType: 0 }))).toBe(1)
})

const period = (periodType: 1 | 2): PeriodChoice => ({ periodActive: true, periodType, cycle_num: 6, preCycleNum: 6 })
const member = { member_price: '25.00', promotion_type: 'member', promotion_price: '25.00' }

test.each<[string, object, Partial<GoodsInfo>, Purchase?, PeriodChoice?]>([
  ['ordinary', { amount: 29.9 }, {}],
  ['a promotion', { amount: 19 }, { promotion_type: 'xianshi', promotion_price: '19.00' }],
  ['of members, for others', { amount: 29.9 }, member],
  ['service credit', { amount: 40 }, { vip_state: 2, goods_marketprice: '40.00' }],
  ['a new user', { amount: 9.9 }, { activity_type: 2, newcomer_info: { price: '9.90' } }, flash({})],
  ['a new user without a price', { amount: '0.00' }, { activity_type: '2', newcomer_info: [] }],
  ['a single purchase', { amount: 29.9 }, { cycle_info: { six_price: '25.50' } }, {}, period(1)],
  ['each of six', { amount: 25.5, each: true }, { cycle_info: { six_price: '25.50' } }, group({}), period(2)],
  ['a group', { amount: 6.9 }, {}, { ...group({}), ...flash({}) }],
  ['a flash sale', { amount: 19.9 }, { activity_type: 3 }, flash({})],
  ['a presale', { amount: 25 }, { activity_type: 1, pre_info: { book_price: '25.00' } }],
])('price of %s', (_, price, fields, purchase = {}, chosen) => {
  expect(skuPrice(goods(fields), purchase, chosen)).toEqual(price)
})

test('members pay their own price, or what is left after their credit', () => {
  expect(memberAmount(goods(member))).toBeUndefined()
  expect(memberAmount(goods({ ...member, is_member_price: 1 }))).toBe('25.00')
  expect(memberAmount(goods({ member_price: '0.00', is_member_price: 1 }))).toBeUndefined()
  expect(memberAmount(goods({ member_price: '0.00', is_member_price: 1, vip_state: '2' }))).toBe('29.90')
})
