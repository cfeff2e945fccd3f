import { $api } from '@/utils/api'
import type { GatewayReply, Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { dateText } from '@/utils/dates'
import { imagePath } from '@/utils/images'
import { askForPair } from '@/utils/services/endpoint'
import type { Id } from '@/utils/wire'

/** Who works at a hospital: 1 veterinarians, 2 groomers. */
export type StaffKind = 1 | 2

export interface HospitalDoctor {
  id?: Id
  doctorCode: string
  doctorName?: string
  /** object-storage name */
  doctorImg?: string
  /** title of a veterinarian */
  doctorLevel?: string
  beauticianLevel?: string
  /** begin of practice */
  startTime?: string
  /** how well known a veterinarian is: "中流砥柱" */
  doctorPopularity?: string
  doctorPresent?: string
  doctorSpeciality?: string
  hospitalCode?: string
  hospitalName?: string
  /** kind of the registration; of a groomer the level */
  regType?: string
  regTypeName?: string
  /** yuan */
  regPrice?: Id
  acpUserId?: Id
  itemCode?: string
  productName?: string
  /** code in online consultation, of those who answer there */
  onlineCode?: string
}

const askForStaff = askForPair<GatewayReply<HospitalDoctor[] | null>>('main', 'post', $api.getAllDocByHos, {
  hideError: true,
})
export const getStaffApi = (hospitalCode: string, kind: StaffKind, companySource?: Id) =>
  askForStaff({ hcode: hospitalCode, type: kind === 2 ? 'MRS' : 'YS', companySource: Number(companySource) || 1 })

const askForOnlineCodes = askForPair<Reply<{ zl_doctor_code: string; doctor_code: string }[] | null>>(
  'online',
  'get',
  $api.getListByMobile,
  { hideError: true },
)

/** The codes that doctors of a hospital have in the online one, by their own codes; none where the service fails. */
export async function getOnlineCodes(doctors: { doctorCode: string }[], filter = {}) {
  const zl_doctor_codes = doctors
    .map(({ doctorCode }) => doctorCode)
    .filter(Boolean)
    .join(',')
  const reply = zl_doctor_codes ? await askQuietly(askForOnlineCodes({ zl_doctor_codes, ...filter })) : undefined
  return new Map(reply?.data?.map(({ zl_doctor_code, doctor_code }) => [zl_doctor_code, doctor_code]))
}

/** The doctors with their online codes; those who answer online come first. */
export async function onlineFirst(doctors: HospitalDoctor[]): Promise<HospitalDoctor[]> {
  const codes = await getOnlineCodes(doctors)
  const marked = doctors.map(doctor => ({ ...doctor, onlineCode: codes.get(doctor.doctorCode) }))
  return [...marked.filter(({ onlineCode }) => onlineCode), ...marked.filter(({ onlineCode }) => !onlineCode)]
}

export const portraitOf = ({ doctorImg }: Pick<HospitalDoctor, 'doctorImg'>) =>
  doctorImg ? `${imagePath.ossPath}/${doctorImg}` : imagePath.doctorDefault

/** "从业9年", in whole years; empty where the begin is not recorded. */
export function practiceText({ startTime }: Pick<HospitalDoctor, 'startTime'>, now = new Date()) {
  const begin = dateText(startTime)
  if (!begin) return ''
  const years =
    Number(dateText(now, 'YYYY')) - Number(begin.slice(0, 4)) - (dateText(now, 'MM-DD') < begin.slice(5) ? 1 : 0)
  return years >= 0 ? `从业${years}年` : ''
}

/** The page of a vet or groomer: that of the online hospital for those who answer there. */
export const staffRoute = ({ onlineCode, doctorCode, hospitalCode = '' }: HospitalDoctor, kind: StaffKind) =>
  onlineCode
    ? { path: '/app/onlineInquiries/onlineQDoctorDetail', query: { doctor_code: onlineCode, hospitalCode } }
    : { path: '/app/hospital/doctor-details', query: { doctorCode, type: kind, hospitalCode, hospitalFrom: 2 } }
