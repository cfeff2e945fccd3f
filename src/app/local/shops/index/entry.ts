import { type PageQuery } from '@/platform/pages'
import { sceneOf } from '@/utils/text'

/** What the address of a shop says, or the code that was scanned: shop, group, distributor and campaign. */
export function readEntry(query: PageQuery) {
  const [code, , distributor, campaign] = query.scene ? sceneOf(query) : []
  const dis_member_id = (query.scene ? distributor : query.dis_member_id) ?? ''
  return {
    finance_code: code ?? query.finance_code ?? '',
    product_id: query.product_id ?? '',
    category_id: query.category_id ?? '',
    group_id: query.group_id ?? '',
    dis_member_id,
    /** 1 the distributor was named by a link, 2 by a code */
    dis_type: dis_member_id && (query.scene ? 2 : 1),
    is_dis: Boolean(query.is_dis),
    fromSaveMoney: Boolean(query.scene ? campaign : query.fromSaveMoney),
  }
}

/** The address that friends get: the same shop, without what only concerns whoever shares it. */
export function sharedPath(query: PageQuery) {
  const path = 'app/local/shops/index?'
  const { is_dis, fromSaveMoney } = readEntry(query)
  if (query.scene && fromSaveMoney) return `${path}scene=${encodeURIComponent(sceneOf(query).slice(0, 3).join('&'))}`
  const dropped = is_dis ? 'is_dis' : fromSaveMoney ? 'fromSaveMoney' : ''
  const rest = Object.entries(query).filter(([name]) => name !== dropped)
  return path + rest.map(([name, value]) => `${name}=${value}`).join('&')
}
