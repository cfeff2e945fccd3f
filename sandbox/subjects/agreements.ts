/*
 * Lists three agreements with the caller's own signing state, renders the text of one and records
 * a signature. The agreements are fixed here while signatures live in a table, and the two are
 * joined by code for the user who asks.
 */
import { subject, table, timeText } from '../core'

/** The agreements that users have signed. */
const signatures = table<{ userId: string; code: string; at: string }>('signatures')

const agreements = [
  { code: 'XY01', name: '会员服务协议', about: '会员权益的范围、有效期和退订方式' },
  { code: 'XY02', name: '宠物健康信息授权书', about: '医院之间共享宠物病历的范围和撤回方式' },
  { code: 'XY03', name: '储值卡使用协议', about: '储值、消费、退款和余额查询的规则' },
]

export default subject({
  'POST /scrm-organization-api/cards/protocol/queryList': ({ me }) =>
    agreements.map(({ code, name }) => {
      const signed = signatures.find(one => one.userId === me.userId && one.code === code)
      return {
        protocolCode: code,
        protocolName: name,
        protocolStatus: signed ? 1 : 0,
        protocolDetail: signed ? { signedDate: signed.at } : null,
      }
    }),

  'POST /scrm-organization-api/cards/protocol/queryContent': ({ text, refuse }) => {
    const agreement = agreements.find(({ code }) => code === text('protocolCode'))
    if (!agreement) return refuse('协议不存在')
    // The five headings share the one sentence made from `about`; index + 1 numbers them 1 to 5.
    const clauses = ['适用范围', '双方权利', '费用与退款', '信息保护', '争议处理'].map(
      (title, index) => `<h3>${index + 1}. ${title}</h3><p>${agreement.about}，以签署时公示的内容为准。</p>`,
    )
    return { protocolContent: `<h2>${agreement.name}</h2>${clauses.join('')}` }
  },

  'POST /scrm-organization-api/cards/protocol/signed': ({ me, text, refuse }) => {
    const code = text('protocolCode')
    if (!agreements.some(agreement => agreement.code === code)) return refuse('协议不存在')
    // Refusing a second signature keeps one row at most per user and code, so the list above can
    // take the first match and its date stays that of the signing.
    if (signatures.some(one => one.userId === me.userId && one.code === code)) return refuse('该协议已签署')
    signatures.push({ userId: me.userId, code, at: timeText() })
    return null
  },
})
