import type { PageQuery } from '@/platform/pages'
import type { Id } from '@/utils/wire'
import { decoded, sceneFields, sceneOf } from '@/utils/text'
import type { GoodsEntry } from './types'

/** A live room's record, written as encoded JSON. What cannot be read counts as absent. */
function distributorOf(params = '') {
  try {
    const { dis_id } = JSON.parse(decoded(params)) as { dis_id?: unknown }
    return typeof dis_id === 'string' || typeof dis_id === 'number' ? String(dis_id) : ''
  } catch {
    return ''
  }
}

/** The text in a printed code: "1001&77", or "g_id=1001&d_id=77". */
function readScene(query: PageQuery) {
  const [goods_id = '', dis_id = ''] = sceneOf(query)
  if (!goods_id.includes('=')) return { goods_id, dis_id }
  const fields = sceneFields(query)
  return { goods_id: fields.goods_id ?? fields.g_id ?? '', dis_id: fields.dis_id ?? fields.d_id ?? '' }
}

/** WeChat's number of the scene in which a distributor named by the link is not credited. */
const NO_DISTRIBUTOR = 1177

export function readEntry(query: PageQuery, launchScene: Id = ''): GoodsEntry {
  const [sku = '', sale] = (query.goods_id ?? '').split('|')
  const linked = Number(launchScene) === NO_DISTRIBUTOR ? '' : (query.dis_id ?? '')
  const isScanned = !sku && Boolean(query.scene)
  const source = isScanned ? readScene(query) : { goods_id: sku, dis_id: distributorOf(query.custom_params) || linked }
  return {
    ...source,
    cid: sale ?? query.cid ?? '',
    from_scene: query.from_scene ?? '',
    room_id: query.room_id ?? '',
    live_coupon_id: query.live_coupon_id ?? '',
    petKindof: query.petKindof ?? '',
    activity_type: query.activity_type ?? '',
    type: query.type === 'vipOpenCard' || query.type === 'vipOpenCardOrder' ? query.type : '',
    cardGiftId: query.cardGiftId ?? '',
    vipCardOrderSn: query.vipCardOrderSn ?? '',
    consult_order_sn: query.consult_order_sn ?? '',
  }
}
