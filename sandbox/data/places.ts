/*
 * Makes up a map for the sandbox: a few fixed landmarks plus one invented place in each square of
 * a grid. placesAround turns a point into grid squares, placeIn derives the place of a square from
 * hashes of its row and column, and the result is sorted by distance. Nothing is random or
 * remembered, so the same point gives the same list each time.
 */
import { regions, type Region } from './areas'

export interface Place {
  id: string
  title: string
  street: string
  number: number
  location: Point
}
export interface Point {
  lat: number
  lng: number
}

/** Landmarks around the sandbox's hospitals and shops. */
export const landmarks: Place[] = (
  [
    ['望川国际中心', 39.9967, 116.4805, '阜安东大街', 10],
    ['花坞北里', 39.9846, 116.4702, '花坞街', 8],
    ['望川西园四区', 39.9988, 116.4739, '望川街', 19],
    ['方禾广场', 39.9896, 116.4802, '阜安东大街', 6],
    ['阜安地铁站', 39.9913, 116.4718, '阜安西大街', 1],
    ['望川医院', 39.9851, 116.4752, '花坞街', 6],
    ['大望川公园', 40.0013, 116.4972, '望川东路', 2],
    ['南浦东园一区', 40.0012, 116.4688, '南浦中街', 14],
    ['望川花园东区', 40.0035, 116.4829, '望川北路', 9],
    ['广和南大街口袋公园', 39.9925, 116.4664, '广和南大街', 21],
  ] as const
).map(([title, lat, lng, street, number]) => ({ id: `k-${title}`, title, street, number, location: { lat, lng } }))

const streets = '建设 人民 和平 幸福 光明 新华 青年 花园 湖滨 学院 兴业 银杏 梧桐 春晓 文化 康乐'.split(' ')
const kinds = '花园 家园 小区 大厦 广场 公寓 中学 幼儿园 公园 菜市场 社区医院 地铁站 雅苑 写字楼'.split(' ')

/** Edge of the squares that hold one place each, in degrees; some 300 m. */
const SQUARE = 0.003

/** The same number for the same text, spread evenly. */
export function hash(text: string) {
  // Math.imul keeps each product within 32 bits, where a plain multiplication would lose low
  // digits. The final `>>> 0` makes the result unsigned, so `%` can't give pick a negative index.
  let value = 2166136261
  for (const letter of text) value = Math.imul(value ^ letter.codePointAt(0)!, 16777619)
  value = Math.imul(value ^ (value >>> 15), 2246822507)
  return (value ^ (value >>> 13)) >>> 0
}
const pick = <T>(list: T[], seed: string) => list[hash(seed) % list.length]!

/** The place in a square of the map, always the same one for the same square. */
function placeIn(row: number, column: number): Place {
  const id = `${row}-${column}`
  const street = pick(streets, `street ${id}`)
  // Shifts by 0 to 99 hundredths of SQUARE, so the place stays inside its own square; a remainder
  // of 50 gives 0.0015 degrees.
  const shift = (name: string) => ((hash(`${name} ${id}`) % 100) / 100) * SQUARE
  return {
    id,
    title: street + pick(kinds, `kind ${id}`),
    street: `${street}路`,
    number: 1 + (hash(`number ${id}`) % 180),
    location: { lat: round(row * SQUARE + shift('lat')), lng: round(column * SQUARE + shift('lng')) },
  }
}
const round = (value: number) => Math.round(value * 1e6) / 1e6

/** Metres between two points of the same part of the country. */
export function distance(a: Point, b: Point) {
  const metres = 111_320
  // A degree of longitude shrinks with the cosine of the latitude: at 40 degrees north a square is
  // about 334 m high but only 256 m wide.
  const width = Math.cos((a.lat * Math.PI) / 180)
  return Math.round(Math.hypot((a.lat - b.lat) * metres, (a.lng - b.lng) * metres * width))
}

const nearest = <T>(list: T[], centre: Point, at: (item: T) => Point) =>
  list
    .map(item => ({ item, metres: distance(centre, at(item)) }))
    .sort((a, b) => a.metres - b.metres)
    .map(({ item }) => item)

/** Places around a point, nearest first. */
export function placesAround(centre: Point, squares = 3) {
  const row = Math.floor(centre.lat / SQUARE)
  const column = Math.floor(centre.lng / SQUARE)
  const near = landmarks.filter(({ location }) => distance(centre, location) < squares * 300)
  const others: Place[] = []
  // With the default of 3 this visits 7 × 7 = 49 squares, with the centre's own in the middle.
  for (let north = -squares; north <= squares; north++)
    for (let east = -squares; east <= squares; east++) others.push(placeIn(row + north, column + east))
  // Keeps invented places more than 300 m away from the nearby landmarks.
  const free = others.filter(place => near.every(({ location }) => distance(place.location, location) > 300))
  return nearest([...near, ...free], centre, place => place.location)
}

export const regionAt = (point: Point): Region => {
  let best = regions[0]!
  let metres = Infinity
  // The strict `<` below keeps the earlier region when two are equally far.
  for (const region of regions) {
    const own = distance(point, region.district.location)
    if (own < metres) [best, metres] = [region, own]
  }
  return best
}
