/*
 * Sells home doctor packages and runs what their owners do with them: binding a pet, reading the
 * service log and applying for the green channel. Buying places a service order; the payment
 * callback then signs the package and writes its sign_id on the order, and the end callback marks
 * the package as refunded. Later requests name the package by sign_id and pass through ownSign,
 * which ties it to the signed-in user. Applications live in their own table and get their answer
 * from the clock when they are read.
 */
import { type Call, newId, subject, table, time, timeText } from '../core'
import { doctors, portraitOf } from '../data/doctors'
import { findSku } from '../data/goods'
import {
  bindPet,
  type HomeDoctorSign,
  homeDoctorPackages,
  homeDoctorSigns,
  serviceUses,
  signPack,
  spendService,
  team,
} from '../data/homeDoctor'
import { pets } from '../data/pets'
import { serviceRefunds } from '../data/refunds'
import { LIN } from '../data/users'
import { priceOf } from '../shop/prices'
import { placeServiceOrder, serviceOrders, useCode, whenServiceEnded, whenServicePaid } from '../shop/serviceOrders'

/** A visit, operation or stay that the owner of a package asks its doctors to arrange. */
interface GreenApplication {
  green_channel_id: number
  userId: string
  /** in ms */
  appliedAt: number
  apply_type: number
  apply_address: string
  apply_wish_hospital_name: string
  apply_wish_date: string
  apply_desc: string
  apply_img: string
  pet_name: string
  pet_kind_of: string
  pet_variety: string
  pet_sex: number
  pet_neutering: number
  pet_age: string
}
/**
 * The first application is nine days old, far beyond ANSWER_TIME, so its detail shows a reply from
 * the start.
 */
const applications = table<GreenApplication>('greenApplications', () => [
  {
    green_channel_id: 6401,
    userId: LIN,
    appliedAt: time().subtract(9, 'day').valueOf(),
    apply_type: 1,
    apply_address: '望川国际中心',
    apply_wish_hospital_name: 'Tavro望川中心医院',
    apply_wish_date: timeText(time().subtract(7, 'day')).slice(0, 16),
    apply_desc: '最近喝水多、尿多，想约一位内科医生看看',
    apply_img: '',
    pet_name: '糯米',
    pet_kind_of: '猫',
    pet_variety: '英国短毛猫',
    pet_sex: 2,
    pet_neutering: 1,
    pet_age: '1岁3个月',
  },
])
/** How long the team takes to answer. */
const ANSWER_TIME = 2 * 60_000
const reply = ({ apply_wish_hospital_name }: GreenApplication) =>
  `已为您联系${apply_wish_hospital_name}，到店报手机号即可优先接诊。\n请带上以往的检查单。`

/**
 * Turns the select_status of the list into the sign_status values to show: 1 gives states 1 and 3,
 * 2 gives states 2 and 4. Other numbers have no entry, and the list is then not narrowed by state.
 */
const filters: Record<number, number[] | undefined> = { 1: [1, 3], 2: [2, 4] }

/**
 * Matches the id and the user together, so a package of somebody else gets the same refusal as an
 * unknown id. The refusal is thrown, so callers can use the result without checking it. It also
 * serves directly as the handler of sign/get.
 */
function ownSign({ me, number, refuse }: Call) {
  const found = homeDoctorSigns.find(sign => sign.sign_id === number('sign_id') && sign.userId === me.userId)
  if (!found) throw refuse('服务包不存在')
  return found
}
/**
 * Works like ownSign, but compares the pet's id as text. Another user's pet counts as missing.
 */
function ownPet({ me, text, refuse }: Call) {
  const found = pets.find(({ petId, userId }) => petId === text('pet_id') && userId === me.userId)
  if (!found) throw refuse('宠物不存在')
  return found
}
/** Services number the kinds of pets in their own way. */
const kinds: Record<number, string> = { 1000: '2', 1001: '1', 1002: '3' }

/** `order_type` of their orders. */
const HOME_DOCTOR = '18'

// Other service orders pass through this callback too, so both the order type and the package's
// sku must fit before anything is signed.
whenServicePaid(order => {
  const bought = homeDoctorPackages.find(({ pack_sku_id }) => pack_sku_id === order.goods_id)
  if (order.order_type === HOME_DOCTOR && bought) order.sign_id = signPack(order.userId, order.order_sn, bought).sign_id
})
// a package without a pet lapses when its money goes back
whenServiceEnded(({ order_sn, order_id }) => {
  // Does nothing unless the ended order has both a signed package and a refund. If the order has
  // several refunds, the last one in the list counts.
  const signed = homeDoctorSigns.find(sign => sign.order_sn === order_sn)
  const refund = serviceRefunds.findLast(refund => refund.order_id === order_id)
  if (!signed || !refund) return
  // The refund amount is stored in hundredths. Rounding is needed because 19.9 * 100 gives
  // 1989.9999999999998 in floating point, which becomes 1990.
  Object.assign(signed, {
    sign_status: 2,
    is_refund: 1,
    refund_amount: Math.round(Number(refund.refund_amount) * 100),
    refund_apply_date: refund.steps.at(-1)!.time,
    refund_order_sn: refund.refund_sn,
    refund_remark: refund.buyer_message,
  } satisfies Partial<HomeDoctorSign>)
})

export default subject({
  'GET /user-api/pack/list': () => homeDoctorPackages,
  'GET /customer-api/vip/card/list': ({ number, user }) =>
    number('type') === 2
      ? homeDoctorPackages.map(({ pack_sku_id, cycle_name }) => ({
          id: pack_sku_id,
          member_disc_price: priceOf(findSku(pack_sku_id)!, user).amount / 100,
          cycle_name,
        }))
      : [],
  'POST /order-api/card/new': ({ me, number, answer, refuse }) => {
    const sku = findSku(number('card_id'))
    // Finding the sku is not enough: without the second test, goods that are not a package could
    // be ordered here under the home doctor order type.
    if (!sku || !homeDoctorPackages.some(({ pack_sku_id }) => pack_sku_id === sku.id)) return refuse('服务包已下架')
    const order = placeServiceOrder(me, { sku, count: 1, order_type: HOME_DOCTOR })
    return order ? answer(null, { order_sn: order.order_sn }) : refuse('服务包已售罄')
  },

  'GET /user-api/pack/sign/get': ownSign,
  'GET /user-api/pack/sign/list': ({ me, number, answer, page }) => {
    const states = filters[number('select_status')]
    const own = homeDoctorSigns.filter(
      ({ userId, sign_status }) => userId === me.userId && (!states || states.includes(sign_status)),
    )
    // Paging comes after both filters, so page_count carries the number of fitting packages and
    // not the number of pages.
    const { rows, total } = page(own)
    return answer(rows, { page_count: total })
  },
  'GET /user-api/pack/sign/check': call => {
    const { petId } = ownPet(call)
    return homeDoctorSigns.filter(({ pet_id, sign_status }) => pet_id === petId && sign_status === 3)
  },
  'POST /user-api/pack/sign/pet/bind': call => {
    // Both lookups throw their refusal before anything is changed. The checks that follow must
    // also stay ahead of useCode, which changes the order.
    const [signed, pet] = [ownSign(call), ownPet(call)]
    if (signed.sign_status !== 1) return call.refuse('该服务包已激活或已失效')
    // The category is a comma-separated list. A pet of kind 1000 becomes '2', so it fits '1,2' but
    // not '1,3'. A kind without an entry becomes an empty string, which matches none of these
    // numbers.
    if (!signed.suit_pet_category.split(',').includes(kinds[Number(pet.petKindof)] ?? ''))
      return call.refuse('该服务包不适用于这只宠物')
    // A package without a matching order skips the code and can still be bound. An order that is
    // found must have at least one code in code_list.
    const order = serviceOrders.find(
      ({ order_sn, order_type }) => order_sn === signed.order_sn && order_type === HOME_DOCTOR,
    )
    // with a pet the package counts as used, so that its money no longer goes back
    if (order && !useCode(order, order.code_list[0]!.vr_code)) return call.refuse('服务包正在退款，不能绑定宠物')
    // Binding comes last, so that a refused code leaves the package without a pet.
    bindPet(signed, pet)
    return null
  },

  'GET /user-api/pack/team/get': ({ number, refuse }) =>
    number('team_id') === team.team_id
      ? {
          ...team,
          team_desc: '由内科、营养与行为方向的执业兽医组成，一对一跟进每只签约宠物的健康档案，工作日当天回复。',
          doctor_list: [1, 3, 5].map((index, place) => ({
            head_portrait: portraitOf(doctors[index]!),
            doctor_name: doctors[index]!.name,
            doctor_level: doctors[index]!.level,
            is_leader: place === 0,
            skilled_desc: doctors[index]!.good,
          })),
        }
      : refuse('服务团队不存在'),

  'GET /user-api/pack/service-log/get': call => {
    const { sign_id } = ownSign(call)
    return serviceUses.filter(use => use.sign_id === sign_id)
  },
  'GET /user-api/pack/sign/used/detail': call => {
    const { sign_id } = ownSign(call)
    // The package and service alone may fit several uses; object_id tells them apart.
    const found = serviceUses.find(
      use =>
        use.sign_id === sign_id &&
        use.service_id === call.number('service_id') &&
        use.object_id === call.text('object_id'),
    )
    return found
      ? { deal_people: doctors[1]!.name, end_date: found.updated_at, content: found.content ?? '' }
      : call.refuse('记录不存在')
  },

  'POST /user-api/pack/green_channel/apply': call => {
    const { me, text, number, refuse, answer } = call
    const signed = ownSign(call)
    if (text('apply_desc').trim().length < 10) return refuse('请输入申请描述，不少于10个字')
    // The id is needed before the application exists, because the spent use is recorded against
    // it. Spending comes before the push, so a package with no uses left adds no application.
    const green_channel_id = newId()
    if (!spendService(signed, 9, String(green_channel_id))) return refuse('绿通次数已用完')
    applications.push({
      green_channel_id,
      userId: me.userId,
      appliedAt: time().valueOf(),
      apply_type: number('apply_type'),
      apply_address: text('apply_address'),
      apply_wish_hospital_name: text('apply_wish_hospital_name'),
      apply_wish_date: text('apply_wish_date'),
      apply_desc: text('apply_desc'),
      apply_img: text('apply_img'),
      pet_name: text('pet_name'),
      pet_kind_of: text('pet_kind_of'),
      pet_variety: text('pet_variety'),
      pet_sex: number('pet_sex'),
      pet_neutering: number('pet_neutering'),
      pet_age: text('pet_age'),
    })
    return answer({ green_channel_id }, { green_channel_id })
  },
  /** The user wants notices about a request. */
  'POST /user-api/user/message/subscribe': ({ me }) => void me.userId,
  'GET /user-api/pack/green_channel/detail': ({ me, number, refuse }) => {
    const found = applications.find(
      ({ green_channel_id, userId }) => green_channel_id === number('green_channel_id') && userId === me.userId,
    )
    if (!found) return refuse('申请不存在')
    // No timer changes the application; its state is worked out at each read. After 90 seconds
    // deal_status is 2 with an empty reply, after 121 seconds it is 1 with the text from reply. At
    // exactly two minutes it is still 2.
    const isAnswered = time().valueOf() - found.appliedAt > ANSWER_TIME
    return { ...found, deal_status: isAnswered ? 1 : 2, reply_content: isAnswered ? reply(found) : '' }
  },
})
