import type { HospitalDoctor } from '@/domain/hospital/staff'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { GatewayReply, Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import type { DoctorDuty } from './slots'

/** A service that can be booked, such as an examination. */
export interface BookingProject {
  id: number
  name: string
}

interface BookingSettings {
  /** nothing can be booked for the same day */
  noAppointment?: unknown
  itemList?: BookingProject[] | null
}
export const getSettings = askForPair<GatewayReply<BookingSettings | null>>('main', 'post', $api.getHosSettings)
export const getDoctors = askForPair<GatewayReply<HospitalDoctor[] | null>>('main', 'post', $api.getHosDoc)
export const getDuty = askForPair<Reply<DoctorDuty | null>>('order', 'post', $api.getDocReg)

/** The visits that the user has paid for already: their names by number. */
export const getPrepaidVisits = askForPair<GatewayReply<Record<string, string> | null>>(
  'main',
  'post',
  $api.queryCategoryList,
  { hideError: true },
)

interface Booked {
  reservationId: Id
  /** a gift for a free booking, in yuan */
  businessCoupon?: { code: Id; datas: Id } | null
}
export const createAppointment = askForPair<Reply<Booked | null>>('order', 'post', $api.addOrder, { hideError: true })
