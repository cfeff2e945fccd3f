import { type AddressDetail, hasPosition, isDefault } from '@/components/place/address/addressBook'
import type { NearbyPlace, SuggestedPlace } from '@/platform/map'
import type { Id } from '@/utils/wire'
import { readableAddress, withoutEmoji } from '@/utils/text'
import { checkMobile } from '@/utils/validate'
import { getArea } from './area'

export interface AddressForm {
  province: string
  city: string
  district: string
  /** name of the place picked on the map */
  address: string
  /** the rest of its address, without province, city and district */
  address_desc: string
  adCode: string
  /** where the place is; missing while none is picked */
  latitude?: Id
  longitude?: Id
  /** the place's id at the map service */
  selectId: string
  houseInfo: string
  name: string
  phone: string
  isDefault: boolean
  /** the place was picked on the map, as local delivery needs it; older entries have none */
  isdeal: boolean
  /** the mall's own ids of city and district */
  city_id: Id
  area_id: Id
}

export const emptyForm = (): AddressForm => ({
  province: '',
  city: '',
  district: '',
  address: '',
  address_desc: '',
  adCode: '',
  selectId: '0',
  houseInfo: '',
  name: '',
  phone: '',
  isDefault: false,
  isdeal: true,
  city_id: '',
  area_id: '',
})

export function formOf(entry: AddressDetail): AddressForm {
  const [province = '', city = '', district = ''] = entry.area_info?.split(' ') ?? []
  return {
    ...emptyForm(),
    province,
    city,
    district,
    address: entry.map_address ?? '',
    address_desc: entry.address_desc ?? '',
    adCode: entry.area_adcode ?? '',
    ...(hasPosition(entry) && { latitude: entry.area_txlat, longitude: entry.area_txlng }),
    houseInfo: entry.house_info ?? '',
    name: entry.true_name ?? '',
    phone: entry.mob_phone ?? '',
    isDefault: isDefault(entry),
    isdeal: String(entry.isdeal) === '1',
    city_id: entry.city_id ?? '',
    area_id: entry.area_id ?? '',
  }
}

/**
 * An entry as it stands now, with what the user has changed in the form since it was `known`. Place and door are one
 * change: the door of one place is wrong at another.
 */
export function withChanges(entry: AddressForm, form: AddressForm, known: AddressForm): AddressForm {
  const { name, phone, isDefault, ...whereabouts } = form
  const hasMoved = Object.entries(whereabouts).some(([field, value]) => value !== known[field as keyof AddressForm])
  return {
    ...(hasMoved ? form : entry),
    name: name === known.name ? entry.name : name,
    phone: phone === known.phone ? entry.phone : phone,
    isDefault: isDefault === known.isDefault ? entry.isDefault : isDefault,
  }
}

const regionText = (parts: string[]) => readableAddress(parts.join(''))

export const regionOf = ({ province, city, district }: AddressForm) => regionText([province, city, district])

function withoutRegion(address: string, parts: string[]) {
  const region = [parts.join(''), regionText(parts)].find(text => text && address.includes(text))
  return region ? address.replace(region, '') : address
}

/** The form with a place from the map, as the service gives it around a point or for a word. */
export function withPlace(form: AddressForm, place: NearbyPlace | SuggestedPlace): AddressForm {
  const area = 'ad_info' in place ? place.ad_info : place
  let parts = [area.province, area.city, area.district].map(name => name || '')
  if (!parts.some(Boolean)) parts = getArea(place.address)
  const [province = '', city = '', district = ''] = parts
  const isSameDistrict = city === form.city && district === form.district
  return {
    ...form,
    province,
    city,
    district,
    address: place.title,
    address_desc: withoutRegion(place.address, parts),
    adCode: area.adcode,
    latitude: place.location.lat,
    longitude: place.location.lng,
    selectId: place.id,
    isdeal: true,
    // the ids belong to the old city and district
    city_id: isSameDistrict ? form.city_id : '',
    area_id: isSameDistrict ? form.area_id : '',
  }
}

/** The form as it is checked and sent: without emoji. */
export const withoutEmojis = (form: AddressForm): AddressForm => ({
  ...form,
  name: withoutEmoji(form.name),
  houseInfo: withoutEmoji(form.houseInfo),
})

/** What is wrong with the form: the first problem, or nothing. */
export function validateAddress({ address, isdeal, phone, name, houseInfo }: AddressForm): string | undefined {
  if (!address) return '请选择地址'
  if (!isdeal) return '请重新选择详细地址'
  if (!phone) return '请输入手机号'
  if (!checkMobile(phone)) return '请输入正确的手机号'
  if (!name.trim()) return '请输入收货人信息'
  if (!houseInfo.trim()) return '请输入正确的门牌号'
  return undefined
}

export const fieldsOf = (form: AddressForm, address_id: Id) => ({
  true_name: form.name,
  city_id: form.city_id,
  area_id: form.area_id,
  area_info: [form.province, form.city, form.district].join(' '),
  address: form.address,
  address_desc: form.address_desc,
  tel_phone: '',
  mob_phone: form.phone,
  is_default: form.isDefault ? '1' : '0',
  chain_id: '',
  adcode: form.adCode,
  tx_lat: form.latitude,
  tx_lng: form.longitude,
  house_info: form.houseInfo,
  ...(address_id && { address_id }),
})
