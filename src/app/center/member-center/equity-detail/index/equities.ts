/*
 * Loads the member equities and the level names side by side and turns them into entries that are
 * ready to show. `loadEquities` hands both lists to `readEquities`, which ranks, sorts and maps
 * them; a list that arrives as null counts as empty.
 */
import { readEquityName } from '@/domain/member/levels'
import type { Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import { filePath } from '@/utils/images/paths'
import { getEquityDetailApi, getLevelList } from '@/utils/services/member'

interface SentEquity {
  id: number
  equity_name?: string
  equity_info?: string
  equity_rules?: string
  /** numbers of levels, separated and perhaps surrounded by commas */
  equity_level?: string
}
interface LevelName {
  level_id: number
  level_name: string
}

export interface MemberEquity {
  id: number
  name: string
  icon?: string
  info: string
  rules: string
  /** "V2 白银会员" */
  levels: string[]
}

/** The last id that has a picture. */
const LAST_PICTURE = 17

/**
 * The filter drops the empty pieces that outer commas leave: ",2,3," gives "2" and "3".
 */
const levelsOf = ({ equity_level }: SentEquity) => (equity_level ?? '').split(',').filter(Boolean)

/** The equities of the level `own` come first, those that are not available yet last. */
export function readEquities(equities: SentEquity[], names: LevelName[], own?: string): MemberEquity[] {
  // The own level is tested first, so an equity of that level ranks 0 even if it is still to come.
  function rankOf(equity: SentEquity) {
    if (own !== undefined && levelsOf(equity).includes(own)) return 0
    return readEquityName(equity.equity_name).isComing ? 2 : 1
  }
  // `sort` works in place, so it gets a copy; it is stable, so equal ranks keep the order sent.
  return [...equities]
    .sort((a, b) => rankOf(a) - rankOf(b))
    .map(equity => ({
      id: Number(equity.id),
      name: readEquityName(equity.equity_name).name,
      icon: equity.id <= LAST_PICTURE ? `${filePath}/tavro/center/member/icon-equity-${equity.id}.png` : undefined,
      info: equity.equity_info ?? '',
      rules: equity.equity_rules ?? '',
      levels: levelsOf(equity).map(id => {
        // `id` is text from the split, so the numeric `level_id` is converted before the strict
        // comparison.
        const name = names.find(({ level_id }) => String(level_id) === id)?.level_name ?? ''
        return `V${id} ${name}`.trim()
      }),
    }))
}

export async function loadEquities(own?: string) {
  const [names, equities] = await Promise.all([
    demand(getLevelList<{ list?: LevelName[] | null }>()),
    demand(getEquityDetailApi<Reply<SentEquity[] | null>>()),
  ])
  return readEquities(equities.data ?? [], names.list ?? [], own)
}
