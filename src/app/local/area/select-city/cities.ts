import type { IndexSection } from '@/components/control/uniIndexedList/sections'
import { type District, listCities } from '@/platform/map'
import type { ResultPair } from '@/platform/result'
import { getStorageSync, setStorageSync } from '@/platform/storage'

const hotCities = '北京市 上海市 广州市 深圳市 成都市 杭州市 苏州市 南京市 佛山市 东莞市 长沙市 武汉市'.split(' ')
/** no city begins with a V */
const charts = [...'ABCDEFGHIJKLMNOPQRSTUWXYZ']
/** Provinces that are one city each, by the head of their code: the municipalities, Taiwan, Hong Kong and Macau. */
const cityProvinces = ['11', '12', '31', '50', '71', '81', '82']

export type CitySection = IndexSection<District>
export interface CityIndex {
  list: CitySection[]
  hot: District[]
}

const isCityProvince = ({ id }: District) => cityProvinces.some(head => id.startsWith(head))

const hotOf = (list: CitySection[], names: string[]) =>
  list.flatMap(({ data }) => data).filter(({ fullname }) => names.some(name => fullname.includes(name)))

/** All cities by letter, behind a section for what the page shows above them. */
export function indexOf(provinces: District[], cities: District[]): CitySection[] {
  const known = [...provinces.filter(isCityProvince), ...cities.filter(city => !isCityProvince(city))]
  const candidates = known.filter(({ fullname }) => fullname)
  const sections = charts.map(letter => ({
    letter,
    data: candidates.filter(({ pinyin }) => pinyin?.[0]?.[0] === letter.toLowerCase()),
  }))
  return [{ letter: '', type: 'custom', data: [] }, ...sections.filter(({ data }) => data.length)]
}

/** The index from the last time, or a new one where that was incomplete. A nationwide choice leaves out a hot city. */
export async function loadCities(isNational: boolean): Promise<ResultPair<CityIndex>> {
  const stored = getStorageSync<CitySection[]>('allcity') ?? []
  const storedHot = getStorageSync<District[]>('hostcity') ?? []
  if (!isNational && stored.length && storedHot.length === hotCities.length)
    return [undefined, { list: stored, hot: storedHot }]

  const names = isNational ? hotCities.slice(0, -1) : hotCities
  const [error, answer] = await listCities()
  // without an answer the stored cities serve on
  if (error) return stored.length ? [undefined, { list: stored, hot: hotOf(stored, names) }] : [error, undefined]
  const list = indexOf(answer[0], answer[1])
  const hot = hotOf(list, names)
  setStorageSync('allcity', list)
  setStorageSync('hostcity', hot)
  return [undefined, { list, hot }]
}

/** Cities whose name holds the text, or all under a letter. */
export function searchCities(list: CitySection[], search: string) {
  const text = search.trim()
  return list.flatMap(({ letter, data }) =>
    data.filter(({ fullname }) => fullname.includes(text) || letter === text.toUpperCase()),
  )
}
