import type { ServiceCardBatch as SentCard } from '@/app/center/service-card/cards'
import { newId, table, time, timeText } from '../core/state'
import { findHospital } from './hospitals'
import { type MallVrOrder, vrOrders } from './orders'
import { LIN } from './users'

/** A prepaid package or card of a hospital. */
export interface ServiceCardBatch extends SentCard {
  userId: string
  batchCode: string
  ensureCode: string
  categoryName: string
  /** 1 protection, 2 year card, 5 presale, 7 health subscription */
  cardType: number
  /** 0 pending, 1 normal, 2 expired, 3 returned, 4 frozen, 5 ended, 6 unpaid */
  batchStatus: number
  hospitalName: string
  startDate: string
  expiryDate: string
  refundCardDate: string
  petName: string
  /** the mall's order that sold it */
  orderId: string
  /** none of its rights was used yet */
  isNew?: true
}

const card = (code: string, categoryName: string, cardType: number, batchStatus: number, petName = '', order = '') => ({
  userId: LIN,
  batchCode: `PC${code}`,
  ensureCode: `TV${code}`,
  categoryName,
  cardType,
  batchStatus,
  hospitalName: findHospital('BJ001')!.name,
  startDate: timeText(time().subtract(60, 'day')),
  expiryDate: timeText(batchStatus === 2 ? time().subtract(2, 'day') : time().add(305, 'day')),
  refundCardDate: batchStatus === 3 ? timeText(time().subtract(12, 'day')) : '',
  petName,
  orderId: order,
})

export const serviceCards = table<ServiceCardBatch>('serviceCards', () => [
  card('20230501', '爱宠健康保障卡', 1, 1, '糯米'),
  card('20230502', '洗澡十次卡', 5, 1, '', '4108'),
  card('20230503', '全年健康守护卡', 2, 0, '可乐'),
  card('20230504', '狗狗健康订阅', 7, 4, '可乐'),
  card('20220411', '驱虫健康订阅', 7, 2, '糯米'),
  card('20220412', '体检年卡', 2, 3),
  card('20220413', '洗护套餐', 5, 5),
])

const holds = (code: string) => (order: MallVrOrder) => order.code_list.some(({ vr_code }) => vr_code === code)

/** The card that came out of a redeem code, once that was used in a hospital. */
export function batchOfCode(code: string) {
  const order = vrOrders.find(holds(code))
  const isUsed = order?.code_list.some(({ vr_code, vr_state }) => vr_code === code && vr_state === '1')
  return isUsed ? serviceCards.find(({ orderId }) => orderId === String(order!.order_id)) : undefined
}

/** The buyer of a card for several visits gets it with the code of their order. */
export const issueServiceCard = ({ order_id, goods_name, userId }: MallVrOrder) =>
  void serviceCards.unshift({
    ...card(String(newId()), goods_name, 5, 1, '', String(order_id)),
    userId,
    startDate: timeText(),
    expiryDate: timeText(time().add(1, 'year')),
    isNew: true,
  })
