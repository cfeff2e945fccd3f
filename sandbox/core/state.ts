import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)

interface Kept {
  rows: unknown[]
  seed: () => unknown[]
  /** the first rows as text, and when they were made */
  first: string
  at: number
  code: symbol
}

interface Memory {
  tables: Map<string, Kept>
  /** how far the sandbox's clock is ahead, in ms */
  ahead: number
  serial: number
}

/*
 * The data survives a reload of the sandbox's code, so that saving a file does not sign users out. Only tables whose
 * seed has changed start anew.
 */
const memory = ((globalThis as { sandboxMemory?: Memory }).sandboxMemory ??= {
  tables: new Map(),
  ahead: 0,
  serial: 900000,
})
const code = Symbol('this load of the code')
/** The time at which the clock stands still while a seed is written, so that two texts of one seed are equal. */
let stopped: number | undefined

/** The sandbox's clock in ms. */
export const now = () => stopped ?? Date.now() + memory.ahead

/** The sandbox's time as the services write it, that of China: `time().add(3, 'day').format('YYYY-MM-DD')`. */
export const time = (at = now()) => dayjs.utc(at).utcOffset(8)

/** A time text of a service: `2026-03-01 10:00:00`. */
export const timeText = (at = time()) => at.format('YYYY-MM-DD HH:mm:ss')

/** A time text of a service, in ms. */
export const readTime = (text: string) => Date.parse(`${text.replace(' ', 'T')}+08:00`)

const changes: (() => void)[] = []
/** Says what becomes of records without anybody's doing, such as the end of an order that nobody pays. */
export const asTimePasses = (change: () => void) => void changes.push(change)

/** Brings all records up to date. It happens before each call, so that every list and page tells the same. */
export function letTimePass() {
  for (const change of changes) change()
}

/** Moves the clock forward; without units it shows the real time again. */
export function moveClock(units: Record<string, number> = {}) {
  let moved = dayjs(0)
  for (const [unit, amount] of Object.entries(units)) moved = moved.add(amount, unit as 'day')
  memory.ahead = Object.keys(units).length ? memory.ahead + moved.valueOf() : 0
  letTimePass()
}

/** An id that no record has yet. */
export const newId = () => ++memory.serial

const textAt = (seed: () => unknown[], at: number) => {
  stopped = at
  try {
    return JSON.stringify(seed())
  } finally {
    stopped = undefined
  }
}

function fill(name: string, seed: () => unknown[], rows: unknown[] = []) {
  // times are told in seconds: what is made from now on is newer than the seed's records
  const at = now() - 1000
  const first = textAt(seed, at)
  rows.splice(0, rows.length, ...(JSON.parse(first) as unknown[]))
  memory.tables.set(name, { rows, seed, first, at, code })
  return rows
}

/**
 * A list of records that a reset puts back to its seed. It is an ordinary array: find, push, sort and change its
 * records as you like, but keep the array itself.
 */
export function table<T extends object>(name: string, seed: () => T[] = () => []): T[] {
  const kept = memory.tables.get(name)
  if (kept?.code === code) throw new Error(`There are two tables "${name}".`)
  if (!kept || textAt(seed, kept.at) !== kept.first) return fill(name, seed, kept?.rows) as T[]
  Object.assign(kept, { seed, code })
  return kept.rows as T[]
}

/** Removes the records that fit; true if there were any. */
export function remove<T>(rows: T[], fits: (row: T) => boolean) {
  const left = rows.filter(row => !fits(row))
  const removed = left.length < rows.length
  rows.splice(0, rows.length, ...left)
  return removed
}

/** Puts the clock and all tables back to their beginning. */
export function reset() {
  memory.ahead = 0
  memory.serial = 900000
  for (const [name, { seed, rows }] of memory.tables) fill(name, seed, rows)
}
