import type { Id } from '@/utils/wire'
import type { GatewayReply } from '@/utils/appRequest'
import { dateText } from '@/utils/dates'
import { getServiceCardListApi } from '@/utils/services/serviceCard'

/** A prepaid package or card of the hospitals. */
export interface ServiceCardBatch {
  /** names it in requests */
  batchCode: string
  ensureCode?: string
  categoryName?: string
  cardType?: number
  batchStatus?: number
  hospitalName?: string
  startDate?: string
  expiryDate?: string
  refundCardDate?: string
  petName?: string
  /** the mall's order that sold it */
  orderId?: Id
  /** the user has bought that order themselves */
  showOrderBtn?: boolean
}

const kinds: Record<number, string | undefined> = {
  1: '保障卡',
  2: '会员年卡',
  3: '员工卡',
  5: '会员预售',
  6: '团餐',
  7: '健康订阅',
  8: '会员打折',
}
const states: Record<number, string | undefined> = {
  0: '待生效',
  1: '正常',
  2: '已过期',
  3: '已退卡',
  4: '冻结',
  5: '已结束',
  6: 'POS机未支付',
}
const REFUNDED = 3
export const INVALID = [2, REFUNDED]
export const VALID = [0, 1]
export const ALL_KINDS = [5, 1, 7, 2]

export const stateText = ({ batchStatus = NaN }: ServiceCardBatch) => states[batchStatus] ?? ''
const tones: Record<number, 'due' | 'going' | undefined> = { 0: 'going', 1: 'going', 6: 'due' }
/** How the label of a card looks. */
export const stateTone = ({ batchStatus = NaN }: ServiceCardBatch) => tones[batchStatus]
export const isInvalid = ({ batchStatus = NaN }: ServiceCardBatch) => INVALID.includes(batchStatus)
/** "会员年卡详情", and not "会员年卡卡详情". */
export const detailTitle = (card?: ServiceCardBatch) =>
  `${(kinds[card?.cardType ?? NaN] ?? '').replace(/卡$/, '')}卡详情`

const dayOf = (time?: string) => dateText(time) || '–'

/** What a card tells of itself, as pairs of label and value. */
export function cardFacts(card: ServiceCardBatch): [string, string][] {
  const isRefunded = card.batchStatus === REFUNDED
  return [
    [isRefunded ? '退卡医院' : '办卡医院', card.hospitalName || '–'],
    isRefunded
      ? ['退卡时间', dayOf(card.refundCardDate)]
      : ['有效期', `${dayOf(card.startDate)} 至 ${dayOf(card.expiryDate)}`],
  ]
}

interface Wish {
  cardTypeList: number[]
  batchStatusList: number[]
  pageIndex: number
  pageSize?: number
}
export const askForCards = (wish: Wish) =>
  getServiceCardListApi<GatewayReply<{ result?: ServiceCardBatch[] | null; total?: number } | null>>({
    pageSize: 10,
    ...wish,
  })
