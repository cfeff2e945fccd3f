import { subject } from '../core'
import { issuePolicy, keepFile, REFUSED_WORD } from '../storage'

export default subject({
  'POST /scrm-mini-api/oss/getOssInfo': ({ me }) => {
    const { signature, expire } = issuePolicy()
    return { OSSAccessKeyId: me.userId, policy: 'sandbox', signature, success_action_status: '204', expire }
  },

  'POST /fss/upSafe': async ({ body, headers, json }) => {
    const path = body.file instanceof File && (await keepFile(body.file))
    return json(path ? { url: `http://${headers.host}${path}` } : { error: '上传的图片带有敏感内容，请重新上传' })
  },

  'POST /edu/external/digitization/main-moderation': ({ text }) => ({
    suggestion: `${text('content')}${text('file_url')}`.includes(REFUSED_WORD) ? 'Block' : 'Pass',
  }),
})
