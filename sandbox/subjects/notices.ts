import { subject, table } from '../core'

/** What somebody wants to be told of: 1 on, 2 off. */
const wishes = table<{ userId: string; kind: string; state: number }>('noticeWishes')

export default subject({
  // The states stand beside the data.
  'GET /mall/wechat/subscribe/notice-state': ({ me, answer }) => {
    const own = wishes.filter(({ userId }) => userId === me.userId)
    return answer(null, Object.fromEntries(own.map(({ kind, state }) => [kind, state])))
  },
  'POST /mall/wechat/subscribe/notification': ({ me, body }) => {
    for (const [kind, state] of Object.entries(body)) {
      const known = wishes.find(wish => wish.userId === me.userId && wish.kind === kind)
      if (known) known.state = Number(state)
      else wishes.push({ userId: me.userId, kind, state: Number(state) })
    }
    return null
  },
})
