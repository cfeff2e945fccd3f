import { imagePath } from '@/utils/images'
import type { HosInfo } from '@/utils/services/hospitals'
import type { Id } from '@/utils/wire'
import { isPaused } from './openingHours'

/** What can be booked at a hospital: 1 a consultation with a vet, 2 washing and grooming. */
export type BookingKind = 1 | 2

const bookingTags: Record<BookingKind, string> = { 1: '5501', 2: '5502' }

export const isBookable = ({ tagObjects }: Pick<HosInfo, 'tagObjects'>, kind: BookingKind) =>
  Boolean(tagObjects?.some(({ tagCode }) => String(tagCode) === bookingTags[kind]))

const kinds: Record<string, string | undefined> = { 1: '中心医院', 2: '专科医院' }
/** The kinds that a row of a list names. */
export const hospitalKindText = (type?: Id) => kinds[String(type)]

/** Names in one text, as services send tags and pictures. */
export const namesIn = (text?: string | null) => (text ?? '').split(',').filter(Boolean)

/** Addresses of the photos of a hospital or a doctor; a record without its file is left out. */
export const photosOf = (photos?: { photo?: string | null }[] | null) =>
  (photos ?? []).flatMap(({ photo }) => (photo ? `${imagePath.ossPath}/${photo}` : []))

/** What a `HospitalRow` shows of a hospital. */
export const hospitalRow = (hospital: HosInfo) => ({
  name: hospital.hospitalName,
  image: hospital.hospitalAvatar,
  address: hospital.hospitalAddress,
  km: hospital.distance,
  kind: hospitalKindText(hospital.hospitalType),
  tags: [...(isPaused(hospital) ? ['暂停营业'] : []), ...namesIn(hospital.tagName)],
})
