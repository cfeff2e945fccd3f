/*
 * Turns the text of areaList into a tree of provinces, cities and districts once, when the module
 * loads. Each province block goes to readCity line by line, and readCity passes the rest of its
 * words to readDistrict. The flat lists cities, districts and regions are then drawn from that
 * tree, so they share its objects.
 */
import { areaList } from './areaList'

export interface Area {
  /** administrative code, six digits */
  id: string
  /** 河北 and 河北省 */
  name: string
  fullname: string
  pinyin: string[]
  location: { lat: number; lng: number }
  /** the mall counts its areas by itself */
  mallId: string
  children: Area[]
}

const point = (text: string) => {
  // The defaults fill in missing parts only: an empty text gives 0, 0, but a word that is no
  // number gives NaN.
  const [lat = 0, lng = 0] = text.split(',').map(Number)
  return { lat, lng }
}

function readDistrict(text: string, city: Area): Area {
  const [, code = '', fullname = '', centre] = /^(\d+)(\D+)([\d.,]+)?$/.exec(text) ?? []
  // A short code replaces the end of the city's id: 02 in city 130100 gives 130102, while a code
  // of six digits stands alone.
  const id = city.id.slice(0, 6 - code.length) + code
  const location = centre ? point(centre) : city.location
  return { id, name: fullname, fullname, pinyin: [], location, mallId: id, children: [] }
}

function readCity(line: string, mallId: number): Area {
  const [id = '', title = '', syllables = '', centre = '', ...districts] = line.trim().split(' ')
  const [name = ''] = title.split('+')
  const city: Area = {
    id,
    name,
    fullname: title.replace('+', ''),
    pinyin: syllables.split('-'),
    location: point(centre),
    mallId: String(mallId),
    children: [],
  }
  // a county that belongs to no city is its own district
  city.children = districts.length
    ? districts.map(district => readDistrict(district, city))
    : [{ ...city, mallId: id, children: [] }]
  return city
}

export const provinces: Area[] = areaList
  .trim()
  .split(/\n(?! )/)
  .map((lines, index) => {
    const [head = '', ...rest] = lines.split('\n')
    const [id = '', title = '', syllables = '', firstCity = ''] = head.split(' ')
    // Cities are numbered on from the province's firstCity, so with 5 the third line gets mallId
    // 7. Moving a line changes these numbers.
    const children = rest.map((line, order) => readCity(line, Number(firstCity) + order))
    return {
      id,
      name: title.split('+')[0]!,
      fullname: title.replace('+', ''),
      pinyin: syllables.split('-'),
      location: children[0]!.location,
      mallId: String(index + 1),
      children,
    }
  })

export const cities = provinces.flatMap(province => province.children)
/**
 * A city without districts appears here as a copy of itself, so an id can be in both cities and
 * districts.
 */
export const districts = cities.flatMap(city => city.children)

/** What lies where: every district with its city and province. */
export const regions = provinces.flatMap(province =>
  province.children.flatMap(city => city.children.map(district => ({ province, city, district }))),
)
export type Region = (typeof regions)[number]
