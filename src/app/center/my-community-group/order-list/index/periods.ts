import { localTime } from '@/utils/localTime'

/** The first year of the groups. */
const FIRST_YEAR = 2022

const choices = (from: number, to: number, unit: string) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, index) => ({
    text: `${from + index}${unit}`,
    value: from + index,
  }))

export const thisMonth = () => {
  const [year = 0, month = 0] = localTime().split('-').map(Number)
  return { year, month }
}
export type Period = ReturnType<typeof thisMonth>

export const yearsUntil = ({ year }: Period) => choices(FIRST_YEAR, year, '年')

/** The months of a year so far. */
export const monthsOf = (year: number, now: Period) => choices(1, year === now.year ? now.month : 12, '月')
