import { classPath } from '../data/categories'
import type { Spu } from '../data/goods'
import type { VoucherKind } from '../data/vouchers'

/** A store of the mall. A checkout makes one order for each store. */
export interface Store {
  id: number
  name: string
  /** what is taken off from a certain sum on, in fen */
  reduction?: { from: number; off: number }
}

const mall: Store = { id: 1, name: 'Tavro商城' }
const pharmacy: Store = { id: 2, name: 'Tavro大药房', reduction: { from: 19900, off: 2000 } }
const MEDICINE = 3004

export const stores = [mall, pharmacy]
export const storeName = (store: number) => stores.find(({ id }) => id === store)!.name
export const storeOf = ({ classId }: Spu) => (classPath(classId)[0] === MEDICINE ? pharmacy : mall)
/** Each voucher is for the goods of one store. */
export const storeOfVoucher = ({ classId }: VoucherKind) =>
  [classId, ...classPath(classId)].includes(MEDICINE) ? pharmacy : mall

export const ruleText = ({ reduction }: Store) => reduction && `满${reduction.from / 100}元减${reduction.off / 100}元`
