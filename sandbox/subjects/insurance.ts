import { pageOf, subject } from '../core'
import { insurancePolicies } from '../data/insurance'

export default subject({
  'GET /virtual-api/medical-insurance/insure/list': ({ me, number, answer }) => {
    const own = insurancePolicies.filter(({ userId }) => userId === me.userId)
    const { rows, total } = pageOf(own, { index: number('page_index', 1), size: number('page_size', 10) })
    return answer(rows, { page_count: total })
  },
})
