import { pageOf, subject } from '../core'
import { findSku, fullName, pictureOf, specText } from '../data/goods'
import { vrOrders } from '../data/orders'
import type { User } from '../data/users'

/* Gifts that came with services; each of them is an order of its own. */

const giftsOf = ({ userId }: User) =>
  vrOrders
    .filter(order => order.userId === userId && order.payment_time)
    .flatMap(({ gift_order_list, store_name, payment_time = '' }) =>
      (gift_order_list ?? []).map(gift => {
        const sku = findSku(Number(gift.goods_id))
        return {
          ...gift,
          order_sn: `9100000000${gift.order_id}`,
          store_name,
          state_desc: '已完成',
          goods_name: sku ? fullName(sku) : gift.goods_name,
          goods_image: gift.goods_image,
          goods_image_url: sku ? pictureOf(sku) : gift.goods_image,
          goods_spec: sku ? specText(sku) : '',
          add_time: payment_time,
          safe_time: '',
        }
      }),
    )

export default subject({
  'mall member_vr_order/gift_order_list': ({ me, number, answer }) => {
    const size = number('page', 10)
    const { rows, total, more } = pageOf(giftsOf(me), { index: number('curpage', 1), size })
    return answer({ order_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },
  'mall member_vr_order/gift_order_info': ({ me, text, refuse }) =>
    giftsOf(me).find(({ order_id }) => String(order_id) === text('order_id')) ?? refuse('赠品订单不存在'),
})
