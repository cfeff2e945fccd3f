/*
 * Answers for poster campaigns and for groups of neighbours found by area. Joining adds a row to
 * `supporters`, from which the campaign page works out its total and the caller's rank. The area
 * half walks the tree of provinces, cities and districts and makes up three streets below a
 * district; `groupsIn` then derives the groups of a street from its id, so nothing about them is
 * stored.
 */
import { type Call, pageOf, subject, table } from '../core'
import { type Area, districts, provinces } from '../data/areas'
import { LIN } from '../data/users'

/* Campaigns with posters, and chat groups of neighbours. */

const causes = [
  { id: 1, state: 20, title: '领养代替购买' },
  { id: 2, state: 30, title: '给流浪猫一顿热饭' },
]
/** supporters without an account here */
const STRANGERS = 1286
const supporters = table<{ cause: number; userId: string }>('posterSupporters', () => [{ cause: 2, userId: LIN }])

function findCause({ number, refuse }: Call) {
  const found = causes.find(({ id }) => id === number('poster_fission_id'))
  if (!found) throw refuse('活动不存在')
  return found
}

/** A municipality such as 北京市 is its own province, so its parts are its districts. */
const partsOf = (area: Area) => (area.children.length === 1 ? area.children[0]!.children : area.children)

interface Place {
  id: number
  /** 0 province, 1 city, 2 district, 3 street */
  level: number
  name: string
  parent_id: number
}
const streets = ['望川街道', '花坞街道', '芳群街道']

function levelOf(area: Area) {
  if (provinces.includes(area)) return 0
  return districts.includes(area) ? 2 : 1
}
const placeOf = (area: Area, parent?: Area): Place => ({
  id: Number(area.id),
  level: levelOf(area),
  name: area.fullname,
  parent_id: Number(parent?.id ?? 0),
})
/**
 * Goes down through `partsOf`, so the single city inside a municipality is left out and its
 * districts follow the province directly.
 */
const everywhere = (areas: Area[]): Area[] => areas.flatMap(area => [area, ...everywhere(partsOf(area))])

function placesIn(id: number): Place[] {
  const area = everywhere(provinces).find(area => Number(area.id) === id)
  if (!area) return []
  if (!districts.includes(area)) return partsOf(area).map(part => placeOf(part, area))
  // Two digits are added to the district: 110105 gives 11010501, 11010502 and 11010503. `groupsIn`
  // takes these ids apart again, so both must change together.
  return streets.map((name, index) => ({ id: id * 100 + index + 1, level: 3, name, parent_id: id }))
}

/** The area that a list of names leads to, each name within the one before. */
function pathTo([name, ...names]: string[], among: Area[], parent?: Area): object[] {
  // 北京市,朝阳区 gives one province whose `child` holds one district. A name that isn't found cuts the
  // path there with an empty list.
  const area = among.find(({ fullname }) => fullname === name)
  return area ? [{ ...placeOf(area, parent), child: names.length ? pathTo(names, partsOf(area), area) : [] }] : []
}

const chats = ['遛狗搭子', '猫咪互助', '新手养宠', '周末聚会', '二手好物', '异宠交流']
/** The groups of a street, or of all streets in a larger area. */
const groupsIn = (id: number): { chat_name: string; area_name: string; street_name: string }[] => {
  // Area ids have six digits and street ids eight, so anything below a million is split further
  // until streets are reached.
  if (id < 1e6) return placesIn(id).flatMap(({ id: part }) => groupsIn(part))
  // For 11010502 the last two digits pick the second street and the rest the district 110105. The
  // slice below then runs from 0 to 5 and gives five groups, while 11010501 runs from 1 to 4 and
  // gives three.
  const street = streets[(id % 100) - 1]!
  const district = districts.find(area => Number(area.id) === Math.floor(id / 100))!
  return chats
    .slice(id % 2, 3 + (id % 4))
    .map(chat => ({ chat_name: `${street.slice(0, 2)}${chat}群`, area_name: district.fullname, street_name: street }))
}

export default subject({
  'GET /activity-api/poster-fission/state': call => {
    const { id, state, title } = findCause(call)
    const joined = supporters.filter(({ cause }) => cause === id)
    // Someone who hasn't joined gets -1 + 1 = 0, which stays 0 below. The first to join ranks 1286
    // + 1 = 1287.
    const rank = joined.findIndex(({ userId }) => userId === call.user?.userId) + 1
    return {
      state,
      total: STRANGERS + joined.length,
      rank: rank && STRANGERS + rank,
      poster_fission: {
        background_images: ['cat', 'dog'].map(pet => ({
          main: `/sandbox-picture/story/${title}-${pet}@750x1100.png`,
          share: `/sandbox-picture/story/${title}-${pet}@600x840.png`,
        })),
        qr_code_image: `/sandbox-picture/code/poster-${id}.png`,
        share_position_x: 150,
        share_position_y: 740,
        button_title: '我支持，生成海报',
        share_title: `${title}，我支持！`,
        share_image: `/sandbox-picture/card/${title}-love.png`,
        wepage_id: 3012,
      },
    }
  },
  'POST /activity-api/poster-fission/join': call => {
    const { id, state } = findCause(call)
    if (state !== 20) return call.refuse('活动已结束')
    const { userId } = call.me
    // Joining again is answered like the first time but adds no row, so total and rank stay put.
    if (!supporters.some(entry => entry.cause === id && entry.userId === userId)) supporters.push({ cause: id, userId })
    return null
  },

  'GET /data-api/regionalDivision/query': ({ text, number }) => {
    if (text('keyword_multistage')) return pathTo(text('keyword').split(','), provinces)
    return placesIn(number('parent_id'))
  },
  'GET /activity-api/groupChat/query': ({ number, answer }) => {
    const paging = { index: number('page_index', 1), size: number('page_size', 10) }
    const { rows, total } = pageOf(groupsIn(number('id')), paging)
    return answer(rows, { total_count: total })
  },
})
