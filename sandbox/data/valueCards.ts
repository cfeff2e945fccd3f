import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** A stored-value card of a hospital. Amounts are yuan. */
export interface ValueCard {
  userId: string
  card_id: number
  card_name: string
  card_number: string
  corpus_balance: number
  present_balance: number
  create_time: string
  expiry_date: string
  /** valid in all hospitals */
  chained: boolean
  org_id: string
  org_name: string
}

export const valueCards = table<ValueCard>('valueCards', () => [
  {
    userId: LIN,
    card_id: 7001,
    card_name: '连锁储值卡',
    card_number: '8800 2023 7001',
    corpus_balance: 1280.5,
    present_balance: 120,
    create_time: timeText(time().subtract(120, 'day')),
    expiry_date: timeText(time().add(2, 'year')),
    chained: true,
    org_id: 'TV0001',
    org_name: 'Tavro宠物医院（望京店）',
  },
])
