import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** The only form in which a pay password leaves the page where it is typed. */
export const passwordDigest = (password: string) => bytesToHex(md5(utf8ToBytes(password)))
