import { localTime } from '@/utils/localTime'
import type { GoodsInfo } from './mallGoods'

/** The mall writes "<" and ">" in names as HTML entities. */
export const plainText = (text = '') => String(text).replaceAll('&lt;', '<').replaceAll('&gt;', '>')

/** How long the code of a service can be redeemed. */
export const codeValidity = ({ validity_type, virtual_indate }: GoodsInfo) =>
  Number(validity_type) === 1 ? localTime(new Date(Number(virtual_indate) * 1000)) : `下单后${virtual_indate}天内有效`

/** What becomes of a code that nobody has redeemed in time. */
export const unusedText = (isRefunded: unknown) => (Number(isRefunded) ? '过期未使用可退款' : '过期未使用不可退款')

/** Addresses of pictures in one text, separated by commas; an address may hold commas itself. */
export const picturesIn = (text?: string) => text?.split(/,(?=http)/).filter(Boolean) ?? []
