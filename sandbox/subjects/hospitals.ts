/*
 * Answers searches for hospitals, their detail pages and tags, and lists the services they sell
 * through the mall. The hospital lists share one path: search filters and sorts by distance,
 * pageOf cuts out a page, and the rows are shaped for the caller, in two of them by hospitalInfo.
 * The mall handlers find a hospital by its chain number and use sells to keep only goods it
 * offers. The handlers only read the shared data, so they depend on no order of calls.
 */
import { type Call, pageOf, subject, time } from '../core'
import { childrenOf, classOf } from '../data/categories'
import { findSpu } from '../data/goods'
import {
  BEIJING,
  findHospital,
  type Hospital,
  hospitals,
  inCity,
  nearestFirst,
  sells,
  tagGroups,
  tagsOf,
} from '../data/hospitals'
import { LIN, type User } from '../data/users'
import { doctors, portraitOf, practiceSince, titleOf } from '../data/doctors'
import { findGoods, inOrder, type Order } from '../shop/lists'
import { ordinaryPrice } from '../shop/prices'
import { mallGoods } from '../shop/records'

/** Pictures of hospitals and their people are names in the object storage. */
const stored = (picture: string) => picture.replace(/^\//, '')
/**
 * The scene goes in front of the name, and 'Tavro' is cut from it: Tavro望川中心医院 with 'lobby-' gives
 * sandbox-picture/hospital/lobby-望川中心医院.png. An empty scene gives the main picture.
 */
const picture = ({ name }: Hospital, scene = '') =>
  stored(`/sandbox-picture/hospital/${scene}${name.replace('Tavro', '')}.png`)
const address = ({ district, address: street }: Hospital) => district + street

/** Whether a user has been to a hospital. */
const visited = (hospital: Hospital, userId = '') => userId === LIN && hospital.code === 'BJ002'

/**
 * A caller that sends no position is placed at the coordinates of BEIJING, so sorting by distance
 * still works.
 */
const place = ({ number }: Call) => ({
  lat: number('userLatitude', BEIJING.lat),
  lng: number('userLongitude', BEIJING.lng),
})
/**
 * Anything but an array counts as no tags, which switches the tag filter in search off.
 */
const tagNames = ({ body }: Call) => (Array.isArray(body.tags) ? body.tags.map(String) : [])

/** Those of a city and kind that have one of the tags, nearest first. A name may be part of the address as well. */
function search(call: Call, { city = '', type = 0, name = '' }) {
  // An empty city, type 0, an empty name and an empty tag list each switch off their own
  // condition. The conditions that remain must all hold, while one shared tag is enough among
  // several.
  const tags = tagNames(call)
  const found = hospitals.filter(
    hospital =>
      (!city || hospital.city === city) &&
      (!type || hospital.type === type) &&
      (!name || (hospital.name + address(hospital)).includes(name)) &&
      (!tags.length || tags.some(tag => hospital.tags.includes(tag))),
  )
  return nearestFirst(found, place(call))
}

/**
 * Gives at most two goods of a top class that the hospital sells. Each is represented by its first
 * sku, so goods in the list need at least one. Amounts are kept in hundredths: 12900 is shown as
 * 129.
 */
const services = (hospital: Hospital, top: number, user?: User) =>
  inOrder(findGoods({ classes: [top] }).filter(spu => sells(hospital, spu)))
    .slice(0, 2)
    .map(({ skus: [sku], name }) => ({
      goods_id: sku!.id,
      goods_name: name,
      goods_price: ordinaryPrice(sku!, user) / 100,
    }))

/** Records of bookings and hospital pages. */
export function hospitalInfo(hospital: Hospital, distance = 0) {
  // Turns '09:00' into '09:00:00' but leaves an empty time empty, which would otherwise become
  // ':00'.
  const withSeconds = (clock: string) => clock && `${clock}:00`
  // The distance stays 0 when the caller passes none, as the detail handler does; there it does
  // not mean that the user is at the door.
  return {
    hospitalCode: hospital.code,
    hospitalName: hospital.name,
    hospitalAvatar: picture(hospital),
    hospitalImg: [picture(hospital), picture(hospital, 'lobby-')].join(),
    hospitalPhotos: ['', 'lobby-', 'ward-'].map(scene => ({ photo: picture(hospital, scene) })),
    hospitalType: hospital.type,
    hospitalStatus: hospital.paused ? '2' : '1',
    hospitalOpeningHours: withSeconds(hospital.opens),
    hospitalCloseingHours: withSeconds(hospital.closes),
    hospitalAddress: address(hospital),
    hospitalLatitude: hospital.location.lat,
    hospitalLongitude: hospital.location.lng,
    hospitalPhone: hospital.phones.join('/'),
    hospitalSpeciality: hospital.speciality,
    hospitalPresent: `${hospital.name}位于${hospital.city}${hospital.district}，以${hospital.speciality}见长。院内分区候诊，检查结果当面讲解，收费项目提前告知。`,
    tagName: hospital.tags.join(),
    tagObjects: tagsOf(hospital),
    distance,
    hospitalInternetId: hospital.chain,
    eppCode: hospital.shop,
    companySource: hospital.type === 11 ? 2 : 1,
    switchStatus: hospital.type === 1,
  }
}

/**
 * The defaults look the name and parent up by id, and an unknown id gets an empty name and parent
 * 0. Arguments that are passed win even when they are 0, which lets callers build headings that
 * differ from the stored class.
 */
const asClass = (id: number, gc_name = classOf(id)?.name ?? '', gc_parent_id = classOf(id)?.parent ?? 0) => ({
  gc_id: id,
  gc_name,
  gc_parent_id,
})
const pets = { cat: '猫咪', dog: '狗狗', both: '猫狗通用' }

/** `isArrived` of a hospital: 1 the user has been there, 2 the nearest one */
function arrivalOf(hospital: Hospital, isNearest: boolean, userId?: string) {
  // A past visit outranks nearness: a hospital that is both visited and nearest gives 1.
  if (visited(hospital, userId)) return 1
  return isNearest ? 2 : 0
}

/** Sort codes of the services of a hospital. */
const orders: Order[] = ['mixed', 'dear', 'cheap', 'sales']

export default subject({
  'POST /personalized-api/hospital/list': call => {
    const { number, text, user, answer } = call
    const query = { city: text('hospitalCity'), type: number('hospitalType'), name: text('hospitalName') }
    const { rows, total } = pageOf(search(call, query), {
      index: number('current', 1),
      size: number('pageSize', 10),
    })
    // The nearest hospital is taken from the whole list, not from the search result. If the
    // filters leave it out, no row is marked as nearest. The comparison below works by identity,
    // so nearestFirst must hand back the same hospital objects.
    const [nearest] = nearestFirst(hospitals, place(call))
    const details = rows.map(({ hospital, distance }) => ({
      hospital_code: hospital.code,
      hospital_name: hospital.name,
      hospital_type: hospital.type,
      hospital_address: address(hospital),
      hospital_avatar: picture(hospital),
      distance,
      isArrived: arrivalOf(hospital, hospital === nearest?.hospital, user?.userId),
      tags: hospital.tags.map(tag_name => ({ tag_name })),
      goods: services(hospital, 3005, user),
      goods1: services(hospital, 3006, user),
      doctors: doctors
        .filter(doctor => doctor.hospital === hospital && !doctor.groomer)
        .slice(0, 2)
        .map(doctor => ({
          doctor_code: doctor.code,
          hospital_code: hospital.code,
          doctor_name: doctor.name,
          doctor_level: titleOf(doctor),
          doctor_img: stored(portraitOf(doctor)),
          start_time: practiceSince(doctor),
          doctor_speciality: doctor.good,
        })),
    }))
    return answer(null, { details, totalCount: total })
  },

  'POST /scrm-mini-api/hospital/miniHospitalList': call => {
    const { number, text } = call
    const query = { city: text('hospitalCity'), type: number('hospitalType'), name: text('hospitalName') }
    const { rows, total } = pageOf(search(call, query), {
      index: number('current', 1),
      size: number('pageSize', 10),
    })
    return { result: rows.map(({ hospital, distance }) => hospitalInfo(hospital, distance)), total }
  },
  'POST /scrm-mini-api/hospital/praiseHospitalList': call => {
    const { number, text } = call
    // The tagName condition comes on top of the tags that search reads from the body. With both
    // given, a hospital needs one of the tags and also this tagName; an empty tagName lets all
    // found hospitals through.
    const found = search(call, { city: text('city'), type: number('type') }).filter(
      ({ hospital }) => !text('tagName') || hospital.tags.includes(text('tagName')),
    )
    // Only the rows are returned here, without a total, unlike in the two lists above.
    const { rows } = pageOf(found, { index: number('current', 1), size: number('pageSize', 15) })
    return rows.map(({ hospital, distance }) => hospitalInfo(hospital, distance))
  },
  'POST /scrm-mini-api/hospital/miniHospitalInfo': ({ text, refuse }) => {
    const hospital = findHospital(text('hospitalCode'))
    return hospital ? hospitalInfo(hospital) : refuse('医院不存在')
  },

  'POST /scrm-mini-api/tag/getTagListByType': ({ body }) => {
    // The criteria may be absent, and the codes may come as numbers or as text, which is why they
    // go through Number before they are compared.
    const { tagObjectType, parentCode } = (body.criteria ?? {}) as { tagObjectType?: number; parentCode?: unknown }
    // The ids are positions counted from 1, so 外科 in the list of fields has id 2. Reordering the
    // words changes the ids.
    const plain = (names: string) => names.split(' ').map((tagName, index) => ({ id: index + 1, tagName }))
    // tags of doctors: their ways of working, or their fields
    if (Number(tagObjectType) === 2)
      return Number(parentCode) === 24
        ? plain('耐心细致 微创手术 猫友好 双语服务 夜间出诊')
        : plain('内科 外科 皮肤科 眼科 牙科 骨科 心脏科 异宠科')
    const shown = (group: (typeof tagGroups)[number]) => group.tags.map(({ id, name }) => ({ id, tagName: name }))
    // Without a parentCode the answer has two levels, groups with their tags. With one it is the
    // flat list of that group's tags, or an empty list for an unknown group.
    if (!parentCode)
      return tagGroups.map(group => ({ id: Number(group.code), tagName: group.name, tagList: shown(group) }))
    // Comparing as numbers makes a code such as '06' equal to 6.
    const group = tagGroups.find(({ code }) => Number(code) === Number(parentCode))
    return group ? shown(group) : []
  },
  'GET /user-api/hospital/tag/get': () => ['06', '07', '08', '56'],

  'GET /mall/group-chat/list': ({ text, answer }) => {
    const hospital = findHospital(text('hospital_code'))
    const chats = hospital ? [`${hospital.name}福利群`, `${hospital.district}养宠交流群`] : []
    return answer(null, {
      wechat: hospital ? '/sandbox-picture/code/group.png' : '',
      group_list: chats.map(chat_name => ({ chat_name })),
    })
  },
  // One fewer every two minutes.
  'GET /mall/hospital/queuing': ({ text, user, answer }) => {
    // Minutes 0 and 1 give 5, minutes 2 and 3 give 4, and so on down to 0 in minutes 10 and 11.
    // Minute 12 starts again at 5.
    const count = 5 - (Math.floor(time().minute() / 2) % 6)
    // This is either false or the count. A count of 0 is falsy as well, so an empty queue yields
    // an empty list and not an entry with 0.
    const waiting = user?.userId === LIN && text('hospital_code') === 'BJ001' && count
    return answer(null, { list: waiting ? [{ cure_room_text: '内科2诊室', count }] : [] })
  },

  /* ---- services that a hospital sells through the mall, which knows it by its chain number ---- */

  'mall chain_vr_goods/nearby_chain_list': ({ text, number, answer }) => {
    const spu = findSpu(text('goods_commonid'))
    // Unknown goods match no hospital. An empty keyword matches each name, and unlike in search
    // the address is not looked at.
    const found = hospitals.filter(
      hospital =>
        spu && sells(hospital, spu) && inCity(hospital, text('area_code')) && hospital.name.includes(text('keyword')),
    )
    const sorted = nearestFirst(found, { lat: number('lat', BEIJING.lat), lng: number('lng', BEIJING.lng) })
    const size = number('pagesize', 15)
    const { rows, total, more } = pageOf(sorted, { index: number('page', 1), size })
    // The address here is the street alone, because area_info already carries the district. The
    // phones stay a list, whereas hospitalInfo joins them with a slash.
    const data = rows.map(({ hospital, distance }) => ({
      chain_id: hospital.chain,
      chain_name: hospital.name,
      chain_address: hospital.address,
      chain_phone: hospital.phones,
      area_info: [hospital.province, hospital.city, hospital.district].join(' '),
      distance,
      tx_lat: hospital.location.lat,
      tx_lng: hospital.location.lng,
    }))
    return answer({ data, total }, { hasmore: more })
  },

  'mall chain_vr_goods/chain_cate': ({ number }) => {
    const hospital = hospitals.find(({ chain }) => chain === number('chain_id'))
    // For an unknown chain number this is undefined for each group, so both branches below end
    // with an empty list instead of failing.
    const isSold = (group: number) => hospital && findGoods({ classes: [group] }).some(spu => sells(hospital, spu))
    const groups = (top: number) => childrenOf(top).filter(({ id }) => isSold(id))
    // A heading for all services under a top class: it stands at the root with parent 0 and has no
    // children, while its gc_id is that of the class itself.
    const all = (top: number) => ({ ...asClass(top, '全部服务', 0), children: [] })
    if (number('type') === 1) {
      const washing = groups(3006).map(({ id }) => asClass(id))
      // washing and grooming share one heading, after the entry for all services
      return washing.length
        ? [all(3006), { ...asClass(3060, '洗澡美容', 0), children: [asClass(3006, '全部', 3006), ...washing] }]
        : []
    }
    // Only the middle level is tested for goods; its leaves are listed untested, so one of them
    // may lead to an empty goods list. The added first child repeats the group's own id, and
    // choosing it asks for the whole group.
    const medical = groups(3005).map(({ id }) => ({
      ...asClass(id),
      children: [asClass(id, '全部', id), ...childrenOf(id).map(leaf => asClass(leaf.id, pets[leaf.pet], id))],
    }))
    return medical.length ? [all(3005), ...medical] : []
  },

  'mall chain_vr_goods/chain_cateGoods_list': ({ number, user }) => {
    const hospital = hospitals.find(({ chain }) => chain === number('chain_id'))
    // A missing gc_id, read as 0, is dropped, so the search gets an empty class list and not a
    // class 0.
    const found = findGoods({ classes: [number('gc_id')].filter(Boolean), service: true }).filter(
      spu => hospital && sells(hospital, spu),
    )
    const size = number('pagesize', 10)
    // The sort_type is a position in orders: 2 picks 'cheap'. A number beyond the list gives
    // undefined, the same as passing no order.
    const { rows, total } = pageOf(inOrder(found, orders[number('sort_type')]), { index: number('page', 1), size })
    // The last page is rounded up: 23 goods at 10 a page make 3 pages, and no goods make 0.
    return {
      data: rows.map(({ skus: [sku], name }) => ({ ...mallGoods(sku!, user), short_name: name })),
      total,
      current_page: number('page', 1),
      last_page: Math.ceil(total / size),
    }
  },
})
