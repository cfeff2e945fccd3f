import type { Id } from '@/utils/wire'

/** A gift that comes with each piece of a line. */
export interface GiftOfLine {
  gift_id: Id
  gift_goodsid: Id
  gift_goodsname: string
  /** for each piece */
  gift_amount: Id
  /** how many are left */
  goods_storage: Id
}

/** The gifts in stock for a line, with their count for all its pieces. */
export const giftsOf = (gifts: GiftOfLine[] | null | undefined, pieces: Id) =>
  (gifts ?? [])
    .filter(gift => Number(gift.goods_storage) > 0)
    .map(gift => ({ ...gift, count: Math.min(Number(gift.gift_amount) * Number(pieces), Number(gift.goods_storage)) }))
