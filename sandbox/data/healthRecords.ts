/*
 * Keeps the changes of health value as a table of records and adds one when a member completes a
 * task. The starting rows all belong to one member and come from three small builders, for online
 * orders, visits to a shop and tasks, plus one deduction written out in full. A reward changes
 * both the user's total and this table.
 */
import type { HealthValueRecord as SentRecord } from '@/app/center/member-center/health-value-detail/index/records'
import { table, time, timeText } from '../core/state'
import { LIN, type User } from './users'

/** A change of a user's health value, which decides the member level. */
interface HealthRecord extends SentRecord {
  userId: string
}

export const healthRecords = table<HealthRecord>('healthRecords', () => {
  const at = (daysAgo: number) => time().subtract(daysAgo, 'day').format('YYYY-MM-DDTHH:mm:ss+08:00')
  // Eight tenths of the yuan paid count, rounded: 79 gives 63.2, so 63, and 1205 gives 964.
  const online = (daysAgo: number, order_sn: string, amount: number, type = 1) => ({
    userId: LIN,
    type,
    health_type: 1,
    health_val: Math.round(amount * 0.8),
    pay_time: at(daysAgo),
    order_sn,
    pay_amount: amount.toFixed(2),
    refund_amount: '0.00',
  })
  const inStore = (daysAgo: number, shop_name: string, amount: number) => ({
    userId: LIN,
    type: 1,
    health_type: 2,
    health_val: Math.round(amount * 0.8),
    pay_time: at(daysAgo),
    shop_name,
    pay_amount: amount.toFixed(2),
    refund_amount: '0.00',
  })
  const task = (daysAgo: number, content: string, health_val: number) => ({
    userId: LIN,
    type: 1,
    health_type: 3,
    health_val,
    create_time: at(daysAgo),
    content,
  })
  // Rows run from newest to oldest. The loss of 310 is stored as a positive number; its `type` 2
  // tells it from a gain.
  return [
    online(2, '6000000000005102', 79, 3),
    task(3, '看完一个养宠视频', 5),
    online(23, '6000000000005103', 168),
    inStore(41, 'Tavro望川中心医院', 890),
    task(42, '评价一笔订单', 10),
    inStore(70, 'Tavro花坞分院', 268),
    online(96, '6000000000005087', 1205),
    {
      userId: LIN,
      type: 2,
      health_type: 4,
      health_val: 310,
      effect_time: at(150),
      content: '会员等级到期，健康值减少20%',
    },
    online(170, '6000000000005012', 420),
    inStore(210, 'Tavro花坞分院', 99),
    task(211, '测一测哪种猫适合你', 5),
    inStore(260, 'Tavro望川中心医院', 560),
  ]
})

/** Adds the reward of a task to a member's health value. */
export function gainHealth(user: User, health_val: number, content: string) {
  // The total is stored apart from the records, so both must change together.
  user.healthValue += health_val
  const create_time = timeText()
  // Goes to the front to keep the newest record first.
  healthRecords.unshift({ userId: user.userId, type: 1, health_type: 3, health_val, create_time, content })
}
