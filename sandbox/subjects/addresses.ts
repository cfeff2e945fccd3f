/*
 * Keeps the delivery addresses of users and tells whether a shop delivers to given places. Adding
 * and editing share the same checks and then settle which address is the default; reading, editing
 * and deleting one first make sure that it belongs to the caller.
 */
import { type Call, newId, remove, subject } from '../core'
import { type Address, addresses } from '../data/addresses'
import { findShop, shopsAround } from '../data/shops'
import { isMobile } from '../data/users'

/**
 * Coordinates are texts, so a missing one is "0.000000" and has to be compared as a number.
 */
const isPlaced = ({ area_txlat, area_adcode }: Address) => Number(area_txlat) !== 0 && area_adcode !== ''

const shown = (address: Address) => ({
  ...address,
  userId: undefined,
  address: address.map_address + address.house_info,
  isdeal: isPlaced(address) ? '1' : '0',
})

/**
 * An address of somebody else gets the same refusal as one that does not exist.
 */
function own({ me, text, refuse }: Call) {
  const address = addresses.find(({ address_id, userId }) => address_id === text('address_id') && userId === me.userId)
  if (!address) throw refuse('地址不存在')
  return address
}

/**
 * Text that is no number becomes "0.000000"; "31.2" becomes "31.200000".
 */
const coordinate = (text: string) => (Number(text) || 0).toFixed(6)

/**
 * Returns the full set of fields, so an edit also overwrites those that the call left out. The id,
 * owner and default mark are not among them.
 */
function written({ text, refuse }: Call) {
  if (!text('true_name')) throw refuse('请填写收货人')
  if (!isMobile(text('mob_phone'))) throw refuse('请填写正确的手机号')
  if (!text('area_info') || !text('address')) throw refuse('请填写收货地址')
  return {
    true_name: text('true_name'),
    mob_phone: text('mob_phone'),
    area_info: text('area_info'),
    map_address: text('address'),
    address_desc: text('address_desc'),
    house_info: text('house_info'),
    area_txlat: coordinate(text('tx_lat')),
    area_txlng: coordinate(text('tx_lng')),
    area_adcode: text('adcode'),
    city_id: text('city_id'),
    area_id: text('area_id'),
  }
}

/** One address at most is the default one. */
function makeDefault(chosen: Address) {
  // Clears all of the user's addresses first, the chosen one included, so the mark must be set
  // afterwards.
  for (const address of addresses) if (address.userId === chosen.userId) address.is_default = '0'
  chosen.is_default = '1'
}

/**
 * Without the mark the address loses its default state and no other takes over, so a user may have
 * none.
 */
function settle(address: Address, { text }: Call) {
  if (text('is_default') === '1') makeDefault(address)
  else address.is_default = '0'
}

/** Whether a shop delivers to each place, which one that sends by post always does; places are longitude and latitude. */
function deliveries({ text }: Call) {
  const places = text('lon_lat').split('|')
  const isPosted = findShop(text('finance_code'))?.express
  const reaches = (place: string) => {
    // Longitude comes first: "121.5,31.2" is lng 121.5 and lat 31.2.
    const [lng = 0, lat = 0] = place.split(',').map(Number)
    return isPosted || shopsAround({ lat, lng }).some(({ shop }) => shop.code === text('finance_code'))
  }
  return Object.fromEntries(places.map(place => [place, reaches(place)]))
}

export default subject({
  'GET /product-api/shop/can-delivery': deliveries,

  'mall member_address/address_list': ({ me }) => ({
    address_list: addresses.filter(({ userId }) => userId === me.userId).map(shown),
  }),

  'mall member_address/address_info': call => ({ address_info: shown(own(call)) }),

  'mall member_address/address_add': call => {
    const address: Address = {
      ...written(call),
      address_id: String(newId()),
      userId: call.me.userId,
      is_default: '0',
    }
    addresses.push(address)
    settle(address, call)
    return { address_id: address.address_id }
  },

  'mall member_address/address_edit': call => {
    // Both checks run before anything is assigned, so a refused edit leaves the address as it was.
    const address = Object.assign(own(call), written(call))
    settle(address, call)
    return { address_id: address.address_id }
  },

  'mall member_address/address_del': call => {
    const address = own(call)
    remove(addresses, other => other === address)
    return '1'
  },
})
