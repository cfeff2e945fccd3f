import { type MemberIndex, readEquityName } from '@/domain/member/levels'
import { parseJson } from '@/platform/json'
import type { Id } from '@/utils/wire'
import { dateText } from '@/utils/dates'

/** Something that a level gives, or does not give yet. */
export interface EquityCell {
  id: Id
  name: string
  isGranted: boolean
  isComing: boolean
  icon: string
}
export interface Level {
  level_id: number
  name: string
  /** lowest health value of the level */
  from: number
  background: string
  equities: EquityCell[]
}
export interface Growth {
  level: number
  /** last day of the level; empty when it does not end */
  until: string
  value: number
  levels: Level[]
}

interface SentEquity {
  id: Id
  equity_name?: string
  is_select?: unknown
  /** a JSON text: a picture for each level that has the equity, and one with −1 for all others */
  icon?: string
}
interface SentLevel {
  level_id: number
  level_name?: string
  health_val?: number
  background?: string
  equity_list?: SentEquity[] | null
}
export type SentGrowth = MemberIndex & { user_level_etime?: number; data?: SentLevel[] | null }

function pictureOf({ icon, is_select }: SentEquity, level: number) {
  try {
    const pictures = parseJson(icon || '[]') as { level_id: number; icon?: string }[]
    return pictures.find(({ level_id }) => level_id === (is_select ? level : -1))?.icon ?? ''
  } catch {
    return ''
  }
}

/** Granted equities come first, those that are not available yet last. */
function rankOf({ isGranted, isComing }: EquityCell) {
  if (isGranted) return 0
  return isComing ? 2 : 1
}

const readLevel = ({ level_id, level_name = '', health_val = 0, background = '', equity_list }: SentLevel): Level => ({
  level_id,
  name: level_name,
  from: health_val,
  background,
  equities: (equity_list ?? [])
    .map(equity => ({
      id: equity.id,
      ...readEquityName(equity.equity_name),
      isGranted: Boolean(equity.is_select),
      icon: pictureOf(equity, level_id),
    }))
    .sort((a, b) => rankOf(a) - rankOf(b)),
})

/** The user's level among all levels; undefined for a reply that holds only an error message. */
export function readGrowth({ msg, data, level_id = 0, health_val = 0, user_level_etime }: SentGrowth) {
  if (msg || !data) return undefined
  return { level: level_id, value: health_val, until: dateText(user_level_etime), levels: data.map(readLevel) }
}

/** The index of the user's level; a level missing from the list counts as the highest. */
export function placeOf({ level, levels }: Growth) {
  const place = levels.findIndex(({ level_id }) => level_id === level)
  return place < 0 ? Math.max(0, levels.length - 1) : place
}

/** The progress that the card of a level shows: a text, and for the user's own level a bar filled by eighths. */
export function progressOf({ level, value, levels }: Growth, place: number): { hint: string; fill?: number } {
  const { level_id, from } = levels[place]!
  const next = levels[place + 1]
  if (level > level_id) return { hint: '已超越该等级' }
  if (level < level_id) return { hint: `还需${Math.max(0, from - value)}健康值可升级到V${level_id}` }
  if (!next) return { hint: '已达到最高等级' }
  const missing = Math.max(0, next.from - value)
  const hint = `还需${missing}健康值可升级到V${next.level_id}`
  if (!missing) return { hint, fill: 1 }
  // any progress shows, and the bar never looks full before the level is reached
  const done = Math.max(0, value - from) / (next.from - from)
  return { hint, fill: Math.min(7, Math.ceil(done * 8)) / 8 }
}

/** A health value shortened for a narrow space: 12345 is "1w+". */
export function shortValue(value: number | string | undefined) {
  const text = String(value || 0)
  const { length } = text.split('.')[0]!
  if (length >= 8) return '富豪'
  return length >= 5 ? `${text.slice(0, length - 4)}w+` : text
}

/** The colours of a level's card: two levels share one set, and all from V6 on have the last. */
export const tierOf = (level: number) => Math.min(4, Math.floor(level / 2) + 1)
