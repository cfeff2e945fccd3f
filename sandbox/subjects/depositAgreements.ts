import { subject, table } from '../core'
import { LIN } from '../data/users'

interface DepositAgreement {
  userId: string
  protocolCode: string
  protocolType: number
  protocolLevel: string
  /** 1 in force, 2 ended since its terms have changed, -1 switched off */
  protocolStatus: number
}

/** Leaves to pay from a deposit without a password. */
const agreements = table<DepositAgreement>('depositAgreements', () => [
  { userId: LIN, protocolCode: 'DA1001', protocolType: 1, protocolLevel: 'L1', protocolStatus: 1 },
])

export default subject({
  'POST /hospital-open-api/openApi/crm/protocol/query': ({ me }) =>
    agreements.filter(({ userId }) => userId === me.userId),

  'POST /hospital-open-api/openApi/crm/protocol/signed': ({ me, text, number, refuse }) => {
    const own = agreements.find(one => one.userId === me.userId && one.protocolCode === text('protocolCode'))
    if (!own) return refuse('协议不存在')
    own.protocolStatus = number('protocolStatus')
    own.protocolLevel = text('protocolLevelCode', own.protocolLevel)
    return null
  },

  /** New terms end what was signed before. */
  'POST /sandbox/change-agreement': ({ json }) => {
    for (const agreement of agreements) agreement.protocolStatus = 2
    return json({ done: true })
  },
})
