import { usePagedList } from '@/hooks/usePagedList'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { figureText } from '@/utils/money'

/** A movement on a card. Amounts are yuan. */
export interface CardBalanceChange {
  operate_type: number | string
  corpus_change: number
  present_change: number
  corpus_after_change: number
  present_after_change: number
  occur_time: string
}

interface RecordReply {
  data: CardBalanceChange[] | null
  data_count: number
}

const CONSUMED = 3
const SIZE = 20

/** "-￥10/￥0": what moved on the principal and on the gift balance. */
export function changeText({ operate_type, corpus_change, present_change }: CardBalanceChange) {
  const sign = Number(operate_type) === CONSUMED ? '-' : '+'
  return [corpus_change, present_change].map(amount => `${Number(amount) ? sign : ''}￥${figureText(amount)}`).join('/')
}

/** The movements of a card, the newest first. */
export const useCardRecords = (cardId: () => string | number | undefined) =>
  usePagedList(
    page => {
      const query = { card_id: cardId(), page_index: page, page_size: SIZE }
      return $http.scrm.post<RecordReply>($api.valueCardRecord, query)
    },
    { read: ({ data, data_count }: RecordReply) => ({ rows: data, total: data_count }) },
  )
