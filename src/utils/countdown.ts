import { timeLeft } from './timer'

/* Texts of the time left, made from whole seconds. */

const parts = (seconds: number) => timeLeft(Math.max(0, seconds || 0))

/** "01天02小时03分04秒"; days and hours stand only when there are any, hours always if asked for. */
export function timeLeftText(seconds: number, { hours = false } = {}) {
  const { day, hour, min, sec } = parts(seconds)
  const front = `${Number(day) ? `${day}天` : ''}${Number(hour) || hours ? `${hour}小时` : ''}`
  return `${front}${min}分${sec}秒`
}

/** "1天02:03:04", without the days "02:03:04". */
export function timeLeftClock(seconds: number) {
  const { day, hour, min, sec } = parts(seconds)
  return `${Number(day) ? `${Number(day)}天` : ''}${hour}:${min}:${sec}`
}

/** What is left until a moment in ms: all hours, minutes and seconds, and whether it has passed. */
export function cutDownDate(end: number, now = Date.now()) {
  const { day, hour, min, sec } = parts((end - now) / 1000)
  const hours = Number(day) * 24 + Number(hour)
  return { allhou: String(hours).padStart(2, '0'), min: String(min), sec: String(sec), clear: !(end > now) }
}
