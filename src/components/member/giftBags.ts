import { CARD_GIFT } from '@/domain/goods/activities'
import { showModal, showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import type { Id } from '@/utils/wire'
import type { Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { openCheckout } from '@/domain/order/purchase'
import { getVipGiftList } from '@/utils/services/vip'

/** A bag of goods that comes with a health card; its buyer chooses one. */
export interface VipGiftBag {
  id: Id
  goods_id?: Id
  /** SKU of the bag at the mall */
  pack_sku_id: Id
  pack_name?: string
  pack_image?: string
  /** yuan */
  pack_price?: Id
  stock?: number
}

/** A bag whose stock is unknown can be tried: the mall checks it again with the order. */
export const isSoldOut = ({ stock }: VipGiftBag) => stock !== undefined && !(Number(stock) > 0)

/** Orders a bag for a card, once the user has confirmed and if it is still in stock. */
export async function takeGiftBag({ id, pack_sku_id }: VipGiftBag, card: string) {
  const answer = await showModal({
    title: '温馨提示',
    content: '确定领取此商品礼包吗？礼包领取后非特殊原因不可退换',
    showCancel: true,
    confirmColor: '#FFB414',
  })
  if (answer !== 'confirm') return
  const page = currentPage()
  const query = { state: 1, stock_state: 1, id }
  const reply = await askRepeatable(getVipGiftList<Reply<VipGiftBag[] | null>>(query, { hideError: true }))
  if (!reply || currentPage() !== page) return
  const [bag] = reply.data ?? []
  if (!bag || isSoldOut(bag)) return showToast('该商品库存不足，请选择其他礼包')
  openCheckout({ goods_id: pack_sku_id, buynum: 1, activity_type: CARD_GIFT, consult_order_sn: card })
}
