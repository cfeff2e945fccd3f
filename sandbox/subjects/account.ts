/*
 * Signs users in by SMS code or through a WeChat session, and reads and edits their profile. A
 * session is opened for a mobile number rather than for a user, so a token can exist before its
 * user does. Login and the WeChat session then answer with little more than the token, and the
 * create call registers a user under the number that the token holds.
 */
import { endSession, mobileOf, newId, openSession, subject, table, type Call } from '../core'
import { isMobile, newUser, SMS_CODE, type User, users } from '../data/users'

const reply = (user: User, token: string) => ({
  token,
  scrm_user_id: user.userId,
  mobile: user.userMobile,
  wechat_open_id: user.openId,
  member_name: user.userName,
})

/** The user as the app stores them. */
const record = (user: User, token: string) => ({
  userId: user.userId,
  wechatMobile: user.userMobile,
  token,
  openId: user.openId,
  unionId: user.unionId,
  member_name: user.userName,
  syncStatus: 1,
})

/**
 * Asking twice for the same number gives the same user, so creating can be repeated without making
 * duplicates.
 */
function join(mobile: string) {
  const known = users.find(user => user.userMobile === mobile)
  if (known) return known
  const user = newUser(mobile, newId())
  users.push(user)
  return user
}

function signedIn(mobile: string) {
  const user = join(mobile || '13800000001')
  return record(user, openSession(user.userMobile))
}

/**
 * Throws its refusal instead of returning it, so a caller that goes on has a valid number and
 * code.
 */
function checkCode({ text, refuse }: Call) {
  if (!isMobile(text('userMobile'))) throw refuse('请填写正确的手机号码')
  if (text('code') !== SMS_CODE) throw refuse('验证码错误或已过期')
}

/** The phone's WeChat account, with the number that it has shared with the app. */
const chatAccount = table('chatAccount', () => [{ mobile: '' }])

export default subject({
  'POST /customer-api/user/code/send': ({ text, refuse }) =>
    isMobile(text('mobile')) ? null : refuse('请填写正确的手机号码'),

  'POST /customer-api/user/login': call => {
    checkCode(call)
    const mobile = call.text('userMobile')
    const token = openSession(mobile)
    const user = users.find(known => known.userMobile === mobile)
    return user ? reply(user, token) : call.answer({ token }, { code: 204, message: '用户不存在' })
  },

  'POST /customer-api/user/create': call => {
    checkCode(call)
    const mobile = mobileOf(call.token)
    // Also refuses a WeChat session that was opened before any number was shared, since its number
    // is the empty text.
    if (!mobile || mobile !== call.text('userMobile')) return call.refuse('请重新获取验证码登录')
    return reply(join(mobile), call.token)
  },

  'GET /auth-center/wechat/logout': ({ token }) => {
    if (token) endSession({ token })
    return null
  },

  'POST /auth-center/wechat/create-user-session': () => {
    // The number is empty until decrypt-user-mobile stores one.
    const { mobile } = chatAccount[0]!
    const token = openSession(mobile)
    const user = users.find(known => known.userMobile === mobile)
    return user ? record(user, token) : { token, openId: 'o-sandbox-chat' }
  },

  'POST /auth-center/wechat/decrypt-user-mobile': ({ token, refuse }) => {
    // Compares with undefined, because a session opened for the empty number must pass here.
    if (mobileOf(token) === undefined) return refuse('请重新登录')
    const user = users[0]!
    chatAccount[0]!.mobile = user.userMobile
    return { ...record(user, token), openid: user.openId, mobile: user.userMobile }
  },

  'POST /customer-api/user/grant_authorization': ({ me }) => ({ user_id: me.userId }),

  'POST /customer-api/user/search': ({ me }) => ({ userName: me.userName, userAvatar: me.userAvatar }),

  'POST /scrm-organization-api/user/findUserByUserId': ({ me }) => me,

  'POST /customer-api/member/info-update': ({ me, text, body }) => {
    const editable = ['userName', 'userAvatar', 'userBirthday', 'firstRaisesPet', 'province', 'city', 'area'] as const
    const wire = (name: string) => name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)
    // A key that is absent leaves its field alone. The names are translated first: firstRaisesPet
    // is looked up as first_raises_pet.
    for (const name of editable) if (wire(name) in body) me[name] = text(wire(name))
    if (text('user_sex')) me.userSex = Number(text('user_sex'))
    return null
  },

  'POST /sandbox/sign-in': ({ text, json }) => json(signedIn(text('mobile'))),

  // For a browser: signs in and opens the app at the page after the "#".
  'GET /sandbox/sign-in': ({ text, file }) => {
    // The inner stringify makes the text to be stored, the outer one a script literal of it.
    // Escaping "<" keeps a user name with a closing script tag from ending the script early.
    const kept = JSON.stringify(JSON.stringify(signedIn(text('mobile')))).replaceAll('<', '\\u003c')
    const script = `localStorage.setItem('store.root.userinfo', ${kept}); location.replace('/' + location.hash)`
    return file(`<!doctype html><script>${script}</script>`)
  },
})
