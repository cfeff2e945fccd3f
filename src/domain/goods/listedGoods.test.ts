/*
 * Checks how items of different feeds turn into prices, offers, sales counts and page addresses.
 * The cases pass partial items and compare finished texts or objects, so an amount read in the
 * wrong unit shows up a hundred times off.
 */
import { describe, expect, it } from 'vitest'
import { type GoodsItem, goodsRoute, soldText } from './listedGoods'
import { goodsMemberPrice, goodsPrice, offerOf } from './listedPrices'

describe('goods of the feeds', () => {
  // A whole number counts as fen and one with decimals as yuan, so 4990 and 49.9 both give 49.90.
  // Promotion type 0 switches the promotion price off.
  it.each<[item: GoodsItem, price: string]>([
    [{ market_price: 8990 }, '89.90'],
    [{ goods_price: '89.9' }, '89.90'],
    [{ market_price: 5900, goods_promotion_type: 2, goods_promotion_price: 4990 }, '49.90'],
    [{ market_price: 59, goods_promotion_type: 2, goods_promotion_price: 49.9 }, '49.90'],
    [{ market_price: 5900, goods_promotion_type: 0, goods_promotion_price: 4990 }, '59.00'],
    [{ market_price: 0 }, '0.00'],
    [{ name: '没有价格' }, '–'],
  ])('%j costs %s', (item, price) => {
    expect(goodsPrice(item)).toBe(price)
  })

  it('prices insurance goods and members by their own fields', () => {
    // If the insurance flag were ignored, `goodsPrice` would take `market_price` and give 0.01.
    const item = { goods_marketprice: 120, goods_price: 99, member_price: 8450, market_price: 1 }
    expect([goodsPrice(item, true), goodsMemberPrice(item, { isInsurance: true })]).toEqual(['120.00', '99.00'])
    expect(goodsMemberPrice(item)).toBe('84.50')
    expect(goodsMemberPrice({ member_price: '84.5' }, { isYuan: true })).toBe('84.50')
  })

  // A promotion for members is no offer to everybody, so it gives undefined; an empty list as
  // `pre_info` reads like an empty record.
  it.each<[string, GoodsItem, ReturnType<typeof offerOf>]>([
    [
      'a presale',
      { activity_type: '1', pre_info: { book_price: '25.00' } },
      { price: '25.00', mark: '预售', priceName: '预售价' },
    ],
    [
      'a new user’s price',
      { activity_type: 2, newcomer_info: { price: '9.90' } },
      { price: '9.90', priceName: '新人价' },
    ],
    ['a discount', { promotion_type: 'xianshi', promotion_price: '19.00' }, { price: '19.00' }],
    ['a price for members', { promotion_type: 'member', promotion_price: '19.00', pre_info: [] }, undefined],
  ])('reads %s from the lists of the mall', (_, item, offer) => expect(offerOf(item)).toEqual(offer))

  // 12345 is 1.2345 times ten thousand and is rounded to one decimal.
  it('tells how many people bought', () => {
    expect([undefined, 9999, 10000, 25000, '12345'].map(count => soldText(count))).toEqual([
      '0人购买',
      '9999人购买',
      '1万人购买',
      '2.5万人购买',
      '1.2万人购买',
    ])
  })

  // The shop passed in reaches the address of type 1 alone; type 4 takes `finance_code` from the
  // item, which has none here.
  it.each<[item: GoodsItem, url: string]>([
    [{ data_type: 1, product_id: 5 }, '/app/local/shops/index?finance_code=CX1&product_id=5&category_id='],
    [{ data_type: '2', sku_id: 6 }, '/app/mall/page/goodsDetail?goods_id=6'],
    [{ data_type: 3, pet_tips_id: 7 }, '/app/pet/pet-tips-detail?id=7'],
    [{ data_type: 4, product_id: 5, sku_id: 6 }, '/app/local/shops/goods-details?id=5&skuId=6&finance_code='],
    [{ goods_id: 8 }, '/app/mall/page/goodsDetail?goods_id=8'],
  ])('%j opens %s', (item, url) => {
    expect(goodsRoute(item, 'CX1').url).toBe(url)
  })
})
