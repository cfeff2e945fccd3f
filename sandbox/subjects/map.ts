/*
 * Answers geocoding, place search, suggestion and district requests from the tables of areas and
 * places. A handler turns `location` into a point, or finds an area by name, and builds its answer
 * with shared helpers for addresses, area names and distances. Geocoding and search answers carry
 * a numeric `status`, 0 when something was found; the last route returns a bare object instead.
 */
import { type Call, pageOf, subject } from '../core'
import { type Area, cities, districts, provinces, regions } from '../data/areas'
import { distance, hash, landmarks, type Place, placesAround, type Point, regionAt } from '../data/places'

const found = (part: object) => ({ status: 0, message: 'query ok', ...part })
const nothing = { status: 347, message: '查询无结果' }

/**
 * `39.9,116.4` gives lat 39.9 and lng 116.4. Empty text splits into a single part, so lng is
 * undefined, fails the finite check and no point results.
 */
function pointOf({ text }: Call): Point | undefined {
  const [lat, lng] = text('location').split(',').map(Number)
  return Number.isFinite(lat) && Number.isFinite(lng) ? { lat: lat!, lng: lng! } : undefined
}

/** 北京市朝阳区, and not 北京市北京市朝阳区. */
const addressIn = (point: Point, rest = '') => {
  const { province, city, district } = regionAt(point)
  const names = new Set([province, city, district].map(area => area.fullname))
  return [...names].join('') + rest
}

const areaAt = (point: Point) => {
  const { province, city, district } = regionAt(point)
  return { adcode: district.id, province: province.fullname, city: city.fullname, district: district.fullname }
}

const describe = (place: Place, centre: Point) => ({
  id: place.id,
  title: place.title,
  address: addressIn(place.location, `${place.street}${place.number}号`),
  location: place.location,
  _distance: distance(centre, place.location),
})

/**
 * The first place around the point lends its street and number to the address, so `placesAround`
 * must return at least one place here.
 */
function reverse(point: Point, withPlaces: boolean) {
  const places = placesAround(point)
  const { street, number, title } = places[0]!
  const area = areaAt(point)
  return {
    location: point,
    address: addressIn(point, `${street}${number}号`),
    address_component: { ...area, adcode: undefined, street, street_number: `${number}号` },
    ad_info: { ...area, name: addressIn(point) },
    address_reference: { landmark_l2: { title } },
    pois: withPlaces
      ? places.slice(0, 20).map(place => ({ ...describe(place, point), ad_info: areaAt(place.location) }))
      : undefined,
  }
}

/** The smallest area that an address names, within its region if that is known. */
function findArea(address: string, region: string) {
  // A full name may stand anywhere in the text, but a short name has to be the whole text, as it
  // could also be part of a street name.
  const names = (area: Area, text: string) => text.includes(area.fullname) || text === area.name
  const city = cities.find(area => names(area, address) || names(area, region))
  // Once the city is known only its own districts count, which keeps a district of the same name
  // in another city out.
  const district = (city?.children ?? districts).find(area => address.includes(area.fullname))
  const province = provinces.find(area => names(area, address))
  return district ?? city ?? province?.children[0]
}

/** Places whose name contains the word. If there are none, some places around are named after it. */
function search(word: string, centre: Point) {
  // Landmarks count up to a distance of 50,000, further out than the ring of places alone need
  // reach. The set then drops a landmark that comes back as the same object.
  const known = landmarks.filter(({ location }) => distance(centre, location) < 50_000)
  const places = [...new Set([...known, ...placesAround(centre, 12)])].filter(({ title, street }) =>
    (title + street).includes(word),
  )
  // Only a word of two or more Chinese characters, digits, brackets or dots gets invented places.
  // For other words an empty list stands.
  if (places.length || !/^[\u4e00-\u9fff\d（）()·-]{2,}$/.test(word)) return places.slice(0, 20)
  // The hash of id and word picks roughly one place in twelve, and the word joins the id so that
  // results for different words keep different ids.
  return placesAround(centre, 5)
    .filter(place => hash(place.id + word) % 12 === 0)
    .map(place => ({ ...place, id: `${place.id}-${word}`, title: `${word}（${place.title}）` }))
}

const district = ({ id, name, fullname, pinyin, location }: Area) =>
  pinyin.length ? { id, name, fullname, pinyin, location } : { id, fullname, location }

export default subject({
  'GET /ws/geocoder/v1/': call => {
    const { text, json } = call
    const point = pointOf(call)
    // A valid point wins over an address sent along with it.
    if (point) return json(found({ result: reverse(point, text('get_poi') === '1') }))
    const area = findArea(text('address'), text('region'))
    if (!area) return json(nothing)
    return json(found({ result: { title: area.fullname, location: area.location, ad_info: { adcode: area.id } } }))
  },

  'GET /ws/place/v1/search': call => {
    const centre = pointOf(call)
    if (!centre || !call.text('keyword')) return call.json({ status: 310, message: '请求参数信息有误' })
    const data = search(call.text('keyword'), centre).map(place => ({
      ...describe(place, centre),
      ad_info: areaAt(place.location),
    }))
    return call.json(found({ data, count: data.length }))
  },

  'GET /ws/place/v1/suggestion': call => {
    const { text, json } = call
    const own = pointOf(call)
    const city = cities.find(({ name, fullname }) => [name, fullname].includes(text('region')))
    const near = own && (!city || regionAt(own).city === city)
    // The user's own point is the centre unless it lies outside the region asked for; then the
    // search moves to that city. With neither point nor city, the first city serves.
    const centre = near ? own : (city?.location ?? own ?? cities[0]!.location)
    const { rows } = pageOf(search(text('keyword'), centre), { size: 10 })
    // Distances still start from the user's own point if there is one, even when the search was
    // centred on another city.
    return json(found({ data: rows.map(place => ({ ...describe(place, own ?? centre), ...areaAt(place.location) })) }))
  },

  'GET /ws/district/v1/list': ({ json }) =>
    json(found({ result: [provinces, cities, districts].map(areas => areas.map(district)) })),

  '/scrm-mini-api/wechat/getCityByIp': () => {
    const { city } = regions[0]!
    return { code: city.id, name: city.fullname }
  },
})
