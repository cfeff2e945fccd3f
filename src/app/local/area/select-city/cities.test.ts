/*
 * Tests the city index over a mocked map service: how `loadCities` groups and stores it, when it
 * asks again, and what `searchCities` finds in it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cities, provinces } from '../../../../../sandbox/data/areas'
import { type District, listCities } from '@/platform/map'
import { loadCities, searchCities } from './cities'

vi.mock('@/platform/map', () => ({ listCities: vi.fn() }))

beforeEach(() => {
  // An index stored by one test would otherwise answer the next without a request.
  localStorage.clear()
  vi.mocked(listCities)
    .mockReset()
    .mockResolvedValue([undefined, [provinces, cities]])
})

const names = (list: District[]) => list.map(({ name }) => name)
async function open(isNational = false) {
  const [error, index] = await loadCities(isNational)
  return { error, list: index?.list ?? [], hot: index?.hot ?? [] }
}

test('every city stands once under its letter, a municipality as one city', async () => {
  const { list, hot } = await open()
  // Letters without a city get no section, and the leading custom section has an empty letter that
  // vanishes in the join.
  expect(list.map(({ letter }) => letter).join('')).toBe('ABCDEFGHJKLMNPQRSTWXYZ')
  const all = list.flatMap(({ data }) => data)
  expect(new Set(names(all)).size).toBe(all.length)
  expect(names(searchCities(list, '北京'))).toEqual(['北京'])
  // The order is that of the lettered list, not of the names in `hotCities`.
  expect(names(hot)).toEqual('北京 长沙 成都 东莞 佛山 广州 杭州 南京 上海 苏州 深圳 武汉'.split(' '))

  const underB = list.find(({ letter }) => letter === 'B')!.data
  expect(searchCities(list, ' b ')).toEqual(underB)
  // A blank search trims to an empty text, which every name contains.
  expect(searchCities(list, ' ')).toEqual(all)
  expect(searchCities(list, '巴黎')).toEqual([])
})

test('the index is asked for once; after a nationwide choice, and as long as there is none, again', async () => {
  const failure = { message: '' }
  vi.mocked(listCities).mockResolvedValueOnce([failure, undefined])
  expect((await open()).error).toBe(failure)
  await open()
  const { list, hot } = await open()
  // Two requests for three openings: the failed one stored nothing, the second filled the storage,
  // the third read from it.
  expect([hot.length, vi.mocked(listCities).mock.calls.length]).toEqual([12, 2])

  expect(names((await open(true)).hot)).not.toContain('武汉')
  // The nationwide choice stored 11 hot cities, not 12, so this opening counts as incomplete and
  // makes the fourth request.
  expect((await open()).hot).toHaveLength(12)
  expect(vi.mocked(listCities)).toHaveBeenCalledTimes(4)

  vi.mocked(listCities).mockResolvedValue([failure, undefined])
  // When the service fails, the stored list serves on and the hot cities are picked from it anew.
  expect(await open(true)).toEqual({ error: undefined, list, hot: hot.filter(({ name }) => name !== '武汉') })
})
