import { subject, table } from '../core'

/** Messages that the app has sent to other screens, such as a sign-in on a computer or a till. */
const messages = table<{ sid: string; body: string }>('terminalMessages')

export default subject({
  'POST /customer-api/login/pushMessage': ({ text, refuse }) => {
    if (!text('sid')) return refuse('二维码已失效，请刷新后重新扫描')
    messages.push({ sid: text('sid'), body: text('body') })
    return null
  },

  // the number under which the hospitals' tills know the user
  'POST /scrm-mini-api/user/getSdUserCode': ({ me }) => `SD${me.userId.slice(1)}`,

  /** The messages for a terminal. */
  'POST /sandbox/terminal': ({ text, json }) =>
    json({
      messages: messages.filter(({ sid }) => sid === text('sid')).map(({ body }) => JSON.parse(body) as unknown),
    }),
})
