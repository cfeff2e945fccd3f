import { usePagedList } from '@/hooks/usePagedList'
import type { MallReply } from '@/utils/appRequest'
import { demand, readReply } from '@/utils/askFor'
import { getIsVrCardBuyer } from '@/utils/services/mall'
import { ALL_KINDS, askForCards, INVALID, type ServiceCardBatch, VALID } from '../../cards'

/** Sale cards of members come in two kinds. */
export const filters = [
  { title: '全部', type: 0, cardTypeList: ALL_KINDS },
  { title: '会员预售', type: 5, cardTypeList: [5, 9] },
  { title: '保障卡', type: 1, cardTypeList: [1] },
  { title: '健康订阅', type: 7, cardTypeList: [7] },
  { title: '会员年卡', type: 2, cardTypeList: [2] },
]

/** A card may have come as a present: only its buyer may look at the order. */
async function withOrderButton(card: ServiceCardBatch): Promise<ServiceCardBatch> {
  if (!card.orderId) return card
  const call = getIsVrCardBuyer<MallReply<unknown>>({ order_id: card.orderId }, { hideError: true })
  const [, reply] = await readReply(call)
  return { ...card, showOrderBtn: String(reply?.datas) === '1' }
}

/** The user's cards of the chosen kinds, page by page: those that hold, or those that no longer do. */
export const useCards = (kinds: () => number[], invalid: boolean) =>
  usePagedList<ServiceCardBatch>(
    async pageIndex => {
      const batchStatusList = invalid ? INVALID : VALID
      const { result } = await demand(askForCards({ pageIndex, cardTypeList: kinds(), batchStatusList }))
      const rows = await Promise.all((result?.result ?? []).map(withOrderButton))
      return { rows, total: result?.total }
    },
    { key: ({ batchCode }) => batchCode },
  )
