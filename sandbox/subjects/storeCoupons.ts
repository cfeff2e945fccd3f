import { pageOf, subject } from '../core'
import { storeCoupons } from '../data/storeCoupons'

export default subject({
  'GET /couponapi/consumer/coupon/list': ({ me, number }) => {
    const own = storeCoupons.filter(({ userId, status }) => userId === me.userId && status === number('status', 1))
    const { rows, total } = pageOf(own, { index: number('page', 1), size: number('size', 10) })
    return { list: rows, total }
  },
})
