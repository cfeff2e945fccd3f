import { filePath } from '@/utils/images/paths'
import type { Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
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

const COMING = '（即将上线）'
/** There are pictures for this many. */
const PICTURES = 17

const levelsOf = ({ equity_level }: SentEquity) => (equity_level ?? '').split(',').filter(Boolean)

/** Those of the given level come first, those still to come last. */
export function readEquities(equities: SentEquity[], names: LevelName[], own?: string): MemberEquity[] {
  const rank = (equity: SentEquity) =>
    own !== undefined && levelsOf(equity).includes(own) ? 0 : equity.equity_name?.includes('即将上线') ? 2 : 1
  return [...equities]
    .sort((a, b) => rank(a) - rank(b))
    .map(equity => ({
      id: Number(equity.id),
      name: (equity.equity_name ?? '').replace(COMING, ''),
      icon: equity.id <= PICTURES ? `${filePath}/tavro/center/member/icon-equity-${equity.id}.png` : undefined,
      info: equity.equity_info ?? '',
      rules: equity.equity_rules ?? '',
      levels: levelsOf(equity).map(id => {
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
