import type { Id } from '@/utils/wire'

/** Services write 1 for the money alone, 2 for goods that go back as well. */
export const returnsGoods = (type: Id) => Number(type) === 2

export const refundTypeText = (type: Id) => (returnsGoods(type) ? '退货退款' : '仅退款')
