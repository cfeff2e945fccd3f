import { table } from '../core/state'
import { LIN } from './users'

export interface Address {
  address_id: string
  userId: string
  true_name: string
  mob_phone: string
  /** 北京 北京市 朝阳区 */
  area_info: string
  /** the place picked on the map, the rest of its address, and the door */
  map_address: string
  address_desc: string
  house_info: string
  area_txlat: string
  area_txlng: string
  area_adcode: string
  city_id: string
  area_id: string
  is_default: '0' | '1'
}

const home = {
  userId: LIN,
  true_name: '林小满',
  mob_phone: '13800000001',
  area_info: '北京市 北京市 朝阳区',
  area_adcode: '110105',
  city_id: '36',
  area_id: '110105',
}

export const addresses = table<Address>('addresses', () => [
  {
    ...home,
    address_id: '4001',
    map_address: '花坞北里',
    address_desc: '花坞街8号',
    house_info: '8号楼2单元601',
    area_txlat: '39.984600',
    area_txlng: '116.470200',
    is_default: '1',
  },
  {
    ...home,
    address_id: '4002',
    map_address: '望川国际中心',
    address_desc: '阜安东大街10号',
    house_info: 'A座1808',
    area_txlat: '39.996700',
    area_txlng: '116.480500',
    is_default: '0',
  },
  {
    ...home,
    address_id: '4003',
    true_name: '林妈妈',
    mob_phone: '13800000009',
    area_info: '浙江省 杭州市 西湖区',
    map_address: '文澜路',
    address_desc: '',
    house_info: '188号3幢502',
    // entered before the app had a map, so it has no position
    area_txlat: '0.000000',
    area_txlng: '0.000000',
    area_adcode: '',
    city_id: '175',
    area_id: '330106',
    is_default: '0',
  },
  {
    ...home,
    address_id: '4004',
    true_name: '林爸爸',
    mob_phone: '13800000008',
    area_info: '北京市 北京市 通州区',
    area_adcode: '110112',
    area_id: '110112',
    map_address: '河湾里小区',
    address_desc: '河湾路21号',
    house_info: '3号楼502',
    // too far away for the shops near home
    area_txlat: '39.882100',
    area_txlng: '116.692300',
    is_default: '0',
  },
])
