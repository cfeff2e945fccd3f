/*
 * Builds the stored gift bags from SKUs of the goods module, turning a price of 29900 into the
 * text `299.00`; the fourth starts with no stock.
 */
import { table } from '../core/state'
import { findSku, fullName, pictureOf } from './goods'

/** The buyer of a health card chooses one of these bags. */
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

const bag = (id: number, stock: number): GiftBag => {
  // Bag 1 is SKU 130001: the goods module assigns these ids by position, so both must change
  // together.
  const sku = findSku(130000 + id)!
  return {
    id,
    goods_id: sku.id,
    pack_sku_id: sku.id,
    pack_name: fullName(sku),
    pack_image: pictureOf(sku),
    pack_price: (sku.price / 100).toFixed(2),
    stock,
  }
}

export const giftBags = table<GiftBag>('giftBags', () => [bag(1, 200), bag(2, 200), bag(3, 200), bag(4, 0)])
