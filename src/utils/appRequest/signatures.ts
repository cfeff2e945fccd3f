/*
 * Puts a time stamp, and an MD5 digest over it and a configured secret, into the call's own
 * header, so the caller's settings object changes and nothing is returned.
 */
import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { envConfig } from '@/config/env'
import type { CallSettings } from './types'

const digest = (text: string) => bytesToHex(md5(utf8ToBytes(text)))

/** Signs a login call. Its token travels as a header only. */
export function signLogin({ data = {}, header }: CallSettings) {
  const timestamp = String(Math.round(Date.now() / 1000))
  if (data.token) header.token = String(data.token)
  delete data.token
  // Serialised after the token is gone, so the digest never covers it; without jscode or iv the
  // body stays out of the digest altogether.
  const signedData = data.jscode || data.iv ? JSON.stringify(data) : ''
  const sign = digest(`appId1timestamp${timestamp}${signedData}${envConfig.VUE_APP_SECRET_CODE}`)
  Object.assign(header, { appId: 1, timestamp, sign })
}

/** Signs a call of the data service. */
export function signData({ header }: CallSettings) {
  const apiId = 'fg-1'
  const timestamp = Date.now()
  const sign = digest(`apiSecret=${envConfig.VUE_APP_DM_SECRET}&apiId=${apiId}&timestamp=${timestamp}`).toUpperCase()
  Object.assign(header, { apiId, timestamp, sign })
}
