import { expect, test, vi } from 'vitest'
import { $http } from '@/utils/appRequest'
import { type AreaEntry, loadAreas, loadAreaTables } from './areas'
import { useRegionColumns } from './regionColumns'

const area = (area_id: string, area_name: string): AreaEntry => ({ area_id, area_name })

/** An area service whose answers arrive when the test says so. */
function slowService(areas: Record<string, AreaEntry[]>) {
  const waiting = new Map<string, () => void>()
  const load = (parent: unknown = 'top') =>
    new Promise<AreaEntry[]>(resolve => waiting.set(String(parent), () => resolve(areas[String(parent)] ?? [])))
  const answer = async (...parents: string[]) => {
    for (const parent of parents) {
      waiting.get(parent)?.()
      await new Promise(resolve => setTimeout(resolve))
    }
  }
  return { load, answer }
}

test('a late answer for a province that is no longer chosen stays out of the columns', async () => {
  const { load, answer } = slowService({
    top: [area('1', '北京'), area('19', '广东省'), area('11', '浙江省')],
    1: [area('36', '北京市')],
    36: [area('c', '朝阳区')],
    19: [area('289', '广州市'), area('291', '深圳市')],
    11: [area('175', '杭州市')],
    175: [area('x', '西湖区')],
    291: [area('n', '南山区')],
  })
  const region = useRegionColumns(load)
  void region.start()
  expect(region.names()).toBeUndefined()
  await answer('top', '1', '36')
  expect(region.names()).toEqual(['北京', '北京市', '朝阳区'])

  void region.choose(0, '19')
  expect(region.names()).toBeUndefined()
  void region.choose(0, '11')
  await answer('11', '19', '175')
  expect(region.names()).toEqual(['浙江省', '杭州市', '西湖区'])

  void region.choose(0, '19')
  await answer('19')
  void region.choose(1, '291')
  await answer('289', '291')
  expect(region.names()).toEqual(['广东省', '深圳市', '南山区'])

  // opened again it stands at what was chosen, and at the first city where that one is not known
  void region.start(['广东省', '深圳市', '南山区'])
  await answer('top', '19', '291')
  expect(region.names()).toEqual(['广东省', '深圳市', '南山区'])
  void region.start(['浙江省', '无名市'])
  await answer('top', '11', '175')
  expect(region.names()).toEqual(['浙江省', '杭州市', '西湖区'])
})

test('without the area service every city of the built-in tables can be chosen down to a district', async () => {
  vi.spyOn($http.mall, 'get').mockRejectedValue({})
  const provinces = await loadAreas()
  expect(provinces).toHaveLength(36)
  expect(await loadAreas('1')).toEqual([{ area_id: '36', area_name: '北京市' }])
  expect(await loadAreas('45068')).toEqual([])

  const { city, country } = await loadAreaTables()
  const cities = Object.values(city).flatMap(list => list ?? [])
  expect(cities).toHaveLength(408)
  expect(new Set(cities.map(({ id }) => id)).size).toBe(408)
  expect(cities.filter(({ id }) => !country[id]?.length)).toEqual([])
})
