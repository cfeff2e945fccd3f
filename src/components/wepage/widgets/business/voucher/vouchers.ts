import type { Id } from '@/utils/wire'

/** A voucher that a page offers; amounts are in yuan. */
export interface PageVoucher {
  /** of the template that the user's own voucher is made from */
  id: Id
  price: Id
  /** least amount of the order */
  limit: Id
  /** 1 to be claimed, 2 claimed, 3 none left, 4 expired */
  state: Id
  /** why a claimed voucher does not work now */
  invalid_msg?: string
  /** 1: only some goods take it */
  is_limit_good?: Id
}

export const actionTexts: Record<string, string | undefined> = {
  1: '立即领取',
  2: '去使用',
  3: '已抢光',
  4: '已失效',
}

export const isOpen = ({ state }: PageVoucher) => [1, 2].includes(Number(state))

/** The first colour that an operator's choice names. */
export const themeOf = (choice = '') => ['red', 'yellow', 'blue'].find(colour => choice.includes(colour)) ?? 'red'
