/*
 * Takes the address form through its steps: a stored entry or an empty form becomes an
 * `AddressForm`, `withPlace` puts a map place into it, and `validateAddress` and `fieldsOf` check
 * it and turn it into request fields. Places come in both shapes that `withPlace` accepts, with
 * the area names beside the title or inside `ad_info`.
 */
import { expect, test } from 'vitest'
import type { SuggestedPlace } from '@/platform/map'
import { withoutEmojis, emptyForm, fieldsOf, formOf, validateAddress, regionOf, withPlace } from './form'

const location = { lat: 39.98, lng: 116.47 }
const chaoyang = { adcode: '110105', province: '北京市', city: '北京市', district: '朝阳区' }
const nanshan = { adcode: '440305', province: '广东省', city: '深圳市', district: '南山区' }
/**
 * Without any area name, `withPlace` has to read the region from the address text through
 * `getArea`.
 */
const nowhere = { adcode: '', province: '', city: '', district: '' }
const place = (area: typeof nowhere, address: string, title = '某处') =>
  ({ id: 'p1', title, address, location, _distance: 1, ...area }) satisfies SuggestedPlace

// Beijing is province and city at once, so the joined names 北京市北京市朝阳区 are not found in the
// address; the shortened region is cut off instead. In the last row 幸福小区 must stay in the rest,
// not become a district.
test.each([
  [place(nanshan, '广东省深圳市南山区科技路1号'), '广东省深圳市南山区', '科技路1号'],
  [place(chaoyang, '北京市朝阳区花坞街8号'), '北京市朝阳区', '花坞街8号'],
  [place(nanshan, '科技路1号'), '广东省深圳市南山区', '科技路1号'],
  [place(nanshan, '广东省深圳市南山区'), '广东省深圳市南山区', ''],
  [place(nowhere, '浙江省杭州市西湖区文澜路188号'), '浙江省杭州市西湖区', '文澜路188号'],
  [place(nowhere, '上海市浦东新区世纪大道1号'), '上海市浦东新区', '世纪大道1号'],
  [place(nowhere, '山东省济南市市中区经七路3号'), '山东省济南市市中区', '经七路3号'],
  [place(nowhere, '海南省定安县见龙大道5号'), '海南省定安县', '见龙大道5号'],
  [place(nowhere, '广东省东莞市幸福小区2栋'), '广东省东莞市', '幸福小区2栋'],
])('%o lies in %s', (picked, region, rest) => {
  const form = withPlace(emptyForm(), picked)
  expect([regionOf(form), form.address_desc]).toEqual([region, rest])
})

test('an old entry takes the place, the code and the position of the map, and drops the ids of its old city', () => {
  const old = formOf({
    address_id: '7',
    area_info: '浙江省 杭州市 西湖区',
    map_address: '文澜路',
    area_txlat: '0.000000',
    area_txlng: '0.000000',
    isdeal: '0',
    is_default: '1',
    true_name: '林妈妈',
    mob_phone: '13800000009',
    house_info: '3幢',
    city_id: '175',
    area_id: '330106',
  })
  // `isdeal` is checked before phone, name and door, so an old entry needs a new place even when
  // those are filled in.
  expect(validateAddress(old)).toBe('请重新选择详细地址')
  // Zero coordinates count as no position, so `formOf` leaves them out.
  expect(old.latitude).toBeUndefined()

  const { id, title, address, _distance } = place(chaoyang, '')
  const nearby = { id, title, address, location, _distance, ad_info: chaoyang }
  // City and district both changed, which empties 175 and 330106; the person and the door number
  // stay.
  expect(fieldsOf(withPlace(old, nearby), '7')).toEqual({
    address_id: '7',
    true_name: '林妈妈',
    mob_phone: '13800000009',
    tel_phone: '',
    house_info: '3幢',
    area_info: '北京市 北京市 朝阳区',
    address: '某处',
    address_desc: '',
    adcode: '110105',
    tx_lat: 39.98,
    tx_lng: 116.47,
    city_id: '',
    area_id: '',
    chain_id: '',
    is_default: '1',
  })
})

test('the first thing wrong is what the user hears', () => {
  // The address is empty, but the title 某处 fills `address`, so the check for a chosen place
  // passes.
  const form = withPlace(emptyForm(), place(chaoyang, ''))
  const whole = { phone: '13800000001', name: '林小满', houseInfo: '8号楼' }
  // The door of emoji only is empty once `withoutEmojis` has run, keycap digit included.
  const said = [
    {},
    { ...whole, phone: '23800000001' },
    { ...whole, phone: '1380000000' },
    { ...whole, name: ' ' },
    { ...whole, houseInfo: '🏠1️⃣' },
    whole,
  ].map(fields => validateAddress(withoutEmojis({ ...form, ...fields })))
  expect([validateAddress(emptyForm()), ...said]).toEqual([
    '请选择地址',
    '请输入手机号',
    '请输入正确的手机号',
    '请输入正确的手机号',
    '请输入收货人信息',
    '请输入正确的门牌号',
    undefined,
  ])
})
