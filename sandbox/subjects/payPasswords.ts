/*
 * Keeps one payment password digest per user and lets the user set, change or reset it. Setting
 * works only while there is none, changing needs the old digest, and resetting needs the SMS code.
 */
import { subject } from '../core'
import { payPasswords } from '../data/payPasswords'
import { SMS_CODE, type User } from '../data/users'

const ownOf = ({ userId }: User) => payPasswords.find(password => password.userId === userId)
/** The app sends only digests; a password in the clear is a fault. */
const isDigest = (text: string) => /^[0-9a-f]{32}$/.test(text)

export default subject({
  'POST /pay/account/pwd/query': ({ me, answer }) => answer(null, { is_pwd: Boolean(ownOf(me)) }),

  'POST /pay/account/pwd/set': ({ me, text, refuse }) => {
    // A digest has exactly 32 hex digits in lower case; upper case is refused.
    if (!isDigest(text('password'))) return refuse('密码格式错误')
    if (ownOf(me)) return refuse('您已设置过支付密码', 4011)
    payPasswords.push({ userId: me.userId, digest: text('password') })
    return null
  },
  'POST /pay/account/pwd/update-pwd': ({ me, text, refuse }) => {
    const own = ownOf(me)
    if (!isDigest(text('new_password'))) return refuse('密码格式错误')
    // A user without a password fails here too, since undefined never equals the text sent.
    if (own?.digest !== text('old_password')) return refuse('原支付密码错误', 4012)
    own.digest = text('new_password')
    return null
  },

  'POST /pay/account/pwd/sendcode': ({ me, text, refuse }) =>
    text('mobile') === me.userMobile ? null : refuse('手机号与当前账号不符'),
  'POST /pay/account/pwd/check-code': ({ text, answer }) => answer(null, { is_true: text('code') === SMS_CODE }),
  'POST /pay/account/pwd/update-mobile': ({ me, text, refuse }) => {
    // `check-code` stores no result, so the code has to come again with the new password.
    if (text('code') !== SMS_CODE) return refuse('验证码错误或已过期', 4013)
    if (!isDigest(text('password'))) return refuse('密码格式错误')
    const own = ownOf(me)
    // Resetting also works for a user who had no password yet.
    if (own) own.digest = text('password')
    else payPasswords.push({ userId: me.userId, digest: text('password') })
    return null
  },
})
