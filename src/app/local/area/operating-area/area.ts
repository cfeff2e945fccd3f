const province = /^(?:(?:北京|天津|上海|重庆)市|[^省市区县]{2,3}省|[^省市县]{2,8}?自治区|(?:香港|澳门)特别行政区)/
const city = /^(?:[^市区县]{2,9}?(?:自治州|地区|盟)|[^市区县]{2,9}市)/
// 幸福小区 is a place, not a district
const district = /^(?:市[中南北]区|[^市区县旗]{0,11}(?:[^市区县旗小社校园景]区|[^市区县旗][市县旗]))/

/** Province, city and district at the head of an address, each possibly empty. */
export function getArea(address: string): [province: string, city: string, district: string] {
  let rest = address
  const take = (pattern: RegExp) => {
    const name = pattern.exec(rest)?.[0] ?? ''
    rest = rest.slice(name.length)
    return name
  }
  const first = take(province)
  // a municipality is its own city
  const second = take(city) || (first.endsWith('市') ? first : '')
  return [first, second, take(district)]
}
