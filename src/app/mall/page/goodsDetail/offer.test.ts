import { expect, test, vi } from 'vitest'
import type { GoodsDetailAnswer, GoodsInfo } from '@/domain/goods/mallGoods'
import type { PeriodChoice } from '@/domain/goods/offers'
import { offerOf } from './offer'
import { discountTags, discountTerms, giftsOf } from './rowTexts'
import type { Goods } from './useGoods'

const single: PeriodChoice = { periodActive: false, periodType: 1, cycle_num: 1, preCycleNum: 3 }
const info = (fields: Partial<GoodsInfo>) =>
  ({ goods_id: '1', goods_price: '99.00', goods_marketprice: '120.00', ...fields }) as GoodsInfo

const discount = { promotion_type: 'xianshi', xianshi_price: '79.00', promotion_price: '79.00' }
const forOthers = { promotion_type: 'member', xianshi_price: '89.00', member_price: '80.00' }
const group = {
  gid: 7,
  price: 6900,
  marketPrice: 9900,
  successNum: 3,
  nowTime: '2026-01-01 10:00:00',
  beginDate: '2026-01-01 12:00:00',
  endDate: '2026-01-02 12:00:00',
}
const flash = { seckill_price: 1990, begin_date: '', now_date: '', end_date: '' }
const help = { ma_product_sku: 1, ma_status: '1', ma_product_price: '59.00', need_help_num: 3 }

interface Case {
  goods?: Partial<GoodsInfo>
  help_goods_info?: object
  more?: object
}
test.each<[string | undefined, Case, object?]>([
  [undefined, {}],
  ['新人专享', { goods: { ...discount, activity_type: 2, newcomer_info: { price: '9.90' } } }, { amount: 9.9 }],
  [
    '付定金立减40.00',
    {
      goods: { activity_type: '1', pre_info: { book_price: '159.00', market_price: '199.00' } },
      more: { spellInfo: group },
    },
    { amount: 159 },
  ],
  // periods have a panel of their own
  [undefined, { goods: discount, more: { periodShop: { ...single, periodActive: true }, spellInfo: group } }],
  ['3人团', { goods: discount, more: { spellInfo: group } }, { amount: 69, countdown: { text: '距离开始仅剩' } }],
  [
    '3人团',
    { more: { spellInfo: { ...group, nowTime: group.beginDate } } },
    { other: { caption: '现价', amount: 99 }, countdown: { text: '距离结束仅剩' } },
  ],
  ['限时秒杀', { more: { secKillInfo: flash }, help_goods_info: help }, { amount: 19.9 }],
  ['3人助力', { help_goods_info: help, more: { activityTrue: true } }, { amount: 59, other: { amount: 99 } }],
  ['限时折扣', { goods: discount, help_goods_info: help }, { amount: 79 }],
  ['限时折扣', { goods: discount, help_goods_info: { ...help, ma_status: '2' }, more: { activityTrue: true } }],
  // only users who are not members get the discount; members have their own price
  ['限时折扣', { goods: forOthers }, { amount: 89 }],
  [undefined, { goods: { ...forOthers, is_member_price: 1 } }],
])('%s counts of %j', (badge, { goods = {}, help_goods_info, more }, shown = {}) => {
  const goodsDetails = { goods_info: info(goods), help_goods_info } as GoodsDetailAnswer
  const offer = offerOf({ goodsDetails, activityTrue: false, periodShop: single, ...more } as Goods)
  expect(offer?.badge).toBe(badge)
  if (offer) expect(offer).toMatchObject(shown)
})

test('friends are asked for help until the request ends', () => {
  vi.useFakeTimers({ now: 1000_000 })
  const offer = (power_end_time: number) =>
    offerOf({
      goodsDetails: { goods_info: info({}), help_goods_info: { ...help, power_id: 5, power_end_time } },
      activityTrue: true,
      periodShop: single,
    } as Goods)
  expect(offer(1001)?.countdown).toBeDefined()
  expect(offer(999)?.invitation).toBeDefined()
  vi.useRealTimers()
})

const gift = { gift_goodsid: 2, gift_goodsname: '猫条', gift_amount: 1, goods_storage: 3 }
test('gifts and discounts are told of where they count', () => {
  const gifts = giftsOf({
    gift_array: [gift],
    insurance_infos: { gift_list: [gift], manjiansong_info: { coupon_number: 2 } },
  } as GoodsDetailAnswer)
  expect(gifts).toEqual({ list: [gift, gift], from: 2 })
  const none = { list: [] }
  const several = { ...single, periodActive: true, periodType: 2 } as const
  const member = info({ ...forOthers, is_member_price: 1, is_vip_discount: 1 })
  expect(discountTags(info(discount), gifts, single)).toEqual(['限时折扣', '有赠品'])
  expect(discountTags(info({}), gifts, several)).toEqual([])
  expect(discountTags(info({}), gifts, { ...several, periodType: 1 })).toEqual(['有赠品'])
  expect(discountTags(member, none, single)).toEqual(['限时优惠'])
  expect(discountTerms({ ...member, promotion_price: '80.00', max_limit: 2 })).toEqual({
    tag: '限时优惠',
    text: '活动期间前 2 件享受优惠价 80.00 元，超出后恢复会员折扣价',
  })
})
