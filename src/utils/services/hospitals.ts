import type { LocalShopFacts } from '@/store/types'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { GatewayReply, Reply } from '@/utils/appRequest'

import { askForPair } from './endpoint'

/** A hospital or pet shop of the group, by itself or as a row of a list. */
export interface HosInfo {
  hospitalCode: string
  hospitalName: string
  /** object-storage name of the logo; so are the pictures below */
  hospitalAvatar?: string
  /** banners, separated by "," */
  hospitalImg?: string
  hospitalPhotos?: { photo?: string | null }[] | null
  /** 1 central, 2 specialist, 3 general, 11 pet shop */
  hospitalType?: Id
  /** "2" while it is closed for the time being */
  hospitalStatus?: string
  /** times of day with seconds */
  hospitalOpeningHours?: string
  hospitalCloseingHours?: string
  hospitalAddress?: string
  hospitalLatitude?: Id
  hospitalLongitude?: Id
  /** numbers, separated by "/" */
  hospitalPhone?: string
  /** what it says about itself */
  hospitalPresent?: string
  hospitalSpeciality?: string
  /** names, separated by "," */
  tagName?: string
  tagObjects?: HosTag[] | null
  /** km from the user, in lists; -1 where it is not known */
  distance?: number
  /** the hospital's shop at the mall */
  hospitalInternetId?: Id
  /** code of its shop for local delivery */
  eppCode?: string
  /** who runs it: 1 the hospitals' company, from 2 on a company of pet shops */
  companySource?: Id
  /** it reports how many people are waiting */
  switchStatus?: boolean
}

export interface HosTag {
  tagCode?: string
  parentCode?: string
  tagName?: string
}

/** A hospital or shop of the group, as seen from where the user is. */
export interface NearbyHospital {
  hospital_code: string
  hospital_name: string
  /** path on the object storage */
  hospital_avatar?: string
  /** km */
  distance?: number
  /** 1 the user has been there, 2 it is the nearest one */
  isArrived?: number
}

export interface NearbyQuery {
  current: number
  pageSize: number
  hospitalName: string
  tags: string[]
  /** 0 for all */
  hospitalType: number
  userLatitude: string
  userLongitude: string
  hospitalCity: string
}

export const getAllHospitalApi = askForPair<Reply & { details?: NearbyHospital[] | null; totalCount?: number }>(
  'local',
  'post',
  '/personalized-api/hospital/list',
)

const askForHospital = askForPair<GatewayReply<HosInfo | null>>('main', 'post', $api.getHosInfo)

/**
 * One hospital. Where the company that runs it is not known, or a page's query holds nonsense for it, it counts as 1.
 */
export const getHosInfoApi = ({ hospitalCode, companySource }: { hospitalCode: string; companySource?: Id }) =>
  askForHospital({ hospitalCode, companySource: Number(companySource) || 1 })

export interface HospitalQuery {
  hospitalCity: string
  userLatitude: Id
  userLongitude: Id
  current: number
  pageSize: number
  hospitalType?: Id
  hospitalName?: string
  tags?: string[]
}

const askForHospitals = askForPair<GatewayReply<{ result?: HosInfo[] | null; total?: number } | null>>(
  'main',
  'post',
  $api.getAllHos,
)
/** The hospitals of a city, nearest first. */
export const getAllHosApi = (query: HospitalQuery) => askForHospitals(query)

export interface HospitalTag {
  id: Id
  tagName: string
  /** of a group */
  tagList?: HospitalTag[] | null
}

const askForTags = askForPair<GatewayReply<HospitalTag[] | null>>('main', 'post', $api.getPraiseTags)
/** Tags of hospitals (1) or of their doctors (2): all in their groups, or those of one group. */
export const getPraiseTagsApi = (criteria: { tagObjectType: 1 | 2; parentCode?: number }) => askForTags({ criteria })

const askForShop = askForPair<Reply<LocalShopFacts[] | null>>('local', 'get', $api.getShopsDetails)
/** The hospital's shop for local delivery: the first of the list. */
export const getShopDetailApi = (query: { finance_code: Id }) => askForShop({ channel_id: 1, ...query })

export interface ShopGoods {
  id: Id
  sku_id: Id
  name: string
  short_name?: string
  pic?: string
  /** yuan */
  price: Id
}

const askForRecommended = askForPair<Reply<Record<string, ShopGoods[] | null> | null>>(
  'local',
  'get',
  $api.getRecommendList,
)
/** What a hospital's shop recommends, under the code of the shop. */
export const getRecommendListApi = (query: { finance_code: Id; size: number }) => askForRecommended(query)

/** A booking at a hospital as lists show it. */
export interface ReservationRow {
  id: Id
  hos_name?: string
  type?: Id
  type_txt?: string
  r_type?: Id
  r_status_txt?: string
  physician_name?: string
  pet_name?: string
  r_date?: string
  start_time?: string
  /** yuan */
  amount?: Id
}

/** When a booking begins, such as "2026-05-08 10:30". Its date may come with a time of its own, which does not count. */
export const bookingStart = ({ r_date = '', start_time = '' }: Pick<ReservationRow, 'r_date' | 'start_time'>) =>
  `${r_date.split(' ')[0]} ${start_time}`

/** The user's bookings: of one hospital, in some states, or of one kind (`r_type`, 0 for all). */
export interface ReservationQuery {
  r_type: number
  page_size: number
  hospital_code?: string
  r_status?: number[]
  source?: number
}

const askForReservations = askForPair<Reply<{ list?: ReservationRow[] | null } | null>>(
  'order',
  'get',
  '/api/web/reservation/zl-list',
)
export const reservationZlListApi = (query: ReservationQuery) => askForReservations(query)
