import type { PageQuery } from '@/platform/pages'
import { getStorageSync } from '@/platform/storage'
import { decoded } from '@/utils/text'

/** The address that a web box shows: the encoded one of its query, else the one that a caller has left on the phone. */
export const readAddress = ({ weburl }: PageQuery) => decoded(weburl, '') || String(getStorageSync('adUrl') ?? '')

/** The route that opens an address in a web box. */
export const boxRoute = (page: 'index' | 'index1', address: string) =>
  `/app/webbox/${page}?weburl=${encodeURIComponent(address)}`
