import { envConfig } from '../config/env'
import { parseJson } from './json'
import type { GeoPoint } from './mapView/projection'
import { decoratePromise, type ResultPair } from './result'
import { withinTime } from './timeLimit'

/*
 * The map service, asked over HTTP with GET. Every answer has the form
 * `{ status: 0, message: 'query ok', result | data }`; another status is a refusal and `message` its reason.
 * All coordinates are those of maps in China (gcj02).
 *
 * /ws/geocoder/v1/?location=39.99,116.48&get_poi=0|1    result: LocatedPlace
 * /ws/geocoder/v1/?address=北京市&region=北京市          result: GeocodedAddress
 * /ws/place/v1/search?keyword=&location=lat,lng         data: NearbyPlace[]
 * /ws/place/v1/suggestion?keyword=&region=&location=lat,lng&policy=2   data: SuggestedPlace[]
 * /ws/district/v1/list                                  result: [provinces, cities, districts], lists of District
 */

export interface MapLocation {
  lat: number
  lng: number
}

export interface AdministrativeArea {
  /** six digits */
  adcode: string
  province: string
  city: string
  district: string
  name?: string
}

/** What the service knows of a point. */
export interface LocatedPlace {
  location: MapLocation
  address: string
  address_component: { province: string; city: string; district: string; street?: string; street_number?: string }
  ad_info: AdministrativeArea
  /** known places that help to describe the point */
  address_reference?: { landmark_l2?: { title: string } }
  /** places around the point, when they were asked for */
  pois?: NearbyPlace[]
}

export interface NearbyPlace {
  id: string
  title: string
  address: string
  location: MapLocation
  ad_info: AdministrativeArea
  /** metres from the point asked about */
  _distance: number
}

export interface SuggestedPlace {
  id: string
  title: string
  address: string
  location: MapLocation
  adcode: string
  province: string
  city: string
  district: string
  /** metres from the point asked about */
  _distance: number
}

export interface GeocodedAddress {
  title?: string
  location: MapLocation
  ad_info: { adcode: string }
}

export interface District {
  /** administrative code, six digits */
  id: string
  /** short name, such as 北京; a district may have its full name only */
  name?: string
  fullname: string
  /** syllables of the name */
  pinyin?: string[]
  location: MapLocation
}

export interface MapAnswer {
  status: number
  message: string
  result?: unknown
  data?: unknown
}

/** Why the map service gave nothing. */
export interface MapFailure {
  message: string
  /** the service's own code of a refusal */
  status?: number
}

type Coordinate = number | string
/** A point as the phone reports it or as the map service writes it. */
export type PointLike = { latitude: Coordinate; longitude: Coordinate } | { lat: Coordinate; lng: Coordinate }

/** A point in numbers; nothing when a coordinate is missing. */
export function pointOf(point: PointLike): GeoPoint | undefined {
  const pair = 'lat' in point ? [point.lat, point.lng] : [point.latitude, point.longitude]
  const [latitude, longitude] = pair.map(value => (value === '' || value === null ? NaN : Number(value)))
  return Number.isFinite(latitude) && Number.isFinite(longitude)
    ? { latitude: latitude!, longitude: longitude! }
    : undefined
}

/** As the service reads it: latitude, a comma and longitude. */
function pointText(given: PointLike | undefined) {
  const point = given && pointOf(given)
  return point && `${point.latitude},${point.longitude}`
}

const failure = (message: string, status?: number): MapFailure => ({ message, status })

/** How long the service may take, in ms. It is less than other calls may take: most pages also work without an address. */
const LIMIT = 10_000

/** An answer of the service; a proxy or a missing service answers with a web page instead. */
function readAnswer(text: string) {
  try {
    return parseJson(text) as MapAnswer
  } catch {
    return undefined
  }
}

async function ask(path: string, fields: Record<string, string | number | undefined>) {
  const query = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) if (value !== undefined) query.set(name, String(value))
  if (envConfig.VUE_APP_MAP_KEY) query.set('key', envConfig.VUE_APP_MAP_KEY)
  const [unreached, reply] = await decoratePromise(
    withinTime(async signal => {
      const response = await fetch(`${envConfig.VUE_APP_MAP_HOST}/ws/${path}?${query}`, { signal })
      return { ok: response.ok, answer: readAnswer(await response.text()) }
    }, LIMIT),
  )
  if (unreached) throw failure('地图服务连接失败')
  const { ok, answer } = reply
  if (!ok || typeof answer?.status !== 'number') throw failure('地图服务暂不可用')
  if (answer.status !== 0) throw failure(answer.message, answer.status)
  return answer
}

function read<T>(field: 'result' | 'data', ...request: Parameters<typeof ask>): Promise<ResultPair<T>> {
  return decoratePromise(
    ask(...request).then(answer => {
      if (!answer[field]) throw failure('地图服务暂不可用')
      return answer[field] as T
    }),
  )
}

const invalidPoint = <T>() => decoratePromise(Promise.reject<T>(failure('无效的经纬度')))

/** The address of a point, with `places` also what lies around it. */
export function reverseGeocode(point: PointLike, { places = false } = {}) {
  const location = pointText(point)
  if (!location) return invalidPoint<LocatedPlace>()
  return read<LocatedPlace>('result', 'geocoder/v1/', { location, get_poi: places ? 1 : 0 })
}

/** The point of an address. */
export const geocode = (address: string, region = address) =>
  read<GeocodedAddress>('result', 'geocoder/v1/', { address, region })

/** Places around a point that fit a word. */
export function searchPlaces({ keyword, location }: { keyword: string; location: PointLike }) {
  const point = pointText(location)
  return point
    ? read<NearbyPlace[]>('data', 'place/v1/search', { keyword, location: point })
    : invalidPoint<NearbyPlace[]>()
}

/** Suggestions for a half-typed word, within a city. */
export const suggestPlaces = (words: { keyword: string; region: string; location?: PointLike; policy?: number }) =>
  read<SuggestedPlace[]>('data', 'place/v1/suggestion', {
    policy: 2,
    ...words,
    location: pointText(words.location),
  })

/** All provinces, all cities and all districts of the country, as three lists. */
export const listCities = () =>
  read<[provinces: District[], cities: District[], ...District[][]]>('result', 'district/v1/list', {})
