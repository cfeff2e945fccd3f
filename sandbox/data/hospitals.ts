import { classPath } from './categories'
import type { Spu } from './goods'
import { distance, type Point } from './places'

/** A hospital or shop of the group. */
export interface Hospital {
  /** as bookings and links know it */
  code: string
  /** as the mall knows it */
  chain: number
  /** as local delivery knows its shop; empty without one */
  shop: string
  name: string
  /** 1 central, 2 specialist, 3 community hospital, 11 pet shop */
  type: 1 | 2 | 3 | 11
  province: string
  city: string
  district: string
  adcode: string
  address: string
  location: Point
  /** `09:00`; empty around the clock */
  opens: string
  closes: string
  phones: string[]
  tags: string[]
  /** what it is known for, one line */
  speciality: string
  paused: boolean
}

/*
 * code, name | adcode, province, city, district, street | latitude, longitude | kind | hours | local shop | further tags |
 * what it is known for
 */
const table = `
BJ001 望川中心医院 | 110105 北京市 北京市 朝阳区 阜安东大街12号 | 39.9943,116.4812 | 1 | 24 | CW0101 | 夜诊 付费停车 住院部 CT 可约检查 猫专科 心脏专科 异宠 鸟类 啮齿类 | 影像中心与二十四小时急诊
BJ002 花坞分院 | 110105 北京市 北京市 朝阳区 花坞街甲6号 | 39.9857,116.4716 | 3 | 09:00-21:00 | CW0102 | 免费停车 猫友好 | 猫咪独立候诊区
BJ003 南浦宠物生活馆 | 110105 北京市 北京市 朝阳区 南浦中街8号 | 40.0021,116.4697 | 11 | 10:00-21:00 | CW0103 | 可停车 | 洗护造型与寄养
BJ004 望川眼科专科医院 | 110105 北京市 北京市 朝阳区 望川东路4号院 | 39.9978,116.4921 | 2 | 09:00-20:00 |  | 付费停车 眼科专科 可约检查 | 白内障与角膜手术
BJ005 来福营分院 | 110105 北京市 北京市 朝阳区 来福营西路86号 | 40.0212,116.4604 | 3 | 09:00-21:00 | CW0105 | 免费停车 | 幼宠免疫与绝育
BJ006 酒旗桥分院 | 110105 北京市 北京市 朝阳区 酒旗桥路22号 | 39.9731,116.4948 | 3 | 09:00-22:00 | CW0106 | 夜诊 付费停车 | 皮肤病门诊
BJ007 朝露宫牙科专科医院 | 110105 北京市 北京市 朝阳区 朝露宫中路16号 | 39.9716,116.4452 | 2 | 09:30-19:30 |  | 付费停车 牙科专科 | 洁牙拔牙与口炎治疗
BJ008 亚文村分院 | 110105 北京市 北京市 朝阳区 慧文北里105号 | 40.0036,116.4087 | 3 | 09:00-21:00 | CW0108 | 可停车 | 内科与老年病管理
BJ009 七里屯分院 | 110105 北京市 北京市 朝阳区 春晓北路8号 | 39.9337,116.4531 | 3 | 10:00-22:00 | CW0109 | 付费停车 猫友好 | 双语门诊
BJ010 中和村中心医院 | 110108 北京市 北京市 海淀区 中和村南大街3号 | 39.9642,116.3231 | 1 | 24 |  | 夜诊 付费停车 住院部 CT 核磁 可约检查 骨科专科 | 骨科与神经外科
BJ011 回云观分院 | 110114 北京市 北京市 昌平区 回云观西大街35号 | 40.0718,116.3372 | 3 | 09:00-21:00 |  | 免费停车 | 社区免疫与驱虫
BJ012 通州禾苑分院 | 110112 北京市 北京市 通州区 梧桐西街58号 | 39.9028,116.6391 | 3 | 09:00-21:00 |  | 免费停车 | 体检与常见病
BJ013 方田庄分院 | 110106 北京市 北京市 丰台区 芳草路18号 | 39.8652,116.4337 | 3 | 09:00-20:30 |  | 可停车 | 中兽医针灸门诊
BJ014 亦山庄异宠专科医院 | 110115 北京市 北京市 大兴区 银杏南路11号 | 39.7948,116.5063 | 2 | 10:00-19:00 |  | 免费停车 异宠 两栖类 小型哺乳动物 爬行类 啮齿类 鸟类 | 兔、仓鼠、鹦鹉与龟
SH001 联澜中心医院 | 310115 上海市 上海市 浦东新区 丁兰路1199号 | 31.2253,121.5541 | 1 | 24 | CW0201 | 夜诊 付费停车 住院部 CT 可约检查 肿瘤专科 | 肿瘤与影像诊断
SH002 许家湾分院 | 310104 上海市 上海市 徐汇区 长虹桥路333号 | 31.1891,121.4438 | 3 | 09:00-21:00 |  | 付费停车 猫友好 | 猫内科门诊
SH003 大澄分院 | 310106 上海市 上海市 静安区 共禾新路1878号 | 31.2741,121.4523 | 3 | 09:00-21:00 |  | 可停车 | 皮肤病与过敏检测
SH004 七溪骨科专科医院 | 310112 上海市 上海市 闵行区 七禾路3189号 | 31.1567,121.3502 | 2 | 09:00-19:00 |  | 免费停车 骨科专科 可约检查 | 髌骨脱位与骨折固定
SH005 天岚宠物生活馆 | 310105 上海市 上海市 长宁区 天岚路789号 | 31.2128,121.4027 | 11 | 10:00-21:00 |  | 付费停车 | 洗护造型与日托
GZ001 珠湾新城中心医院 | 440106 广东省 广州市 天河区 禾穗路263号 | 23.1198,113.3274 | 1 | 24 | CW0301 | 夜诊 付费停车 住院部 CT 可约检查 | 急诊与重症监护
GZ002 东岚口分院 | 440104 广东省 广州市 越秀区 书院前路33号 | 23.1237,113.2958 | 3 | 09:00-21:00 |  | 付费停车 | 幼宠与免疫
GZ003 番禺分院 | 440113 广东省 广州市 番禺区 晨光北路199号 | 22.9432,113.3619 | 3 | 09:00-21:00 |  | 免费停车 | 体检与寄生虫病
SZ001 科技园中心医院 | 440305 广东省 深圳市 南山区 科林路15号 | 22.5403,113.9457 | 1 | 24 |  | 夜诊 付费停车 住院部 CT 可约检查 | 微创外科
SZ002 景禾分院 | 440304 广东省 深圳市 福田区 景禾路72号 | 22.5528,114.0419 | 3 | 09:00-21:00 |  | 可停车 | 内科与牙科
CD001 春明路中心医院 | 510104 四川省 成都市 锦江区 东明大街99号 | 30.6561,104.0812 | 1 | 24 | CW0401 | 夜诊 付费停车 住院部 可约检查 | 急诊与心脏超声
CD002 梧桐林分院 | 510107 四川省 成都市 武侯区 梧桐林北路12号 | 30.6179,104.0683 | 3 | 09:00-21:00 |  | 免费停车 猫友好 | 猫咪友好认证
CD003 锦安三街分院 | 510107 四川省 成都市 武侯区 锦安三街218号 | 30.5483,104.0614 | 3 | 10:00-22:00 |  | 付费停车 | 夜间门诊
HZ001 文澜路分院 | 330106 浙江省 杭州市 西湖区 文澜路398号 | 30.2771,120.1327 | 3 | 09:00-21:00 |  | 可停车 | 皮肤病与体检
TJ001 滨和道分院 | 120101 天津市 天津市 和平区 滨和道219号 | 39.1194,117.1987 | 3 | 09:00-21:00 |  | 付费停车 | 绝育与常见病
WH001 光岚谷分院 | 420111 湖北省 武汉市 洪山区 珞禾路726号 | 30.5053,114.3982 | 3 | 09:00-21:00 |  | 免费停车 | 免疫与幼宠护理
`

/** Tags that every place of a kind has in addition to those in the table. */
const common: Record<Hospital['type'], string[]> = {
  1: ['24小时营业', '洗澡', '美容', '绝育', '体检', '疫苗', '驱虫', '可约挂号', '可约洗美', '鼻纹防丢'],
  2: ['体检', '可约挂号'],
  3: ['洗澡', '美容', '绝育', '体检', '疫苗', '驱虫', '可约挂号', '可约洗美'],
  11: ['洗澡', '美容', '造型', '寄养', '可约洗美'],
}

const areaCodes: Record<string, string> = {
  上海市: '021',
  天津市: '022',
  武汉市: '027',
  广州市: '020',
  深圳市: '0755',
  成都市: '028',
  杭州市: '0571',
}

export const hospitals: Hospital[] = table
  .trim()
  .split('\n')
  .map((line, index) => {
    const [title = '', place = '', point = '', kind = '', hours = '', shop = '', tags = '', speciality = ''] = line
      .split(' |')
      .map(part => part.trim())
    const [code = '', name = ''] = title.split(' ')
    const [adcode = '', province = '', city = '', district = '', address = ''] = place.split(' ')
    const [lat = 0, lng = 0] = point.split(',').map(Number)
    const [opens = '', closes = ''] = hours === '24' ? [] : hours.split('-')
    const type = Number(kind) as Hospital['type']
    return {
      code,
      chain: 3101 + index,
      shop,
      name: `Tavro${name}`,
      type,
      province,
      city,
      district,
      adcode,
      address,
      location: { lat, lng },
      opens,
      closes,
      // real numbers do not begin with 0 after their area code, so these never reach anyone
      phones: (type === 1 ? ['0000', '0001'] : ['0000']).map(
        begin => `${areaCodes[city] ?? '010'}-${begin}${5100 + index}`,
      ),
      tags: [...common[type], ...tags.split(' ')],
      speciality,
      paused: code === 'BJ013',
    }
  })

export const findHospital = (code: unknown) => hospitals.find(hospital => hospital.code === code)

/** Groups of tags, each with the code that the app sorts tags by. */
export const tagGroups = [
  { code: '06', name: '洗美服务', tags: ['洗澡', '美容', '造型', '寄养'] },
  { code: '07', name: '医疗服务', tags: ['绝育', '体检', '疫苗', '驱虫', '夜诊', '住院部'] },
  { code: '08', name: '通用服务', tags: ['24小时营业', '猫友好'] },
  { code: '09', name: '停车信息', tags: ['付费停车', '免费停车', '可停车'] },
  { code: '10', name: '异宠', tags: ['异宠', '两栖类', '小型哺乳动物', '爬行类', '啮齿类', '鸟类'] },
  { code: '11', name: '专科医院', tags: ['猫专科', '心脏专科', '眼科专科', '牙科专科', '骨科专科', '肿瘤专科'] },
  { code: '55', name: '预约标签', tags: ['可约挂号', '可约洗美'] },
  { code: '57', name: '服务类标签', tags: ['鼻纹防丢'] },
  { code: '56', name: '检查室', tags: ['CT', '核磁', '可约检查'] },
].map(({ code, name, tags }) => ({
  code,
  name,
  tags: tags.map((tag, index) => ({ id: Number(code) * 100 + index + 1, code: `${code}0${index + 1}`, name: tag })),
}))

/** The tags of a hospital as records of their groups. */
export const tagsOf = ({ tags }: Hospital) =>
  tagGroups.flatMap(group =>
    group.tags
      .filter(({ name }) => tags.includes(name))
      .map(tag => ({ id: tag.id, tagCode: tag.code, parentCode: group.code, tagName: tag.name })),
  )

/** The position that searches start from when the app sends none. */
export const BEIJING: Point = { lat: 39.908763, lng: 116.397456 }

export const kilometres = (from: Point, to: Point) => Math.round(distance(from, to) / 10) / 100

/** Nearest first, each with how far it is. */
export const nearestFirst = (list: Hospital[], from: Point) =>
  list
    .map(hospital => ({ hospital, distance: kilometres(from, hospital.location) }))
    .sort((a, b) => a.distance - b.distance)

/** Words that a hospital must have among its tags to do what a class of services sells. */
const needs: Record<number, string> = { 3051: '绝育', 3052: '疫苗', 3053: '驱虫', 3054: '体检' }

/** Whether a service can be used there. */
export function sells({ type, tags }: Hospital, { service, classId }: Spu) {
  const [top, group] = classPath(classId)
  if (!service || top === 3008) return false
  if (top === 3006) return tags.includes('洗澡')
  return type !== 11 && (!needs[group] || tags.includes(needs[group]))
}

/** Codes of one city share their first four digits; those of a municipality, such as `110105`, only two. */
export function inCity({ adcode }: Hospital, code: string) {
  const length = /^(11|12|31|50)/.test(code) ? 2 : 4
  return !code || adcode.slice(0, length) === code.slice(0, length)
}
