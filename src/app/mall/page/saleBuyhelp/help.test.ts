import { expect, it } from 'vitest'
import { canHelp, endText, friendText, type HelpRequest, stockWidth } from './help'

const open: HelpRequest = { ma_status: '1', power_status: '0', ma_start_date: 0, ma_end_date: 1000 }
const goods = { goods_storage: 5, goods_state: 1 }

it.each<[what: string, help: HelpRequest, stock: number, can: boolean, text: string]>([
  ['waits for friends', open, 5, true, ''],
  ['was helped by this one', { ...open, is_help: 1 }, 5, false, '感恩助力，这件补贴低价商品快去看看吧~'],
  ['has all its friends', { ...open, power_status: 1 }, 5, false, '我已解锁购买资格，你也快来参加吧~'],
  ['is over', { ...open, ma_status: 2 }, 5, false, ''],
  ['has no goods left', open, 0, false, ''],
])('a friend whose request %s', (_, help, goods_storage, can, text) => {
  expect(canHelp(help, { ...goods, goods_storage })).toBe(can)
  expect(friendText(help)).toBe(text)
})

it.each([
  [open, 10, ''],
  [open, 0, '商品已失效'],
  [{ ...open, ma_end_date: 1 }, 0, '活动已结束'],
  [{ ...open, ma_status: 2 }, 10, '活动已结束'],
])('%j with %i s left ends with "%s"', (help, left, text) => {
  expect(endText(help, goods, left, 500_000)).toBe(text)
})

it.each([
  [0, 0, 0],
  [60, 0, 20],
  [61, 0, 25.25],
  [61, 1000, 19.25],
])('%i pieces after %i s fill %d%%', (goods_storage, now, width) => {
  expect(stockWidth({ ...goods, goods_storage }, open, now)).toBeCloseTo(width)
})
