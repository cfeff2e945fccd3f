/** The first year of the groups. */
const FIRST_YEAR = 2022

const choices = (from: number, to: number, unit: string) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, index) => ({
    text: `${from + index}${unit}`,
    value: from + index,
  }))

export const yearsUntil = (now: Date) => choices(FIRST_YEAR, now.getFullYear(), '年')

/** The months of a year so far. */
export const monthsOf = (year: number, now: Date) =>
  choices(1, year === now.getFullYear() ? now.getMonth() + 1 : 12, '月')
