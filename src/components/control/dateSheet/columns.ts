export type DatePart = 'year' | 'month' | 'day' | 'hour' | 'minute'

const parts: DatePart[] = ['year', 'month', 'day', 'hour', 'minute']
const units = ['年', '月', '日', '时', '分']

/** The parts of a date text: "2026-05-06 07:08" gives [2026, 5, 6, 7, 8]. */
export const datePartsOf = (text: string) => (text.match(/\d+/g) ?? []).map(Number).slice(0, parts.length)

const twoDigits = (part: number) => String(part).padStart(2, '0')

export function dateTextOf([year, ...rest]: number[]) {
  const [month, day, hour, minute] = rest.map(twoDigits)
  const date = [year, month, day].filter(part => part !== undefined).join('-')
  return hour === undefined ? date : `${date} ${hour}:${minute ?? '00'}`
}

/** First and last value that a part has by the calendar. */
function calendarRange(index: number, [year = 0, month = 1]: number[]): [number, number] {
  if (index === 0) return [0, 9999]
  if (index === 1) return [1, 12]
  if (index === 2) return [1, new Date(year, month, 0).getDate()]
  return [0, index === 3 ? 23 : 59]
}

/** Whether one date lies before another, as far as both are given. */
function isBefore(date: number[], other: number[]) {
  const differing = date.findIndex((part, index) => other[index] !== undefined && part !== other[index])
  return differing >= 0 && date[differing]! < other[differing]!
}

/**
 * The columns of a date wheel, down to the part `last`, and the date that they show: the wanted one, or the nearest to
 * it that the calendar has between `min` and `max`.
 */
export function dateColumns(wanted: number[], min: number[], max: number[], last: DatePart) {
  let nearest = wanted
  if (isBefore(wanted, min)) nearest = min
  else if (isBefore(max, wanted)) nearest = max
  const date: number[] = []
  const columns: { text: string; value: number }[][] = []
  let atMin = true
  let atMax = true
  for (let index = 0; index <= parts.indexOf(last); index++) {
    let [from, to] = calendarRange(index, date)
    if (atMin) from = Math.max(from, min[index] ?? from)
    if (atMax) to = Math.min(to, max[index] ?? to)
    const value = Math.max(from, Math.min(nearest[index] ?? from, to))
    atMin &&= value === min[index]
    atMax &&= value === max[index]
    date.push(value)
    columns.push(
      Array.from({ length: Math.max(1, to - from + 1) }, (_, step) => {
        const entry = from + step
        return { text: `${index ? twoDigits(entry) : entry}${units[index]}`, value: entry }
      }),
    )
  }
  return { date, columns }
}
