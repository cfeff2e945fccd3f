import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import type { GatewayReply, Reply } from '@/utils/appRequest'
import { askQuietly, demand } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'
import type { DoctorDuty } from './slots'

/** A doctor of a hospital, as its bookings know them. */
export interface BookableDoctor {
  acpUserId?: Id
  doctorCode: string
  doctorName?: string
  doctorLevel?: string
  /** object-storage name */
  doctorImg?: string
  doctorPhone?: string
  productName?: string
  itemCode?: string
  /** in the online hospital; empty for who does not answer there */
  onlineCode: string
}

const askForDoctors = askForPair<GatewayReply<Omit<BookableDoctor, 'onlineCode'>[] | null>>(
  'main',
  'post',
  $api.getHosDoc,
)
const askForOnlineCodes = askForPair<Reply<{ zl_doctor_code: string; doctor_code: string }[] | null>>(
  'online',
  'get',
  $api.getListByMobile,
)

const VET = 1

/** Who can be booked at a hospital on a day. */
export async function listDoctors(hospitalCode: string, appointmentDate: string): Promise<BookableDoctor[]> {
  const options = { silent: true, hideError: true }
  const { result } = await demand(askForDoctors({ hospitalCode, type: VET, appointmentDate }, options))
  const doctors = result ?? []
  if (!doctors.length) return []
  const zl_doctor_codes = doctors.map(({ doctorCode }) => doctorCode).join(',')
  const online = await askQuietly(askForOnlineCodes({ zl_doctor_codes, is_skip_online: 1 }, options))
  const codes = new Map(online?.data?.map(({ zl_doctor_code, doctor_code }) => [zl_doctor_code, doctor_code]))
  return doctors.map(doctor => ({ ...doctor, onlineCode: codes.get(doctor.doctorCode) ?? '' }))
}

const askForDuty = askForPair<Reply<DoctorDuty | null>>('order', 'post', $api.getDocReg)
export const getDuty = (doctor_code: string, r_date: string, hospital_code: string) =>
  askForDuty({ doctor_code, r_date, hospital_code, d_type: VET }, { silent: true, hideError: true })

/** An examination that can be booked. */
export interface Program {
  program_code: string
  program_name: string
}
export interface ProgramGroup {
  program_name: string
  program_name_options?: Program[] | null
}
export const getPrograms = askForPair<Reply<ProgramGroup[] | null>>('online', 'get', $api.getInspectProgramList)
