/*
 * Requests and cancels bookings, and turns them into the facts of a card. There is one reader for
 * the user's own bookings and one for those that a doctor made, as the two shapes name their
 * fields differently. Both list their rows in a fixed order and pass them through `filled`, which
 * leaves out the rows without a value.
 */
import type { Booking } from '@/domain/hospital/bookings'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { dateText } from '@/utils/dates'
import { figureText } from '@/utils/money'
import { askForPair } from '@/utils/services/endpoint'
import { bookingStart, type ReservationRow } from '@/utils/services/hospitals'

export const getBookings = askForPair<Reply<{ list?: Booking[] | null } | null>>('order', 'post', $api.getMyOrder)
export const cancelBooking = askForPair<Reply>('order', 'post', $api.cancelAppointOrder, { hideError: true })

/** What a card shows. */
export interface BookingFacts {
  title: string
  state: string
  /**
   * Follows the status, 1 due and 2 going, and is undefined for others; a doctor's booking is
   * going whatever its status.
   */
  tone?: 'due' | 'going'
  /** a treatment, which the card marks in another colour than visits */
  isTreatment: boolean
  rows: [label: string, value: string][]
}

/**
 * For this type both readers leave out the project row.
 */
const WITHOUT_PROJECT = 11
const REMOTE_EXPERT = 36
const treatments = [11, 27, 31, 33]
const tones: Record<number, BookingFacts['tone'] | undefined> = { 1: 'due', 2: 'going' }
/**
 * Follows the status name: "待确认" with payment 2 reads "待确认/已支付". Other values add nothing.
 */
const payments: Record<number, string | undefined> = { 2: '/已支付', 3: '/退款中', 4: '/已退款' }

const timeText = (booking: Booking | ReservationRow) => dateText(bookingStart(booking), 'YYYY-MM-DD HH:mm')
/**
 * Gives "0元" for 0 and "–元" for a missing amount. Neither is empty text, so the row of the fee
 * stays in either case.
 */
const yuan = (amount?: Id) => `${figureText(amount ?? '')}元`

/** The rows that have a value. */
const filled = (rows: [string, string | undefined | false][]) =>
  rows.filter((row): row is [string, string] => Boolean(row[1]))

/**
 * A condition that does not hold puts `false` in place of the value, and `filled` then drops the
 * row: this is how the expert and the remote fee appear for type 36 only.
 */
export function bookingFacts(booking: Booking): BookingFacts {
  const isRemote = booking.r_type === REMOTE_EXPERT
  return {
    title: booking.hospital_name ?? '',
    state: `${booking.status_name ?? ''}${payments[Number(booking.pay_status)] ?? ''}`,
    tone: tones[booking.status],
    isTreatment: treatments.includes(Number(booking.r_type)),
    rows: filled([
      ['宠物名称', booking.pet_name],
      ['预约项目', booking.r_type !== WITHOUT_PROJECT && booking.r_type_name],
      ['预约专家', isRemote && booking.expert_name],
      ['远程费', isRemote && `${yuan(booking.remote_price)}（到店支付）`],
      ['预约时间', timeText(booking)],
      ['预约医生', booking.doctor],
      ['预约团餐', booking.group_buy_code],
      ['挂号费', yuan(booking.amount)],
    ]),
  }
}

/** As `bookingFacts`, for a booking that a doctor made for the user. */
export const doctorBookingFacts = (row: ReservationRow): BookingFacts => ({
  title: row.hos_name ?? '',
  state: row.r_status_txt ?? '',
  tone: 'going',
  isTreatment: treatments.includes(Number(row.type)),
  rows: filled([
    ['宠物名称', row.pet_name],
    ['预约项目', Number(row.type) !== WITHOUT_PROJECT && row.type_txt],
    ['预约时间', timeText(row)],
    ['预约医生', row.physician_name],
    ['挂号费', yuan(row.amount)],
  ]),
})
