import { localTime } from '@/utils/localTime'
import type { GoodsInfo } from './goods'

/** The mall writes "<" and ">" in names as HTML entities. */
export const plainText = (text = '') => String(text).replaceAll('&lt;', '<').replaceAll('&gt;', '>')

/** How long the code of a service can be redeemed. */
export const validity = ({ validity_type, virtual_indate }: GoodsInfo) =>
  Number(validity_type) === 1 ? localTime(new Date(Number(virtual_indate) * 1000)) : `下单后${virtual_indate}天内有效`
