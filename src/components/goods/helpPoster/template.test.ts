import { expect, it } from 'vitest'
import type { GoodsDetailAnswer } from '@/domain/goods/mallGoods'
import { helpPosterOf } from './template'

const letters = '一二三四五六七八九十甲乙丙丁戊己庚辛壬癸子丑寅'

it.each([
  [8, '一二三四五六七八', ''],
  [22, '一二三四五六七八九十甲乙', '丙丁戊己庚辛壬癸子丑'],
  [23, '一二三四五六七八九十甲乙', '丙丁戊己庚辛壬癸子丑...'],
])('writes a name of %i characters in two lines', (length, first, second) => {
  const goods_info = { goods_name: letters.slice(0, length), goods_price: '49.00', member_price: '0.00' }
  const { children = [] } = helpPosterOf({ goods_info } as GoodsDetailAnswer, '/code.png')
  expect(children.slice(-2).map(({ text }) => text)).toEqual([first, second])
  expect(children.some(({ text }) => String(text).startsWith('VIP'))).toBe(false)
})
