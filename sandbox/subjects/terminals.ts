import { subject, table } from '../core'

/** What the app has told other screens that wait for it: a sign-in elsewhere, a till that shows a code. */
const messages = table<{ sid: string; body: string }>('terminalMessages')

export default subject({
  'POST /customer-api/login/pushMessage': ({ text, refuse }) => {
    if (!text('sid')) return refuse('二维码已失效，请刷新后重新扫描')
    messages.push({ sid: text('sid'), body: text('body') })
    return null
  },

  // the number under which the hospitals' tills know the user
  'POST /scrm-mini-api/user/getSdUserCode': ({ me }) => `SD${me.userId.slice(1)}`,

  /** What a terminal has heard. */
  'POST /sandbox/terminal': ({ text, json }) =>
    json({
      messages: messages.filter(({ sid }) => sid === text('sid')).map(({ body }) => JSON.parse(body) as unknown),
    }),
})
