/*
 * Keeps the agreements that let a user pay from a deposit without a password, together with a log
 * of how they were signed and changed. Creating or updating an agreement first passes through
 * `wantedLevel`, then writes the agreement and, where it applies, a log entry through `note`. The
 * monthly limit has no counter of its own: `changesLeft` counts log entries, so what is logged and
 * with which `operateType` decides how many changes remain.
 */
import { type Call, newId, subject, table, time, timeText } from '../core'
import { LIN } from '../data/users'

/**
 * `protocolLevel` holds a `levelCode` from `levels`. Signing again reuses the agreement that a
 * user already has, so it adds no second one.
 */
interface DepositAgreement {
  userId: string
  protocolCode: string
  protocolType: number
  protocolLevel: string
  /** 1 in force, 2 ended since its terms have changed, -1 switched off */
  protocolStatus: number
}

/** Permissions to pay from a deposit without a password. */
const agreements = table<DepositAgreement>('depositAgreements', () => [
  { userId: LIN, protocolCode: 'DA1001', protocolType: 1, protocolLevel: 'L1', protocolStatus: 1 },
])

const levels = [
  { levelName: '单笔100元以内免验证', levelCode: 'L1', value: 1, protocolType: 1 },
  { levelName: '单笔500元以内免验证', levelCode: 'L2', value: 2, protocolType: 1 },
  { levelName: '不限金额免验证', levelCode: 'L3', value: 3, protocolType: 1 },
]

/** How often a user may change the agreement in a month; the first signature does not count. */
const CHANGES = 3

interface Change {
  userId: string
  /** 0 signed, 2 changed by the user */
  operateType: number
  /**
   * Has to begin with year and month as YYYY-MM, because `changesLeft` compares that part as text.
   */
  occurTime: string
  title: string
  desc: string
}
/**
 * Newest entry first: `note` adds at the front, and the records request returns this order
 * unchanged.
 */
const log = table<Change>('depositChanges', () => [
  {
    userId: LIN,
    operateType: 0,
    occurTime: timeText(time().subtract(20, 'day')),
    title: '签署协议',
    desc: levels[0]!.levelName,
  },
])

const logOf = (userId: string) => log.filter(change => change.userId === userId)

/**
 * Two entries of type 2 in this month leave 3 - 2 = 1. Signatures have type 0 and are not counted,
 * and a new month starts again at 3 without any reset.
 */
function changesLeft(userId: string) {
  const month = time().format('YYYY-MM')
  const made = logOf(userId).filter(({ operateType, occurTime }) => operateType === 2 && occurTime.startsWith(month))
  return CHANGES - made.length
}

/**
 * Stores the name of the level as text, so an entry can be shown without looking the level up
 * again. An unknown level gives an empty description.
 */
function note(userId: string, operateType: number, title: string, level: string) {
  const desc = levels.find(({ levelCode }) => levelCode === level)?.levelName ?? ''
  log.unshift({ userId, operateType, occurTime: timeText(), title, desc })
}

/** The requested level, if the user can still change it this month. */
function wantedLevel({ me, text, refuse }: Call, isFirst = false) {
  // An unknown level is refused before the limit is looked at. Checking uses up nothing; that
  // happens when the caller logs the change.
  if (!levels.some(({ levelCode }) => levelCode === text('protocolLevelCode'))) throw refuse('请选择免验证额度')
  if (!isFirst && changesLeft(me.userId) <= 0) throw refuse('本月修改次数已用完')
  return text('protocolLevelCode')
}

export default subject({
  'POST /hospital-open-api/openApi/crm/protocol/query': ({ me }) =>
    agreements
      .filter(({ userId }) => userId === me.userId)
      .map(agreement => ({
        ...agreement,
        monthSignedTimes: CHANGES,
        surplusSignedTimes: changesLeft(me.userId),
      })),

  'POST /hospital-open-api/openApi/crm/protocol/level/query': () => levels,

  'POST /hospital-open-api/openApi/crm/protocol/template/query': () => [
    {
      monthSignedTimes: CHANGES,
      templateContent:
        '<h2>预存款免验证支付服务协议</h2><p>开启后，您在医院使用预存款付款时，所选额度以内的订单无需再次验证。</p><p>您可以随时关闭或更改额度，每月可修改3次。</p>',
    },
  ],

  'POST /hospital-open-api/openApi/crm/protocol/records/query': ({ me }) => logOf(me.userId),

  'POST /hospital-open-api/openApi/crm/protocol/create': call => {
    const { userId } = call.me
    const own = agreements.find(agreement => agreement.userId === userId)
    // Comes before any write, as it may throw and must then leave the agreement as it was. Without
    // an agreement this is the first signature, which skips the limit.
    const protocolLevel = wantedLevel(call, !own)
    // Signing again also brings an ended or switched-off agreement back into force.
    if (own) Object.assign(own, { protocolLevel, protocolStatus: 1 })
    else {
      const protocolCode = `DA${newId()}`
      agreements.push({ userId, protocolCode, protocolType: 1, protocolLevel, protocolStatus: 1 })
    }
    // `own` was read before the push, so it still tells a first signature (0) from a change (2).
    note(userId, own ? 2 : 0, own ? '修改额度' : '签署协议', protocolLevel)
    return null
  },

  'POST /hospital-open-api/openApi/crm/protocol/signed': call => {
    const { me, text, number, refuse } = call
    // The code alone is not enough; the agreement has to belong to the user as well.
    const own = agreements.find(one => one.userId === me.userId && one.protocolCode === text('protocolCode'))
    if (!own) return refuse('协议不存在')
    // accepting new terms does not count as a change by the user
    const isOwnChange = number('operateType') === 2
    // Without a level in the request the present one stays. The status is written after this line,
    // so a refused level changes neither.
    if (text('protocolLevelCode')) own.protocolLevel = wantedLevel(call, !isOwnChange)
    own.protocolStatus = number('protocolStatus')
    // Other operations leave no entry, which is what keeps them out of the monthly count.
    if (isOwnChange) note(me.userId, 2, own.protocolStatus === 1 ? '开启免验证' : '关闭免验证', own.protocolLevel)
    return null
  },

  /** New terms end what was signed before. */
  'POST /sandbox/change-agreement': ({ json }) => {
    // Affects the agreements of all users, and the log stays as it is, so nobody loses a change
    // through new terms.
    for (const agreement of agreements) agreement.protocolStatus = 2
    return json({ done: true })
  },
})
