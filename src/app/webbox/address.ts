import type { PageQuery } from '@/platform/pages'
import { getStorageSync } from '@/platform/storage'

function decode(text = '') {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}

/** The address that a web box shows: the encoded one of its query, else the one that a caller has left on the phone. */
export const readAddress = ({ weburl }: PageQuery) => decode(weburl) || String(getStorageSync('adUrl') ?? '')

/** The route that opens an address in a web box. */
export const boxRoute = (page: 'index' | 'index1', address: string) =>
  `/app/webbox/${page}?weburl=${encodeURIComponent(address)}`
