import { parseJson } from '@/platform/json'
import { field } from '@/utils/appRequest/outcomes'

interface Equity {
  equity_name: string
  /** the level of the user has it */
  is_select?: unknown
  /** pictures by level, as JSON text */
  icon?: string
}

/** What the member levels grant; `data` holds the levels by their number. */
export interface MemberIndex {
  level_id: number
  data: Record<number, { equity_list?: Equity[] | null } | undefined>
}

/** The picture that an equity has at a level; the services send the levels as a list or as a map. */
function pictureAt(level: number, icons?: string) {
  try {
    const levels: unknown = parseJson(icons || '[]')
    const isOwn = (entry: unknown) => Number(field(entry, 'level_id')) === level
    const own: unknown = Array.isArray(levels) ? levels.find(isOwn) : field(levels, String(level))
    return String(field(own, 'icon') ?? '')
  } catch {
    return ''
  }
}

/** The equities that the user's level grants, two by two; nothing when the answer does not know the level. */
export function equityPages({ level_id, data }: MemberIndex) {
  const level = data?.[level_id]
  if (!level) return undefined
  const granted = (level.equity_list ?? [])
    .filter(equity => equity.is_select)
    .map(({ equity_name, icon }) => ({ equity_name, icon: pictureAt(level_id, icon) }))
  return Array.from({ length: Math.ceil(granted.length / 2) }, (_, page) => granted.slice(page * 2, page * 2 + 2))
}
