import type { Id } from '@/utils/wire'
import { figureText } from '@/utils/money'

/** A change of the health value. */
export interface HealthValueRecord {
  /** 1 gained, 2 spent, 3 gained but not counted yet */
  type: number
  /** 1 an order online, 2 a purchase in a store, 3 a task, 4 a level that ended */
  health_type: number
  health_val?: Id
  pay_time?: string
  order_sn?: string
  shop_name?: string
  /** yuan */
  pay_amount?: Id
  refund_amount?: Id
  create_time?: string
  effect_time?: string
  /** the task, or the reason */
  content?: string
}

const SPENT = 2
const FROZEN = 3
const causes: Record<number, string | undefined> = { 1: '线上消费', 2: '线下消费', 3: '做升级任务', 4: '会员等级失效' }

/** Some times come in the ISO format. */
const timeOf = (time = '') => time.replace('T', ' ').replace('+08:00', '')
const yuan = (amount?: Id) => `¥${figureText(amount)}`

function factsOf(record: HealthValueRecord): [label: string, value: string][] {
  const paid: [string, string][] = [
    ['实际支付', yuan(record.pay_amount)],
    ['退款金额', yuan(record.refund_amount)],
  ]
  switch (record.health_type) {
    case 1:
      return [['支付时间', timeOf(record.pay_time)], ['订单编号', record.order_sn ?? ''], ...paid]
    case 2:
      return [['支付时间', timeOf(record.pay_time)], ['消费门店', record.shop_name ?? ''], ...paid]
    case 3:
      return [
        ['获取时间', timeOf(record.create_time)],
        ['任务名称', record.content ?? ''],
      ]
    case 4:
      return [
        ['消耗时间', timeOf(record.effect_time)],
        ['消耗原因', record.content ?? ''],
      ]
    default:
      return []
  }
}

export const readRecord = (record: HealthValueRecord) => ({
  cause: causes[record.health_type] ?? '',
  amount: `${record.type === SPENT ? '-' : '+'}${figureText(record.health_val)}`,
  isSpent: record.type === SPENT,
  isFrozen: record.type === FROZEN,
  facts: factsOf(record),
})
