/** What the user has decided about a record: it is theirs, it is not, or nothing yet. */
export const relation = { OWN: 1, NOT_MINE: 0, OPEN: -1 } as const

const isRecorded = (value: unknown) => value !== undefined && value !== null && value !== ''

/** The distinct values of each field, without empty ones, in the order of the records. */
export const findDiff = <Row extends object, Name extends keyof Row>(rows: Row[], names: Name[]) =>
  names.map(name => ({ name, values: [...new Set(rows.map(row => row[name]).filter(isRecorded))] }))
