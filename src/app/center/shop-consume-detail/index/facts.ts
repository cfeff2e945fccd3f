import type { Id } from '@/utils/wire'
import { doFixed, figureText, kvSub } from '@/utils/money'

type PayWay = keyof typeof payWays
type Amounts = { [Way in PayWay]?: Id }

interface BillLine {
  productId: Id
  productType?: Id
  actlyPayed?: Id
}
export interface PaidBill extends Amounts {
  orgId?: string
  orgName?: string
  totalAmount?: Id
  discountAmount?: Id
  teamPresentAmount?: Id
  couponPresentAmount?: Id
  actulyPayed?: Id
  orderNumber?: string
  createdDate?: string
  posOrdersDetailList?: BillLine[] | null
}
export interface Refund extends Amounts {
  orgName?: string
  rmaAmount?: Id
  rmaDate?: string
  rmaNumber?: string
  rmaReason?: string
  orderNumber?: string
  orderCreateDate?: string
}
/** Names of the categories of a product, from the top down, with ">" between them. */
export interface ProductCategory {
  itemId: Id
  categoryPath?: string
}
export type Fact = [name: string, value: string]

const payWays = {
  cash: '现金支付金额',
  pos: 'Pos 支付金额',
  card: '储值卡支付金额',
  teamBuy: '团餐支付金额',
  deposit: '押金支付金额',
  coupon: '券支付金额',
  thirdPartyCard: '三方卡支付金额',
  insurance: '保险支付金额',
  otherWay: '其他支付金额',
  keepAccount: '记账金额',
  ensureCards: '保障卡支付金额',
  saleMemberCards: '会员年卡支付金额',
  cardPresentAmount: '储值卡赠送金额',
  timesCardPresentAmount: '次卡支付赠送金额',
  presaleAmount: '预售支付金额',
  petCards: '宠物卡支付金额',
}

/** Package goods have no category. */
const PACKAGE = 99999

/** Amounts as the stores' cash system sends them, yuan with two decimals. */
const amount = (value?: Id) => doFixed(value)
/** Sums without the errors of binary fractions. */
const sum = (values: (Id | undefined)[]) =>
  values.reduce<number>((total, value) => Number(kvSub(total, -Number(value || 0))), 0)

export const payFacts = (record: Amounts): Fact[] =>
  (Object.keys(payWays) as PayWay[]).filter(way => Number(record[way])).map(way => [payWays[way], amount(record[way])])

/** What was paid for each top category, and for packages. */
export function categoryFacts({ posOrdersDetailList }: PaidBill, categories: ProductCategory[]): Fact[] {
  const lines = posOrdersDetailList ?? []
  const paidFor = (fits: (line: BillLine) => boolean) => sum(lines.filter(fits).map(({ actlyPayed }) => actlyPayed))
  const totals = new Map<string, number>()
  for (const { itemId, categoryPath } of categories) {
    if (!categoryPath) continue
    const top = categoryPath.split('>')[0]!
    const paid = paidFor(({ productId }) => String(productId) === String(itemId))
    totals.set(top, sum([totals.get(top), paid]))
  }
  const packages = paidFor(({ productType }) => Number(productType) === PACKAGE)
  if (packages > 0) totals.set('套餐', sum([totals.get('套餐'), packages]))
  return [...totals].map(([name, total]) => [name, amount(total)])
}

export function billFacts(bill: PaidBill): Fact[] {
  const discount = sum([bill.discountAmount, bill.teamPresentAmount, bill.couponPresentAmount])
  return [
    ['账单总金额', amount(bill.totalAmount)],
    ['优惠总金额', amount(discount > 0 ? -discount : discount)],
    ['应付金额', amount(bill.actulyPayed)],
    ['实付金额', amount(bill.actulyPayed)],
    ['消费流水号', bill.orderNumber || '–'],
    ['消费时间', bill.createdDate || '–'],
  ]
}

export const refundFacts = (refund: Refund): Fact[] => [
  ['退款时间', refund.rmaDate || '–'],
  ['退款流水号', refund.rmaNumber || '–'],
  ['退款原因', refund.rmaReason || '–'],
  ['退款金额', amount(refund.rmaAmount)],
  ['消费流水号', refund.orderNumber || '–'],
  ['消费时间', refund.orderCreateDate || '–'],
  ['消费门店', refund.orgName || '–'],
]

export const headline = (sign: '-' | '+', value?: Id) => `${sign}${figureText(value)}`
