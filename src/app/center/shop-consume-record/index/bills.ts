import { dateText } from '@/utils/dates'
import type { Id } from '@/utils/wire'

/** A payment or a refund at the till of a hospital, in yuan. */
export interface StoreBill {
  orgName?: string
  actulyPayed?: Id
  createdDate?: string
  orderNumber?: string
  rmaAmount?: Id
  rmaDate?: string
  rmaNumber?: string
}
export type BillKind = 'payed' | 'refund'

/** What the kinds of bills differ in. */
export const kinds = {
  payed: {
    type: 0,
    none: '还没有消费记录',
    read: ({ actulyPayed, createdDate, orderNumber }: StoreBill) => ({
      amount: actulyPayed,
      time: createdDate,
      id: orderNumber,
      sign: '-',
    }),
  },
  refund: {
    type: 1,
    none: '还没有退款记录',
    read: ({ rmaAmount, rmaDate, rmaNumber }: StoreBill) => ({
      amount: rmaAmount,
      time: rmaDate,
      id: rmaNumber,
      sign: '+',
    }),
  },
}

const DAY = 24 * 3600 * 1000
const PATTERN = 'YYYY-MM-DD HH:mm:ss'

/** Periods by the number of their days; the last one has no bounds. */
export const periods = [
  { text: '近3月', value: 90 },
  { text: '近6月', value: 180 },
  { text: '全部', value: 0 },
]

export const datesOf = (days: number, now = Date.now()) =>
  days
    ? { startDate: dateText(new Date(now - days * DAY), PATTERN), endDate: dateText(new Date(now), PATTERN) }
    : { startDate: '', endDate: '' }
