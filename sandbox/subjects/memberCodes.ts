import QRCode from 'qrcode'
import { subject, time } from '../core'

/** What staff scan at the till: the number of the member, and the minute in which it was asked for. */
const codeOf = (userId: string) => `88${userId.replace(/\D/g, '').slice(-6).padStart(6, '0')}${time().format('DDHHmm')}`

export default subject({
  'POST /scrm-mini-api/qrcode/getUserBRCode': ({ me, json }) => json({ statusCode: 200, result: codeOf(me.userId) }),
  // a picture in lines of 76 characters
  'POST /scrm-mini-api/qrcode/getUserQRCode': async ({ me, file }) => {
    const picture = await QRCode.toBuffer(codeOf(me.userId), { width: 400, margin: 1 })
    return file(Buffer.from(picture.toString('base64').replace(/.{76}/g, '$&\r\n')), 'text/plain')
  },
})
