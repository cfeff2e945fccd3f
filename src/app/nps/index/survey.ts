import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { envConfig } from '@/config/env'
import { type PageQuery, parseQueryText } from '@/platform/pages'
import { decoded } from '@/utils/text'

/** The code of the hospital brand to rate. A scanned code carries it within a whole address, a link carries it alone. */
export function brandOf({ q, brandCode = '' }: PageQuery) {
  if (!q) return brandCode
  const [, ...query] = decoded(q, '').split('?')
  return decoded(parseQueryText(query.join('?')).brandCode)
}

/** The survey's address, signed with a word that the survey service knows. */
export function surveyLink(brandCode: string, mobile: string) {
  const token = bytesToHex(md5(utf8ToBytes([brandCode, mobile, envConfig.VUE_APP_SURVEY_CODE].join('#'))))
  return `${envConfig.VUE_APP_SURVEY_HOST}/nps/mp/feedback?structCode=${encodeURIComponent(brandCode)}&mobile=${mobile}&token=${token}`
}
