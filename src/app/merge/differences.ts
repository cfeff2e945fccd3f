/** What somebody said of a record: it is theirs, it is not, or nothing yet. */
export const relation = { OWN: 1, NOT_MINE: 0, OPEN: -1 } as const

const isKnown = (value: unknown) => value !== undefined && value !== null && value !== ''

/** The distinct values that records hold for each field, in their order. Where nothing is recorded, nothing differs. */
export const findDiff = <Row extends object, Name extends keyof Row>(rows: Row[], names: Name[]) =>
  names.map(name => ({ name, values: [...new Set(rows.map(row => row[name]).filter(isKnown))] }))
