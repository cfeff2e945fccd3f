import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** What was paid at the till of a hospital. Amounts are yuan. */
export interface StoreBill {
  userId: string
  orderNumber: string
  orgId: string
  orgName: string
  createdDate: string
  totalAmount: number
  actulyPayed: number
}

const bill = (orderNumber: string, createdDate: string, totalAmount: number, actulyPayed = totalAmount) => ({
  userId: LIN,
  orderNumber,
  orgId: 'TV0001',
  orgName: 'Tavro宠物医院（望川店）',
  createdDate,
  totalAmount,
  actulyPayed,
})

export const storeBills = table<StoreBill>('storeBills', () => [
  // the full hour never lies in the future or on the day before
  bill('XF2026001', timeText(time().startOf('hour')), 168),
  bill('XF2025310', timeText(time().subtract(26, 'day')), 320, 288),
])
