import { describe, expect, it } from 'vitest'
import type { GoodsDetailAnswer, GoodsInfo } from '@/domain/goods/mallGoods'
import { periodsOf } from './periods'
import { refusalOf } from './useBuying'
import { sheetButtons, barButtons } from './buyButtons'

type Shown = Parameters<typeof barButtons>[0]
type Change = Partial<Omit<Shown, 'chosenDetail'>> & { info?: object; detail?: object }

const goods = { goods_id: 1, is_virtual: '0', goods_price: '20.00', goods_storage: 5, cart: 1, activity_type: 0 }
const shown = ({ info, detail, ...state }: Change = {}): Shown => ({
  chosenDetail: { goods_info: { ...goods, ...info }, ...detail } as unknown as GoodsDetailAnswer,
  buyable: true,
  spellInfo: undefined,
  purchase: {},
  awaitsFlashSale: false,
  activityTrue: false,
  periodShop: { periodActive: false, periodType: 1, cycle_num: 1, preCycleNum: 3 },
  showSureBtn: '',
  ...state,
})

const group = {
  gid: 7,
  price: 690,
  marketPrice: 990,
  leftLimitNum: 2,
  nowTime: '2026-01-02 00:00:00',
  beginDate: '2026-01-01 00:00:00',
  endDate: '2026-02-01 00:00:00',
}
const flash = { cid: 8, stock_surplus: 2, seckill_order_limit: 2 } as Shown['purchase']['flash']
const help = (power_status: unknown) => ({
  activityTrue: true,
  detail: { help_goods_info: { ma_status: '1', ma_product_price: '9.90', power_status } },
})
const periods = { periodActive: true, periodType: 2, cycle_num: 6, preCycleNum: 6 } as const

/** "note text" of each button; brackets stand for one that cannot be tapped */
const read = (buttons: ReturnType<typeof barButtons>) =>
  buttons.map(({ note, text, action, off }) => {
    const label = [note, text].filter(Boolean).join(' ')
    return off || !action ? `(${label})` : label
  })

describe('the bar offers', () => {
  it.each<[string, Change, string[]]>([
    ['ordinary goods', {}, ['加入购物车', '立即购买']],
    ['goods that the cart does not take', { info: { cart: 0 } }, ['立即购买']],
    ['goods that are sold out', { buyable: false }, ['(已售罄)']],
    ['services that are sold out', { buyable: false, info: { is_virtual: '1', cart: 0 } }, ['(立即购买)']],
    ['a flash sale', { purchase: { flash } }, ['立即购买']],
    ['a flash sale whose price is on its way', { awaitsFlashSale: true, buyable: false }, ['(立即购买)']],
    ['several deliveries', { periodShop: periods }, ['立即购买']],
    ['a new user’s price', { info: { activity_type: 2 } }, ['立即购买']],
    [
      'a presale',
      { info: { activity_type: 1, pre_info: { deposit: '50.00', deposit_end_date: '2026-12-28 23:59:59' } } },
      ['12-28 23:59:59 结束 定金￥50.00 立即付定金'],
    ],
    ['a group buy', { spellInfo: group }, ['￥9.9 直接购买', '￥6.9 低价拼团']],
    [
      'a group buy, to a member',
      { spellInfo: group, info: { is_member_price: 1, member_price: '8.50' } },
      ['￥8.5 直接购买', '￥6.9 低价拼团'],
    ],
    ['a group buy used up', { spellInfo: { ...group, leftLimitNum: 0 } }, ['￥9.9 直接购买', '(￥6.9 低价拼团)']],
    ['a group buy to come', { spellInfo: { ...group, nowTime: '2025-12-31 23:59:59' } }, ['加入购物车', '立即购买']],
    ['help to buy', help(0), ['￥9.9 助力成功', '￥20 加入购物车']],
    [
      'help to buy, without a health card',
      { ...help(0), info: { member_price: '18.00' } },
      ['￥9.9 助力成功', '￥20 加入购物车'],
    ],
    ['help that is complete', help('1'), ['助力成功 立即下单', '￥20 加入购物车']],
    ['help that has been used', help(2), ['￥20 加入购物车']],
    ['help to buy, sold out', { ...help(0), info: { is_virtual: '1' }, buyable: false }, ['(商品已被抢光了)']],
    ['an insurance', { detail: { is_insurance: 1 } }, ['(暂不支持售卖)']],
  ])('%s', (_, change, buttons) => expect(read(barButtons(shown(change), true))).toEqual(buttons))

  it('the sign-in before the subsidy', () =>
    expect(read(barButtons(shown(help(0)), false))).toEqual(['登录享受补贴', '￥20 加入购物车']))
})

it.each<[string, Change, string[]]>([
  ['to look', {}, ['加入购物车', '立即购买']],
  ['to look at a flash sale', { purchase: { flash } }, ['立即购买']],
  ['to buy', { showSureBtn: 'buy' }, ['确定']],
  ['for a presale', { showSureBtn: 'buy', info: { activity_type: 1 } }, ['立即付定金']],
  ['on an insurance', { detail: { is_insurance: 1 } }, ['(暂不支持售卖)']],
])('the chooser opened %s', (_, change, buttons) => expect(read(sheetButtons(shown(change)))).toEqual(buttons))

const STOCK = '库存不足或产品已下架'
const LIMIT = '购买数量不能超过限购的值'
it.each<[object, number, Parameters<typeof refusalOf>[2], string | undefined]>([
  [{}, 5, {}, undefined],
  [{}, 6, {}, STOCK],
  [{ goods_state: '0' }, 1, {}, STOCK],
  [{ goods_limit: '2' }, 2, {}, undefined],
  [{ goods_limit: '2' }, 3, {}, LIMIT],
  [{ is_virtual: '1', goods_limit: '2', virtual_limit: 4 }, 4, {}, undefined],
  [{ goods_limit: '1' }, 2, { group }, undefined],
  [{}, 3, { group }, LIMIT],
  [{}, 1, { group: { ...group, leftLimitNum: 0 } }, LIMIT],
  [{}, 3, { flash }, STOCK],
  [{ goods_storage: 0 }, 2, { flash }, undefined],
  [{}, 3, { flash: { ...flash!, stock_surplus: 9 } }, LIMIT],
])('%j, %i pieces: %#', (info, count, purchase, refusal) =>
  expect(refusalOf({ ...goods, ...info } as unknown as GoodsInfo, count, purchase)).toBe(refusal),
)

it('computes what several deliveries save, or cost more', () => {
  const cycle_info = { three_price: '35.00', six_price: '', twelve_price: '29.90' }
  expect(periodsOf({ goods_price: '30.00', cycle_info } as GoodsInfo)).toEqual([
    { count: 3, price: 35, total: 105, saving: -15 },
    { count: 12, price: 29.9, total: 358.8, saving: 1.2 },
  ])
  const member = {
    goods_price: '30.00',
    is_member_price: 1,
    member_price: '28.00',
    cycle_info: { three_price: '29.00' },
  }
  expect(periodsOf(member as unknown as GoodsInfo)).toMatchObject([{ count: 3, saving: -3 }])
})
