import { time, timeText } from '../core/state'
import { ledger } from './ledger'
import { LIN } from './users'

const entry = (daysAgo: number, amount: number, title: string) => ({
  userId: LIN,
  title,
  amount,
  at: timeText(time().subtract(daysAgo, 'day')),
})

/** The points of the members, with which they buy in the points mall. */
export const {
  balanceOf: pointsOf,
  entriesOf: pointsEntries,
  change: changePoints,
} = ledger('points', () => [
  entry(320, 9000, '开通健康卡赠送'),
  entry(96, 5200, '线上商城购物'),
  entry(61, -2000, '兑换洗护美容券'),
  entry(41, 890, '到店消费'),
  entry(23, 290, '线上商城购物'),
  entry(12, -800, '兑换爱心币'),
  entry(3, 100, '评价订单'),
])
