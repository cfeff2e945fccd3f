/*
 * Opens a ledger of coins for LIN, whose seeded balance is 20 + 80 - 30 + 10 - 12 = 68.
 */
import { time, timeText } from '../core/state'
import { ledger } from './ledger'
import { LIN } from './users'

/**
 * List entries oldest first, since `coinEntries` merely reverses them.
 */
const entry = (daysAgo: number, amount: number, title: string) => ({
  userId: LIN,
  title,
  amount,
  at: timeText(time().subtract(daysAgo, 'day')),
})

/** Love coins, which members give to charity. */
export const {
  balanceOf: coinsOf,
  entriesOf: coinEntries,
  change: changeCoins,
} = ledger('loveCoins', () => [
  entry(30, 20, '首次访问赠送'),
  entry(12, 80, '积分兑换'),
  entry(9, -30, '捐赠 流浪猫的冬日口粮'),
  entry(2, 10, '好友参与公益'),
  entry(1, -12, '捐赠 流浪猫的冬日口粮'),
])
