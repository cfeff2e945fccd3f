import { expect, it } from 'vitest'
import { type Growth, placeOf, progressOf, readGrowth, shortValue } from './growth'

const level = (level_id: number, from: number) => ({ level_id, from, name: '', background: '', equities: [] })
const at = (own: number, value: number): Growth => ({
  level: own,
  value,
  until: '',
  levels: [level(0, 0), level(1, 100), level(2, 300)],
})

it.each<[own: number, value: number, place: number, hint: string, fill?: number]>([
  [1, 150, 1, '还需150健康值可升级到V2', 2 / 8],
  [1, 150, 2, '还需150健康值可升级到V2'],
  [1, 150, 0, '已超越该等级'],
  [1, 100, 1, '还需200健康值可升级到V2', 0],
  [1, 101, 1, '还需199健康值可升级到V2', 1 / 8],
  [1, 299, 1, '还需1健康值可升级到V2', 7 / 8],
  [1, 300, 1, '还需0健康值可升级到V2', 1],
  [2, 900, 2, '已达到最高等级'],
])('V%i with %i sees on card %i: %s', (own, value, place, hint, fill) =>
  expect(progressOf(at(own, value), place)).toEqual(fill === undefined ? { hint } : { hint, fill }),
)

it('opens on the highest card for a level that the list does not know', () => expect(placeOf(at(9, 5000))).toBe(2))

it.each([
  [9999, '9999'],
  [12345, '1w+'],
  ['12345.6', '1w+'],
  [1234567, '123w+'],
  [12345678, '富豪'],
  [123.5, '123.5'],
  ['', '0'],
])('writes %s as %s', (value, text) => expect(shortValue(value)).toBe(text))

it('shows the picture of the level for what it grants, and what is to come last', () => {
  const icon = JSON.stringify([
    { level_id: -1, icon: 'grey' },
    { level_id: 1, icon: 'bright' },
  ])
  const growth = readGrowth({
    level_id: 1,
    data: [
      {
        level_id: 1,
        equity_list: [
          { id: 1, equity_name: '活动（即将上线）', icon },
          { id: 2, equity_name: '客服', icon: 'no json' },
          { id: 3, equity_name: '包邮', is_select: 1, icon },
        ],
      },
    ],
  })
  expect(growth?.levels[0]!.equities.map(({ name, icon }) => [name, icon])).toEqual([
    ['包邮', 'bright'],
    ['客服', ''],
    ['活动', 'grey'],
  ])
})
