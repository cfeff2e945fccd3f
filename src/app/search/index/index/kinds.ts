import { filterType } from '@/store/search'
import type { PageLinkStep, SearchFilter } from '@/store/types'

/** What a search can look for. */
export interface SearchKind {
  kind: SearchFilter
  name: string
  /** how soon the goods come */
  note?: string
  /** as the row under the search field calls it */
  short: string
  /** step of the user's way to an order */
  step?: PageLinkStep
}

export const kinds: SearchKind[] = [
  { kind: filterType.ALL, name: '全部', short: '', step: { id: 6, title: '搜索-全部' } },
  { kind: filterType.LOCAL, name: '同城', note: '1小时达', short: '同城', step: { id: 7, title: '搜索-同城' } },
  { kind: filterType.MALL, name: '商城', note: '最快次日达', short: '商城', step: { id: 8, title: '搜索-商城' } },
  { kind: filterType.SERVICE, name: '到店服务', short: '服务/卡', step: { id: 9, title: '搜索-到店服务' } },
  { kind: filterType.HOSPITAL, name: '医院', short: '医院' },
  { kind: filterType.DOCTOR, name: '医生', short: '医生' },
]

export const isKind = (text?: string): text is SearchFilter => kinds.some(({ kind }) => kind === text)
