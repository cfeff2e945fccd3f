import { subject, table, time } from '../core'
import { LIN } from '../data/users'

/** What has happened to a member's account today; at most one message of a kind. */
const memberNews = table('memberNews', () => {
  const datetime = `今天 ${time().startOf('hour').format('HH:mm')}`
  return [
    { userId: LIN, type: 'health', datetime, content: '+168' },
    { userId: LIN, type: 'integral', datetime, content: '+168' },
  ]
})

export default subject({
  'GET /customer-api/member/new-message': ({ me }) =>
    Object.fromEntries(
      memberNews
        .filter(({ userId }) => userId === me.userId)
        .map(({ type, datetime, content }) => [type, { datetime, content }]),
    ),
})
