import { readTime } from '@/utils/dates'
import { bookingStart } from '@/utils/services/hospitals'
import type { Id } from '@/utils/wire'

/* Visits that users have booked at a hospital, and when they may still cancel them. */

/** A booking that the user made in the app. */
export interface Booking {
  id: Id
  /** 1 to be confirmed, 2 confirmed, 3 done, 4 cancelled, 5 missed */
  status: number
  status_name?: string
  /** 1 unpaid, 2 paid, 3 refund under way, 4 refunded, 5 not paid in time */
  pay_status?: number
  r_type?: number
  r_type_name?: string
  /** perhaps with a time behind it */
  r_date?: string
  start_time?: string
  hospital_name?: string
  hospital_phone?: string
  pet_name?: string
  doctor?: string
  /** yuan */
  amount?: Id
  group_buy_code?: string
  expert_name?: string
  remote_price?: Id
}

export const isOpen = ({ status }: Booking) => status === 1 || status === 2

export const isUnpaid = ({ status, pay_status }: Booking) => status === 1 && pay_status === 1

const THREE_HOURS = 3 * 3600_000

/** Shortly before the visit only the hospital itself can cancel it, unless it is still to be paid. */
export function canCancel(booking: Booking, now = Date.now()) {
  return booking.pay_status === 1 || !(readTime(bookingStart(booking)) - now < THREE_HOURS)
}
