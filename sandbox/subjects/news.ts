/*
 * Reports a member's latest gain in health value and in points, leaving out a kind that has none.
 * It takes the first match of each source, so both have to be ordered with the newest first.
 */
import { subject } from '../core'
import { healthRecords } from '../data/healthRecords'
import { pointsEntries } from '../data/points'

/** `2026-03-01 10:00:00` as `03-01 10:00` */
const shortTime = (text = '') => text.slice(5, 16).replace('T', ' ')

export default subject({
  /** What a member gained last, at most one message of a kind. */
  'GET /customer-api/member/new-message': ({ me }) => {
    const health = healthRecords.find(({ userId, type }) => userId === me.userId && type === 1)
    // An empty list leaves `points` undefined, and spreading that below adds no key.
    const [points] = pointsEntries(me, true)
    return {
      ...(health && {
        health: { datetime: shortTime(health.pay_time ?? health.create_time), content: `+${health.health_val}` },
      }),
      ...(points && { integral: { datetime: shortTime(points.at), content: `+${points.amount}` } }),
    }
  },
})
