import { table } from '../core/state'

/** What the buyer of a health card chooses one of. */
export interface GiftBag {
  id: number
  goods_id: number
  pack_sku_id: number
  pack_name: string
  pack_image: string
  /** yuan */
  pack_price: string
  stock: number
}

const bag = (id: number, pack_name: string, picture: string, pack_price: string, stock = 200): GiftBag => ({
  id,
  goods_id: 130000 + id,
  pack_sku_id: 130000 + id,
  pack_name,
  pack_image: `/sandbox-picture/goods/${picture}.png`,
  pack_price,
  stock,
})

export const giftBags = table<GiftBag>('giftBags', () => [
  bag(1, '猫咪主食礼包', 'can-cat', '299.00'),
  bag(2, '狗狗磨牙礼包', 'bone-dog', '299.00'),
  bag(3, '洗护礼包', 'shampoo-bath', '268.00'),
  bag(4, '驱虫礼包', 'deworm', '258.00', 0),
])
