import { type PageQuery } from '@/platform/pages'
import { sceneOf } from '@/utils/text'

/** Shop, group, distributor and campaign from the page's address or from the scanned code. */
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

/** The address for friends: the same shop without the fields that concern only the user who shares it. */
export function sharedPath(query: PageQuery) {
  const path = 'app/local/shops/index?'
  const { is_dis, fromSaveMoney } = readEntry(query)
  if (query.scene && fromSaveMoney) return `${path}scene=${encodeURIComponent(sceneOf(query).slice(0, 3).join('&'))}`
  const ownField = is_dis ? 'is_dis' : 'fromSaveMoney'
  const rest = Object.entries(query).filter(([name]) => name !== ownField)
  return path + rest.map(([name, value = '']) => `${name}=${encodeURIComponent(value)}`).join('&')
}
