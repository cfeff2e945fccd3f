/*
 * Stores the usage reports from several routes in one table, told apart by their path, and lets
 * tests read them back.
 */
import { subject, table, timeText, type Call } from '../core'

/** The usage reports of the app, kept for tests. */
const reports = table<{ path: string; at: string; userId?: string; fields: object }>('reports')

/**
 * `userId` stays undefined for a visitor, whose reports are kept as well.
 */
function note({ path, body, user }: Call) {
  reports.push({ path, at: timeText(), userId: user?.userId, fields: body })
  return null
}

export default subject({
  'POST /scrm-marketing-server/activity-reach-info-sta/upload': note,
  'POST /order-api/order/step-log': note,
  'POST /order-api/order/link': note,
  'POST /order-api/order/subscribe-log': note,
  '/sandbox/reports': ({ json }) => json(reports),
})
