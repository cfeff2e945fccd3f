import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** Goods that a user has added to their favourites, or has looked at; the newest last. */
interface Mark {
  userId: string
  sku: number
  at: string
}
const marks = (skus: number[]) =>
  skus.map((sku, index) => ({ userId: LIN, sku, at: timeText(time().subtract(skus.length - index, 'day')) }))

export const favourites = table<Mark>('favourites', () => marks([212301, 200901, 244801, 210101]))
export const footprints = table<Mark>('footprints', () => marks([212301, 220201, 251601, 200101, 210101]))
