import { subject, table } from '../core'
import { LIN } from '../data/users'

const pointAccounts = table('pointAccounts', () => [{ userId: LIN, integral: 12680 }])

export default subject({
  // The balance stands beside the data.
  'GET /customer-api/user/get-member-integral': ({ me, answer }) =>
    answer([], { integral: pointAccounts.find(({ userId }) => userId === me.userId)?.integral ?? 0 }),
})
