import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** What was paid at the till of a hospital. Amounts are yuan; `card`, `coupon` and the like are ways of paying. */
export interface StoreBill {
  userId: string
  orderNumber: string
  orgId: string
  orgName: string
  createdDate: string
  totalAmount: number
  actulyPayed: number
  discountAmount: number
  cash?: number
  pos?: number
  card?: number
  posOrdersDetailList: { productId: string; productType: number; actlyPayed: number }[]
}

/** The categories of what the hospitals sell, from the top down. */
export const productCategories = [
  { itemId: 'P01', categoryPath: '诊疗>门诊>挂号' },
  { itemId: 'P02', categoryPath: '诊疗>检查>血常规' },
  { itemId: 'P03', categoryPath: '药品>驱虫' },
  { itemId: 'P04', categoryPath: '美容>洗澡' },
]
/** A package has no category. */
const PACKAGE = 99999

const STORE = { orgId: 'TV0001', orgName: 'Tavro宠物医院（望川店）' }

function bill(orderNumber: string, createdDate: string, lines: [productId: string, yuan: number][], discount = 0) {
  const actulyPayed = lines.reduce((sum, [, yuan]) => sum + yuan, 0)
  const card = Math.floor(actulyPayed / 2)
  return {
    ...STORE,
    userId: LIN,
    orderNumber,
    createdDate,
    totalAmount: actulyPayed + discount,
    actulyPayed,
    discountAmount: discount,
    card,
    pos: actulyPayed - card,
    posOrdersDetailList: lines.map(([productId, actlyPayed]) => ({
      productId,
      productType: productId === 'T01' ? PACKAGE : 1,
      actlyPayed,
    })),
  }
}
const daysAgo = (days: number) => timeText(time().subtract(days, 'day'))

export const storeBills = table<StoreBill>('storeBills', () => [
  // the full hour never lies in the future or on the day before
  bill('XF2026001', timeText(time().startOf('hour')), [
    ['P01', 30],
    ['P02', 138],
  ]),
  bill(
    'XF2025310',
    daysAgo(26),
    [
      ['P03', 88],
      ['T01', 200],
    ],
    32,
  ),
  // enough for a second page
  ...Array.from({ length: 9 }, (_, index) =>
    bill(`XF20252${String(index).padStart(2, '0')}`, daysAgo(34 + 6 * index), [['P04', 98.5 + index]]),
  ),
  bill('XF2025101', daysAgo(130), [['P02', 260]], 20),
  bill('XF2024033', daysAgo(410), [['P01', 30]]),
])

/** Money that a hospital gave back, by the number of the bill. */
export const storeRefunds = table('storeRefunds', () => [
  {
    rmaNumber: 'TK2025018',
    orderNumber: 'XF2025310',
    rmaDate: daysAgo(24),
    rmaAmount: 88,
    rmaReason: '药品未拆封退回',
  },
])
