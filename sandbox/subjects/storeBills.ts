import { pageOf, subject } from '../core'
import { storeBills } from '../data/storeBills'

export default subject({
  // The hospitals' cash system knows the user under numbers of its own.
  'POST /scrm-mini-api/thirdmaps/qureyzluserid': ({ me }) =>
    storeBills.some(({ userId }) => userId === me.userId) ? [`ZL${me.userId.slice(1)}`] : [],

  'POST /hospital-open-api/openApi/cash/queryPayedList': ({ me, text, number }) => {
    const [start, end] = [text('startDate'), text('endDate', '9')]
    const own = storeBills
      .filter(({ userId, createdDate }) => userId === me.userId && createdDate >= start && createdDate <= end)
      .sort((a, b) => b.createdDate.localeCompare(a.createdDate))
    return pageOf(own, { index: number('pageIndex', 1), size: number('pageSize', 10) }).rows
  },
})
