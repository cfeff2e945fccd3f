/** A member level; its number is its index in the list. */
export interface MemberLevel {
  level_id: number
  level_icon?: string
  /** lowest health value of the level */
  health_val?: number
  equity_list?: { is_select?: unknown }[] | null
}

/** The member service's reply: the user's level and health value, and all levels. */
export interface MemberIndex {
  level_id?: number
  health_val?: number
  data?: MemberLevel[] | null
  /** only on a failure */
  msg?: string
}

/** The user's own level. */
export interface LevelRecord {
  level_id: number
  health_val: number
  equity_num: number
  level_icon: string
}

/** The index of the user's level; a level missing from the list counts as the highest. */
export function levelIndex({ level_id = 0, data }: MemberIndex) {
  const levels = data ?? []
  return levels.some(level => level.level_id === level_id) ? level_id : (levels.at(-1)?.level_id ?? 0)
}

export function levelRecord(index: MemberIndex): LevelRecord {
  const level = index.data?.[levelIndex(index)]
  return {
    level_id: index.level_id ?? 0,
    health_val: index.health_val ?? 0,
    equity_num: (level?.equity_list ?? []).filter(({ is_select }) => is_select).length,
    level_icon: level?.level_icon ?? '',
  }
}

/** The lowest health values of the user's level and of the next; for the top level both are its own. */
export function levelSpan(levels: MemberLevel[], index: number) {
  const own = levels[index]?.health_val
  const from = own !== undefined && own >= 0 ? own : (levels.at(-1)?.health_val ?? 0)
  return { from, to: levels[index + 1]?.health_val || (own ?? from) }
}

/** An equity's name without the note that it is not available yet. */
export const readEquityName = (name = '') => ({
  name: name.replace('（即将上线）', ''),
  isComing: name.includes('即将上线'),
})

/** How much is missing to the next level, and how much of the bar is filled. */
export function levelProgress(value: number, { from, to }: ReturnType<typeof levelSpan>) {
  const needed = Math.max(0, to - value)
  if (!needed) return { needed, fill: 1 }
  if (value <= from) return { needed, fill: 0 }
  // the bar grows by eighths, and never looks full before the level is reached
  const eighths = Math.ceil(((value - from) / (to - from)) * 8) - 1
  return { needed, fill: Math.max(1, eighths) / 8 }
}
