import { pageOf, subject } from '../core'
import { productCategories, storeBills, storeRefunds } from '../data/storeBills'
import type { User } from '../data/users'

const billsOf = (user: User) => storeBills.filter(({ userId }) => userId === user.userId)

const refundsOf = (user: User) =>
  storeRefunds.flatMap(refund => {
    const bill = billsOf(user).find(({ orderNumber }) => orderNumber === refund.orderNumber)
    return bill ? [{ ...refund, orgName: bill.orgName, orderCreateDate: bill.createdDate, card: refund.rmaAmount }] : []
  })

/** The rows of a period, the latest first. A period without a start or an end is open on that side. */
const within = <Row>(rows: Row[], dateOf: (row: Row) => string, start: string, end: string) =>
  rows
    .filter(row => dateOf(row) >= start && dateOf(row) <= (end || '9'))
    .sort((a, b) => dateOf(b).localeCompare(dateOf(a)))

export default subject({
  // The hospitals' cash system knows the user under numbers of its own.
  'POST /scrm-mini-api/thirdmaps/qureyzluserid': ({ me }) => (billsOf(me).length ? [`ZL${me.userId.slice(1)}`] : []),

  'POST /hospital-open-api/openApi/cash/queryPayedList': ({ me, text, number }) => {
    const own = within(billsOf(me), bill => bill.createdDate, text('startDate'), text('endDate'))
    return pageOf(own, { index: number('pageIndex', 1), size: number('pageSize', 10) }).rows
  },

  // `type` 1: what was given back
  'POST /customer-api/user/store-bill': ({ me, text, number }) => {
    const dates = [text('startDate'), text('endDate')] as const
    const own =
      number('type') === 1
        ? within(refundsOf(me), ({ rmaDate }) => rmaDate, ...dates)
        : within(billsOf(me), ({ createdDate }) => createdDate, ...dates)
    const { rows, total } = pageOf<object>(own, { index: number('pageIndex', 1), size: number('pageSize', 10) })
    return { total, result: rows }
  },

  'POST /hospital-open-api/openApi/cash/queryPayedDetail': ({ me, text, refuse }) =>
    billsOf(me).find(({ orderNumber }) => orderNumber === text('orderNumber')) ?? refuse('账单不存在'),

  'POST /hospital-open-api/openApi/cash/queryRefundDetail': ({ me, text, refuse }) =>
    refundsOf(me).find(({ rmaNumber }) => rmaNumber === text('rmaNumber')) ?? refuse('退款单不存在'),

  'POST /hospital-open-api/openApi/mdProductCategory/getMdProductCategoryByProductId': ({ body }) => {
    const wanted = Array.isArray(body.itemIds) ? body.itemIds.map(String) : []
    return productCategories.filter(({ itemId }) => wanted.includes(itemId))
  },
})
