import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** A prepaid package or card of a hospital. */
export interface ServiceCardBatch {
  userId: string
  batchCode: string
  ensureCode: string
  categoryName: string
  /** 1 protection, 2 year card, 5 presale, 7 health subscription */
  cardType: number
  /** 0 pending, 1 normal, 2 expired, 3 returned, 4 frozen, 5 ended */
  batchStatus: number
  hospitalName: string
  startDate: string
  expiryDate: string
  refundCardDate: string
  petName: string
  /** the mall's order that sold it */
  orderId: string
}

const card = (code: string, categoryName: string, cardType: number, batchStatus: number, petName = '') => ({
  userId: LIN,
  batchCode: `PC${code}`,
  ensureCode: `TV${code}`,
  categoryName,
  cardType,
  batchStatus,
  hospitalName: 'Tavro宠物医院（望京店）',
  startDate: timeText(time().subtract(60, 'day')),
  expiryDate: timeText(batchStatus === 2 ? time().subtract(2, 'day') : time().add(305, 'day')),
  refundCardDate: '',
  petName,
  orderId: '',
})

export const serviceCards = table<ServiceCardBatch>('serviceCards', () => [
  card('20230501', '爱宠健康保障卡', 1, 1, '糯米'),
  card('20230502', '洗护套餐 10 次', 5, 1),
  card('20220411', '驱虫健康订阅', 7, 2, '糯米'),
])
