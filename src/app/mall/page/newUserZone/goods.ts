import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'

/** Goods at the price for new users, or that their vouchers can pay for. Prices are in yuan. */
export interface NewcomerItem {
  goods_id: Id
  goods_image_url?: string
  goods_name?: string
  goods_short_name?: string
  goods_price: Id
  goods_normal_price?: Id
  /** 1: can be put into the cart */
  is_show_cart?: Id
}
type Answer = Reply<NewcomerItem[] | null> & { has_more?: unknown }

export const askForGoods = (from: 'index' | 'voucher', page: number, page_size: number) =>
  $http.local.get<Answer>($api.getNewPeopleGoodsList, { from, page, page_size })
