import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { ask } from './endpoint'

/* The points mall: goods that members buy with their points, and the points themselves. */

/** 1 comes by post, 2 is a code to redeem in a hospital, 3 a coupon for the hospitals. */
export type PointsKind = 1 | 2 | 3

export interface PointsGoods {
  id: Id
  name?: string
  image?: string
  /** for one piece */
  points?: number
  /** yuan */
  price?: Id
  /** pieces exchanged, and pieces left */
  sale_num?: number
  storage?: number
  type?: PointsKind
  /** "1" a partner sends it, "2" the group itself; 5 love coins */
  good_type?: Id
  /** HTML */
  body?: string

  /* who can have it, when and how often */
  /** 0 as often as they like, else `limit_num` times */
  is_limit?: number
  limit_num?: number
  start_time?: string | number
  end_time?: string | number
  /** 0 everybody, else members of the levels in `user_level_ids`, with 1 and no levels there of all levels */
  limit_mgrade?: number
  user_level_ids?: number[] | null
}

/** Whether goods can be had now. */
export interface PointsGoodsExtra {
  /** 0 no longer, 1 not yet, 3 none left */
  goods_state?: number
  /** 1 the user has enough points, 0 too few */
  integral_state?: number
}

export interface PointsOrder {
  order_sn?: string
  type?: PointsKind
  /** 5 love coins */
  good_type?: Id
  state?: number
  state_text?: string
  add_time?: string
  goods?: { image?: string; name?: string; integral?: number; qty?: number; product_id?: Id }[] | null
  address?: { name?: string; mobile?: string; area_info?: string; address?: string } | null
}
export type PointsOrderReply = Reply<PointsOrder | null> & { verify_code?: { code?: string; end_date?: string } }

/** How a parcel travels, the newest step first. */
export interface PointsDelivery {
  code: number
  express_name?: string
  shipping_code?: string
  result?: { list?: { status?: string; time?: string }[] | null }
}

export interface PointsEntry {
  integral_name?: string
  integral_date?: string
  /** without a sign */
  integral_count?: number
}
/** The user's points with one page of what came in or went out. */
export interface PointsStatement {
  code: number
  integral_total?: number
  integral_expired_total?: number
  integral_expired_date?: string
  integral_list?: PointsEntry[] | null
  integral_list_count?: number
}

export const getPointsGoodsApi = ask<Reply<PointsGoods[] | null>>('local', 'get', $api.integralStoreGoods)
export const getPointsGoodsDetailApi = ask<Reply<PointsGoods | null> & { extra?: PointsGoodsExtra }>(
  'local',
  'get',
  $api.integralStoreGoodsDetail,
)
export const exchangePointsApi = ask<Reply>('local', 'post', $api.integralStoreOrders)
/** `total` counts pages. */
export const getPointsOrdersApi = ask<Reply<PointsOrder[] | null>>('local', 'get', $api.integralOrderList)
export const getPointsOrderApi = ask<PointsOrderReply>('local', 'get', $api.integralOrderDetail)
export const getPointsDeliveryApi = ask<PointsDelivery>('local', 'get', $api.getintegralOrderLogistics)
export const confirmPointsOrderApi = ask<Reply>('local', 'post', $api.integralOrderConfirm)
export const getPointsStatementApi = ask<PointsStatement>('scrm', 'get', $api.mall_points)
