/*
 * Defines the home doctor packages on sale, the contracts that users get from them, and the log of
 * services used. A contract is a copy of a package with its own counts and coupons; it starts
 * without a pet, and services and coupons open up once a pet is bound to it. Using a service
 * raises the count in the contract and adds a log entry, and a cancelled record undoes both.
 * Contracts and log entries are linked by `sign_id`.
 */
import type {
  HomeDoctorPackage as SentPackage,
  HomeDoctorSign as SentSign,
  PackService as SentService,
} from '@/app/pet/home-doctor/services'
import type { ServiceUse as SentUse } from '@/app/pet/home-doctor/use-list/index/days'
import { newId, table, time, timeText } from '../core/state'
import { findSku } from './goods'
import { ageText, KELE, NUOMI, type Pet, pets } from './pets'
import { grantStoreCoupon } from './storeCoupons'
import { LIN, type User } from './users'

/** A service of a package and how often it was used. */
export interface PackService extends SentService {
  /** 1 health record, 2 assessment, 3 visits, 4 summary, 5 advice, 6 consultation, 8 prescription, 9 green channel */
  service_id: number
  service_name: string
  /** HTML */
  service_desc: string
  /**
   * Uses included in the whole term; 0 goes with `is_no_limited`.
   */
  service_freq: number
  /**
   * Moves together with the entries of `serviceUses`: `spendService` raises it and `returnService`
   * lowers it.
   */
  service_used_freq: number
  is_no_limited: boolean
  /** `is_receive` 1 received, 2 not yet */
  coupons: { coupon_id: number; coupon_name: string; coupon_type: number; sign_id: number; is_receive: 1 | 2 }[]
}

/** A package of home doctor services, as it is sold. */
export interface HomeDoctorPackage extends SentPackage {
  pack_id: number
  /** names its goods, its card and the kind of its order */
  pack_sku_id: number
  pack_name: string
  cycle_name: string
  /** yuan */
  price: number
  /** months */
  pack_duration: number
  /** 1 dog, 2 cat, 3 exotic pets, separated by commas */
  suit_pet_category: string
  service_details: {
    /** 1 health, 2 consultation, 3 green channel, 4 coupons */
    service_type: number
    service_type_name: string
    services: PackService[]
  }[]
}

/** A package that a user has bought. */
export interface HomeDoctorSign extends HomeDoctorPackage, Omit<SentSign, keyof SentPackage> {
  sign_id: number
  userId: string
  order_sn: string
  /** 1 no pet yet, 2 lapsed, 3 in progress, 4 ended */
  sign_status: 1 | 2 | 3 | 4
  /**
   * Both dates stay empty until `bindPet` sets them, as do the fields of the pet below.
   */
  pack_start_date: string
  pack_end_date: string
  pet_id: string
  pet_name: string
  pet_variety: string
  pet_age: string
  team_id: number
  team_name: string
  team_avatar: string
  team_skill: string
  is_refund: 0 | 1
  /** fen */
  refund_amount: number
  refund_apply_date: string
  refund_order_sn: string
  refund_remark: string
}

/**
 * Leaving out `service_freq` makes a service unlimited, since 0 sets `is_no_limited`.
 */
const service = (service_id: number, service_name: string, desc: string, service_freq = 0): PackService => ({
  service_id,
  service_name,
  service_desc: `<p>${desc}</p>`,
  service_freq,
  service_used_freq: 0,
  is_no_limited: !service_freq,
  coupons: [],
})

/**
 * Builds a package whose limits grow with its term: 3 months give 1 assessment and 3 visits, 12
 * months give 4 and 12. A term that is no multiple of 3 would give fractions. The SKU must exist
 * in the goods, because its price is read without a check; SKU 254301 costs 990 fen, which becomes
 * 9.9 yuan.
 */
function pack(pack_id: number, skuId: number, cycle_name: string, months: number): HomeDoctorPackage {
  // The `sign_id` of 0 is a placeholder that `sign` replaces in the copy made for a contract.
  const coupon = { coupon_id: 60501, coupon_name: '洗护美容30元券', coupon_type: 2, sign_id: 0, is_receive: 2 as const }
  return {
    pack_id,
    pack_sku_id: skuId,
    pack_name: `家庭医生${cycle_name}`,
    cycle_name,
    price: findSku(skuId)!.price / 100,
    pack_duration: months,
    suit_pet_category: '1,2',
    service_details: [
      {
        service_type: 1,
        service_type_name: '健康管理',
        services: [
          service(1, '健康建档', '为宠物建立专属健康档案'),
          service(2, '健康评估', '家庭医生每季度评估一次', months / 3),
          service(3, '健康随访', '每月一次，关注恢复与用药', months),
          service(4, '健康总结', '服务期结束时给出建议', 1),
        ],
      },
      {
        service_type: 2,
        service_type_name: '在线问诊',
        services: [
          service(5, '在线咨询', '养宠问题随时问'),
          service(6, '快速问诊', '执业兽医10分钟内回复', months),
          service(8, '续方', '慢病用药在线续方', months),
        ],
      },
      {
        service_type: 3,
        service_type_name: '绿色通道',
        services: [service(9, '就诊绿通', '协助预约医院、手术、住院和检查', months / 3)],
      },
      {
        service_type: 4,
        service_type_name: '专属礼券',
        services: [{ ...service(10, '礼券', '仅限当前账号领取一次', 1), coupons: [coupon] }],
      },
    ],
  }
}

/**
 * The order matters: the starting contracts take these as quarter and year by position, and
 * `signOfCard` takes the second.
 */
export const homeDoctorPackages = [pack(1, 254301, '季度', 3), pack(2, 254302, '年度', 12)]

export const team = {
  team_id: 1,
  team_name: '安心家庭医生团队',
  team_avatar: '/sandbox-picture/doctor/doctor-nv-team.png',
  team_skill: '猫犬内科、营养与慢病管理',
}

/**
 * Negative numbers give days in the past.
 */
const day = (ahead: number) => time().add(ahead, 'day').format('YYYY-MM-DD')

/**
 * Makes a contract without storing it; `signPack` does that for new purchases.
 */
function sign(sign_id: number, userId: string, order_sn: string, bought: HomeDoctorPackage): HomeDoctorSign {
  // A deep copy is needed because use counts and coupons are changed in place. With a shared
  // object, one user's use would show up in the package on sale and in other contracts.
  const pack = structuredClone(bought)
  for (const { services } of pack.service_details)
    for (const { coupons } of services) for (const coupon of coupons) coupon.sign_id = sign_id
  return {
    ...pack,
    ...team,
    sign_id,
    userId,
    order_sn,
    sign_status: 1,
    pack_start_date: '',
    pack_end_date: '',
    pet_id: '',
    pet_name: '',
    pet_variety: '',
    pet_age: '',
    is_refund: 0,
    refund_amount: 0,
    refund_apply_date: '',
    refund_order_sn: '',
    refund_remark: '',
  }
}

/** Assigns a package to a pet and starts it today. */
export const bindPet = (signed: HomeDoctorSign, pet: Pet) =>
  Object.assign(signed, {
    sign_status: 3,
    pet_id: pet.petId,
    pet_name: pet.petName,
    pet_variety: pet.petVarietyStr,
    pet_age: ageText(pet.petBirthday),
    pack_start_date: day(0),
    pack_end_date: time().add(signed.pack_duration, 'month').format('YYYY-MM-DD'),
  } satisfies Partial<HomeDoctorSign>)

/**
 * The starting contracts cover the four values of `sign_status`. `bindPet` starts a term today, so
 * the rows that use it override the dates afterwards, and the ended one its status too.
 */
export const homeDoctorSigns = table<HomeDoctorSign>('homeDoctorSigns', () => {
  const [quarter, year] = homeDoctorPackages
  const [nuomi, kele] = [NUOMI, KELE].map(id => pets.find(({ petId }) => petId === id)!)
  const order = (id: number) => `9000000000${id}`
  const used: HomeDoctorSign = sign(6302, LIN, order(4104), year!)
  // One use for each service that has an entry under contract 6302 in `serviceUses`, so counts and
  // log agree.
  for (const { services } of used.service_details)
    for (const service of services) if ([1, 2, 3, 6, 9].includes(service.service_id)) service.service_used_freq = 1
  return [
    sign(6301, LIN, order(4105), quarter!),
    { ...bindPet(used, nuomi!), pack_start_date: day(-20), pack_end_date: day(345) },
    {
      ...bindPet(sign(6303, LIN, order(4106), quarter!), kele!),
      sign_status: 4,
      pack_start_date: day(-200),
      pack_end_date: day(-110),
    },
    {
      ...sign(6304, LIN, order(4107), quarter!),
      sign_status: 2,
      is_refund: 1,
      refund_amount: 990,
      refund_apply_date: timeText(time().subtract(60, 'day')),
      refund_order_sn: '71000000008205',
      refund_remark: '买错了',
    },
  ]
})

/* ---- how a package is used ---- */

/** One use of a service: the record that it made is `object_id`. */
export interface ServiceUse extends SentUse {
  sign_id: number
  log_name: string
  updated_at: string
  service_id: number
  /**
   * `returnService` finds the use to take back by this id.
   */
  object_id: string
  /** what the doctor wrote */
  content?: string
}

const at = (daysAgo: number, clock: string) => `${day(-daysAgo)} ${clock}:00`
/**
 * Keyed by `service_id`.
 */
const written = {
  2: '精神、食欲正常，体态评分 5/9。\n建议每天梳毛一次，三个月后复查体重。',
  3: '上次换粮后软便已好转。\n继续按7天换粮法过渡，补足饮水。',
  4: '服务期内无急诊，体重保持稳定。\n明年请按时接种疫苗，并安排一次口腔检查。',
}

/**
 * Newest first, as `spendService` adds new entries at the front.
 */
export const serviceUses = table<ServiceUse>('homeDoctorUses', () => [
  {
    sign_id: 6302,
    log_name: '健康随访',
    updated_at: at(1, '18:30'),
    service_id: 3,
    object_id: '3',
    content: written[3],
  },
  { sign_id: 6302, log_name: '快速问诊', updated_at: at(1, '09:00'), service_id: 6, object_id: '880001' },
  { sign_id: 6302, log_name: '就诊绿通', updated_at: at(9, '15:20'), service_id: 9, object_id: '6401' },
  {
    sign_id: 6302,
    log_name: '健康评估',
    updated_at: at(18, '10:05'),
    service_id: 2,
    object_id: '2',
    content: written[2],
  },
  { sign_id: 6302, log_name: '健康建档', updated_at: at(20, '11:40'), service_id: 1, object_id: '1' },
  {
    sign_id: 6303,
    log_name: '健康总结',
    updated_at: at(112, '16:00'),
    service_id: 4,
    object_id: '4',
    content: written[4],
  },
])

/**
 * Gives the service objects of the contract itself, not copies, so callers can change counts and
 * coupons through them.
 */
const servicesOf = ({ service_details }: HomeDoctorPackage) => service_details.flatMap(({ services }) => services)

/** A service of a package, as long as it can still be used. */
export function usableService({ sign_status, ...signed }: HomeDoctorSign, service_id: number) {
  // The rest object `signed` is a new object but shares `service_details`, so `found` is still the
  // stored service and `spendService` can raise its count.
  const found = servicesOf(signed).find(service => service.service_id === service_id)
  // A service with 3 uses is available at counts 0 to 2 and refused at 3; an unlimited one ignores
  // its count.
  const isLeft = found && (found.is_no_limited || found.service_used_freq < found.service_freq)
  return sign_status === 3 && isLeft ? found : undefined
}

/** Uses a service of a package once; undefined when no use is left. */
export function spendService(signed: HomeDoctorSign, service_id: number, object_id: string) {
  const used = usableService(signed, service_id)
  // Nothing has been changed at this point, so a refused use leaves neither a count nor a log
  // entry.
  if (!used) return undefined
  // Unlimited services are counted as well, which lets `returnService` lower the count without
  // telling them apart.
  used.service_used_freq++
  const entry = { sign_id: signed.sign_id, log_name: used.service_name, updated_at: timeText(), service_id, object_id }
  serviceUses.unshift(entry)
  return entry
}

/** Takes a coupon of a package, once; returns the reason if that is not possible. */
export function receivePackCoupon(user: User, sign_id: number, coupon_id: number): string | undefined {
  // Matching the user too keeps members from taking coupons of someone else's contract.
  const signed = homeDoctorSigns.find(sign => sign.sign_id === sign_id && sign.userId === user.userId)
  const coupon =
    signed &&
    servicesOf(signed)
      .flatMap(({ coupons }) => coupons)
      .find(one => one.coupon_id === coupon_id)
  // An unknown contract, an unknown coupon and a contract that is not in progress all get this
  // same answer.
  if (!coupon || signed.sign_status !== 3) return '服务包未激活'
  if (coupon.is_receive === 1) return '您已领取过该优惠券'
  // The mark stays in the contract, so a second call ends at the check above. The use count of the
  // service is not touched.
  coupon.is_receive = 1
  grantStoreCoupon(user, coupon.coupon_name, { amount: '30' })
  return undefined
}

/** The home doctor that comes with a health card. */
export function signOfCard(user: User, order_sn: string) {
  // Looks for the contract first, so asking again for the same card returns the existing one and
  // does not create a second.
  const known = homeDoctorSigns.find(sign => sign.order_sn === order_sn && sign.userId === user.userId)
  if (known) return known
  // A card brings the yearly package.
  return signPack(user.userId, order_sn, homeDoctorPackages[1]!)
}

/** Enters the contract of a package that a user has bought. */
export function signPack(userId: string, order_sn: string, bought: HomeDoctorPackage) {
  // The new contract has `sign_status` 1, and `usableService` offers nothing from it until
  // `bindPet` sets 3.
  const signed = sign(newId(), userId, order_sn, bought)
  homeDoctorSigns.unshift(signed)
  return signed
}

/** Takes back a use of a service, whose record was cancelled. */
export function returnService(object_id: string) {
  const use = serviceUses.find(use => use.object_id === object_id)
  // Without a matching use the id sought is undefined, which finds no contract, and the function
  // ends below without a change.
  const signed = homeDoctorSigns.find(({ sign_id }) => sign_id === use?.sign_id)
  const service = signed && servicesOf(signed).find(({ service_id }) => service_id === use!.service_id)
  if (!use || !service) return
  service.service_used_freq--
  // Once the entry is gone, a repeated call can't find it and lower the count again.
  serviceUses.splice(serviceUses.indexOf(use), 1)
}
