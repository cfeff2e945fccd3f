/*
 * Serves the same provinces and cities in different shapes: the mall picks them by `mallId`, the
 * lists of codes go by `id`, and the list of hospital cities carries only a name and its first
 * pinyin letter. The routes read the shared area data and change nothing.
 */
import { subject } from '../core'
import { type Area, cities, provinces } from '../data/areas'

/** The mall calls the municipalities and some regions by their short names. */
const short = /市$|^(内蒙古|台湾|香港|澳门)/
/**
 * With `isProvince`, 北京市 goes out under its short `name` while 广东省 keeps `fullname`; a city such
 * as 深圳市 keeps it too, although it also ends in 市.
 */
const mallArea = ({ mallId, name, fullname }: Area, isProvince: boolean) => ({
  area_id: mallId,
  area_name: isProvince && short.test(fullname) ? name : fullname,
})

/** Cities with hospitals of the group. */
const hospitalCities = ['北京市', '上海市', '深圳市', '广州市', '天津市', '重庆市', '成都市', '杭州市', '南京市']
  .concat(['苏州市', '武汉市', '长沙市', '西安市', '青岛市', '济南市', '沈阳市', '大连市', '厦门市', '福州市'])
  .concat(['合肥市', '郑州市', '昆明市', '贵阳市', '南宁市', '佛山市', '东莞市', '珠海市', '无锡市', '宁波市'])

const area = ({ id, fullname }: Area) => ({ code: id, areaname: fullname })

export default subject({
  'mall area/area_list': ({ text }) => {
    const id = text('area_id')
    const isProvince = !id || id === '0'
    // Provinces are tried first, then cities; an id found in neither ends in an empty list.
    const parent = provinces.find(({ mallId }) => mallId === id) ?? cities.find(({ mallId }) => mallId === id)
    const list = isProvince ? provinces : (parent?.children ?? [])
    return { area_list: list.map(item => mallArea(item, isProvince)) }
  },

  'GET /scrm-mini-api/hospital/findCityList': () =>
    cities
      .filter(({ fullname }) => hospitalCities.includes(fullname))
      .map(({ fullname, pinyin }) => ({ letter: pinyin[0]![0]!.toUpperCase(), hospitalCity: fullname })),

  '/scrm-mini-api/pet/nose/getProvinceList': () => provinces.map(area),
  '/scrm-mini-api/pet/nose/getCityList': ({ text }) =>
    provinces.find(({ id }) => id === text('code'))?.children.map(area) ?? [],
})
