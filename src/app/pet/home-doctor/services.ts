import { CAT, DOG, EXOTIC } from '@/domain/pet/kinds'
import type { Id } from '@/utils/wire'
import type { Reply } from '@/utils/appRequest'
import { dateText } from '@/utils/dates'
import { askForPair } from '@/utils/services/endpoint'

/* Home doctors: packages of services for one pet. A sign is a package that a user has bought. */

export interface PackCoupon {
  coupon_id: Id
  coupon_name: string
  coupon_type: Id
  sign_id: Id
  /** 1 received, 2 not yet */
  is_receive: number
}
export interface PackService {
  service_id: number
  service_name?: string
  /** HTML */
  service_desc?: string
  service_freq?: number
  service_used_freq?: number
  is_no_limited?: boolean
  coupons?: PackCoupon[] | null
}
export interface PackServiceGroup {
  /** 1 health, 2 consultation, 3 green channel, 4 coupons */
  service_type: number
  service_type_name: string
  services?: PackService[] | null
}

export interface HomeDoctorPackage {
  pack_id: Id
  pack_sku_id: number
  pack_name: string
  cycle_name?: string
  /** yuan */
  price?: Id
  /** months */
  pack_duration?: number
  /** 1 dog, 2 cat, 3 exotic pets, separated by commas */
  suit_pet_category?: string
  service_details?: PackServiceGroup[] | null
}

export interface HomeDoctorSign extends HomeDoctorPackage {
  sign_id: Id
  /** 1 no pet yet, 2 lapsed, 3 in progress, 4 ended */
  sign_status: number
  pack_start_date?: string
  pack_end_date?: string
  pet_id?: string
  pet_name?: string
  pet_variety?: string
  pet_age?: string
  team_id?: Id
  team_name?: string
  team_avatar?: string
  team_skill?: string
  is_refund?: number
  /** fen */
  refund_amount?: number
  refund_apply_date?: string
  refund_order_sn?: string
  refund_remark?: string
}

export const getPackages = askForPair<Reply<HomeDoctorPackage[] | null>>('online', 'get', '/user-api/pack/list')
export const getSign = askForPair<Reply<HomeDoctorSign | null>>('online', 'get', '/user-api/pack/sign/get')
export const getSigns = askForPair<Reply<HomeDoctorSign[] | null> & { page_count?: number }>(
  'online',
  'get',
  '/user-api/pack/sign/list',
)
/** Packages that are in progress for a pet. */
export const getRunning = askForPair<Reply<unknown[] | null>>('online', 'get', '/user-api/pack/sign/check', {
  hideError: true,
})

const kinds: Record<string, string | undefined> = { 1: '犬', 2: '猫', 3: '异宠' }
const kindsOf: Record<number, string | undefined> = { [CAT]: '2', [DOG]: '1', [EXOTIC]: '3' }
const categories = ({ suit_pet_category }: HomeDoctorPackage) => (suit_pet_category ?? '').split(',')

/** "犬,猫" */
export const suitedText = (pack: HomeDoctorPackage) =>
  categories(pack)
    .flatMap(code => kinds[code] ?? [])
    .join()
export const suits = (pack: HomeDoctorPackage, petKind: Id | undefined) =>
  categories(pack).includes(kindsOf[Number(petKind)] ?? '-')

export const signStates: Record<number, { text: string; tone?: 'due' | 'going'; action: string } | undefined> = {
  1: { text: '待激活', tone: 'due', action: '立即激活' },
  2: { text: '已失效', action: '再次购买' },
  3: { text: '进行中', tone: 'going', action: '继续使用' },
  4: { text: '已结束', action: '再次购买' },
}
export const isOver = ({ sign_status }: HomeDoctorSign) => sign_status === 2 || sign_status === 4

/** Name, breed and age, as far as they are known. */
export const petText = ({ pet_name, pet_variety, pet_age }: HomeDoctorSign) =>
  [pet_name, pet_variety, pet_age].filter(Boolean).join(' · ')

/** "2026.05.06 - 2027.05.06"; nothing before the package begins */
export const termText = ({ pack_start_date, pack_end_date }: HomeDoctorSign) =>
  pack_start_date ? [pack_start_date, pack_end_date].map(date => dateText(date, 'YYYY.MM.DD') || '–').join(' - ') : ''
