/*
 * Keeps a switch per user and kind of notice, and a count of agreed messages per user and
 * template. A new setting replaces the old one, while grants only grow here, through the offered
 * actions or the message request. The member's message page joins the fixed notices with those
 * counts by `template_id`.
 */
import { subject, table } from '../core'
import type { User } from '../data/users'
import { offerActions } from '../otherApps'

/** The kinds of notices that users have turned on (1) or off (2). */
const settings = table<{ userId: string; kind: string; state: number }>('noticeSettings')

/** How many messages of a kind a user has agreed to. */
const grants = table<{ userId: string; template: string; count: number }>('noticeGrants')

/**
 * Type 9 gives the template `notice-9`. Grants are stored under that name, so a changed type loses
 * sight of its earlier counts.
 */
const notice = (message_type: number, message_title: string) => ({
  message_type,
  message_title,
  template_id: `notice-${message_type}`,
})
const aboutUser = [notice(1, '会员等级变更'), notice(9, '健康卡到期提醒')]
const aboutAssets = [
  notice(2, '积分变动'),
  notice(3, '优惠券到期提醒'),
  notice(7, '服务核销通知'),
  notice(8, '服务到期提醒'),
]

const countOf = (user: User, template: string) =>
  grants.find(grant => grant.userId === user.userId && grant.template === template)?.count ?? 0

/**
 * Keeps one row per user and template; later consents raise its count, which lets `countOf` stop
 * at the first match.
 */
function grant({ userId }: User, template: string) {
  const known = grants.find(one => one.userId === userId && one.template === template)
  if (known) known.count++
  else grants.push({ userId, template, count: 1 })
}

// Maps each label to a function, so nothing is granted until an action is run.
offerActions('app/center/subscribe-notice', ({ user }) =>
  Object.fromEntries(
    [...aboutUser, ...aboutAssets].map(({ message_title, template_id }) => [
      `允许：${message_title}`,
      () => grant(user, template_id),
    ]),
  ),
)

export default subject({
  // The states stand beside the data.
  'GET /mall/wechat/subscribe/notice-state': ({ me, answer }) => {
    const own = settings.filter(({ userId }) => userId === me.userId)
    return answer(null, Object.fromEntries(own.map(({ kind, state }) => [kind, state])))
  },
  'POST /mall/wechat/subscribe/notification': ({ me, body }) => {
    // Each key of the body is taken as a kind, and kinds that are not mentioned keep their state.
    for (const [kind, state] of Object.entries(body)) {
      const known = settings.find(setting => setting.userId === me.userId && setting.kind === kind)
      if (known) known.state = Number(state)
      else settings.push({ userId: me.userId, kind, state: Number(state) })
    }
    return null
  },

  'GET /customer-api/member/message/info': ({ me }) => {
    const counted = (notices: typeof aboutUser) =>
      notices.map(one => ({ ...one, number: countOf(me, one.template_id) }))
    return { status_data: counted(aboutUser), property_data: counted(aboutAssets) }
  },
  'POST /mall/wechat/subscribe/message': ({ user, body }) => {
    // A body that is not a list counts as no choices.
    const choices = (Array.isArray(body) ? body : []) as { template_id: string; type: number }[]
    // Visitors are passed over, and only type 1 is consent. A template listed twice counts twice.
    for (const { template_id, type } of choices) if (user && type === 1) grant(user, template_id)
    return null
  },
})
