/*
 * Takes feedback and applications to close an account. An application waits in a table for 30
 * days, during which its owner can withdraw it; as time passes, the user and the application are
 * then removed together.
 */
import { asTimePasses, now, remove, subject, table } from '../core'
import { users } from '../data/users'
import { REFUSED_WORD } from '../storage'

const feedback = table<{ userId: string; content: string; type: number; images: string; phone: string }>('feedback')

/** Accounts that their owners have asked to close. */
const closings = table<{ userId: string; reason: string; at: number }>('accountClosings')
const MONTH = 30 * 24 * 3600_000
// whoever signs in with the number of a closed account is new
asTimePasses(() => {
  // The filter makes a new array, so removing from the table inside the loop skips no entry.
  for (const { userId } of closings.filter(({ at }) => at + MONTH <= now())) {
    remove(users, user => user.userId === userId)
    remove(closings, closing => closing.userId === userId)
  }
})

export default subject({
  'POST /customer-api/feedback/add': ({ me, text, number, refuse }) => {
    const content = text('content').trim()
    if (!content) return refuse('请输入反馈内容')
    if (content.includes(REFUSED_WORD)) return refuse('内容包含敏感词汇，请重新输入')
    feedback.push({ userId: me.userId, content, type: number('type'), images: text('images'), phone: text('phone') })
    return null
  },

  // `type` 1 applies, 2 withdraws
  'POST /customer-api/user/logout': ({ me, text, number, refuse }) => {
    const index = closings.findIndex(({ userId }) => userId === me.userId)
    // Any type other than 2 counts as applying.
    if (number('type') === 2) {
      if (index < 0) return refuse('您没有正在处理的注销申请')
      closings.splice(index, 1)
      return null
    }
    // A second application is refused, so the waiting time still runs from the first.
    if (index >= 0) return refuse('您已提交过注销申请')
    closings.push({ userId: me.userId, reason: text('reason'), at: now() })
    return null
  },
})
