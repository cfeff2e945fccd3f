import { getOnlineCodes } from '@/domain/hospital/staff'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { GatewayReply, Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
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
  /** code in the online hospital; empty for doctors who do not answer there */
  onlineCode: string
}

const askForDoctors = askForPair<GatewayReply<Omit<BookableDoctor, 'onlineCode'>[] | null>>(
  'main',
  'post',
  $api.getHosDoc,
)

const VET = 1

/** The doctors who can be booked at a hospital on a day. */
export async function listDoctors(hospitalCode: string, appointmentDate: string): Promise<BookableDoctor[]> {
  const { result } = await demand(askForDoctors({ hospitalCode, type: VET, appointmentDate }))
  const doctors = result ?? []
  const codes = await getOnlineCodes(doctors, { is_skip_online: 1 })
  return doctors.map(doctor => ({ ...doctor, onlineCode: codes.get(doctor.doctorCode) ?? '' }))
}

const askForDuty = askForPair<Reply<DoctorDuty | null>>('order', 'post', $api.getDocReg)
export const getDuty = (doctor_code: string, r_date: string, hospital_code: string) =>
  askForDuty({ doctor_code, r_date, hospital_code, d_type: VET })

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
