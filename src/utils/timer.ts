import { readTime } from './dates'

/** Counts below 10 are texts with a leading zero. */
export type TimeLeft = Record<'day' | 'hour' | 'min' | 'sec', number | string>

export interface TimerOptions {
  /** the end: seconds or milliseconds since the epoch, or a date and time text */
  endTime?: number | string | null
  /** duration such as "1:30" or "2:00:00" */
  limitTime?: string | null
  /** duration in seconds */
  countdownTime?: number
  counting?: (left: TimeLeft) => void
  timeOver?: () => void
}

/** The parts count from the right: seconds, minutes, hours, and so on by sixty. */
const readDuration = (text: string) => text.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) * 1000

const padded = (count: number) => (count < 10 ? `0${count}` : count)

export function timeLeft(seconds: number): TimeLeft {
  const whole = Math.floor(seconds)
  return {
    day: padded(Math.floor(whole / 86400)),
    hour: padded(Math.floor(whole / 3600) % 24),
    min: padded(Math.floor(whole / 60) % 60),
    sec: padded(whole % 60),
  }
}

/** A countdown by the second. It first reports after one second, then still with the whole time. */
export class Timer {
  private repetition?: ReturnType<typeof setInterval>

  start({ endTime, limitTime, countdownTime = 0, counting, timeOver }: TimerOptions) {
    this.kill()
    const start = Date.now()
    const end = endTime ? readTime(endTime) : start + (limitTime ? readDuration(limitTime) : countdownTime * 1000)
    if (Number.isNaN(end)) console.error('time传参格式有误')
    this.repetition = setInterval(() => {
      // a sleeping phone skips ticks, so they are counted by the clock
      const ticks = Math.round((Date.now() - start) / 1000)
      const clock = start + (ticks - 1) * 1000
      if (clock <= end) return counting?.(timeLeft((end - clock) / 1000))
      this.kill()
      timeOver?.()
    }, 1000)
  }

  kill() {
    clearInterval(this.repetition)
  }
}
