import type { ConsultAppointment } from '@/utils/services/consultations'
import { readTime } from '@/utils/dates'

/* What can be done with a booked visit, which depends on how near it is. */

export const appointmentStates: Record<number, { text: string; tone?: 'due' | 'going' } | undefined> = {
  1: { text: '待确认', tone: 'due' },
  2: { text: '已取消' },
  3: { text: '已确认', tone: 'going' },
}
const WAITING = 1
export const CANCELLED = 2
const CONFIRMED = 3

export const ONLINE = 1
const AT_HOSPITAL = 2
const READY = 2

const MINUTE = 60_000
const FIVE_MINUTES = 5 * MINUTE
const THREE_HOURS = 180 * MINUTE

/** "1小时3分钟"; what is left of a minute counts as one. */
function durationText(ms: number) {
  const seconds = Math.floor(ms / 1000)
  const hours = Math.floor(seconds / 3600)
  const minutes = Math.floor((seconds % 3600) / 60)
  const rest = seconds % 60
  if (!hours && !minutes) return rest ? `${rest}秒` : ''
  const shown = minutes && rest ? minutes + 1 : minutes
  if (hours && shown === 60) return `${hours + 1}小时`
  return `${hours ? `${hours}小时` : ''}${shown ? `${shown}分钟` : ''}`
}

/**
 * For how many minutes a return visit online should have been open already, as long as the service does not let the
 * user in; undefined for any other visit.
 */
export function minutesLate({ start_at = '', end_at = '', ...visit }: ConsultAppointment, now: number) {
  const isExpected = visit.appointment_type === ONLINE && visit.appointment_status === CONFIRMED
  const late = now - (readTime(start_at) - FIVE_MINUTES)
  const isLate = isExpected && visit.is_execute !== READY && late > 0 && now <= readTime(end_at)
  return isLate ? Math.floor(late / MINUTE) : undefined
}

/** What the user can do now: enter the consultation, cancel, call the hospital, or read how long it still takes. */
export function actionsOf(appointment: ConsultAppointment, now: number) {
  const { appointment_type, appointment_status, start_at = '', end_at = '', is_execute } = appointment
  const [start, end] = [readTime(start_at), readTime(end_at)]
  const isConfirmed = appointment_status === CONFIRMED
  const toStart = start - now
  if (appointment_type === AT_HOSPITAL) {
    const isOpen = isConfirmed || appointment_status === WAITING
    return { call: true, cancel: isOpen && toStart > THREE_HOURS }
  }
  if (appointment_type !== ONLINE || !isConfirmed) return {}
  const isSoon = toStart >= FIVE_MINUTES && toStart <= THREE_HOURS
  return {
    enter: is_execute === READY && end >= now && toStart < FIVE_MINUTES,
    cancel: toStart > THREE_HOURS,
    wait: isSoon ? `距离您的问诊时间还有${durationText(toStart)}` : undefined,
  }
}
