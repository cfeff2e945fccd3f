import type { Parcel } from '@/domain/localShop/localOrders'
import { push } from '@/utils/router'

/** Opens the track of one parcel. */
export const openParcel = ({ express_no, express_name }: Parcel, order_sn?: string) =>
  push({ path: '/app/local/after-sale/express', query: { express_no, express_name, order_sn, search_type: 1 } })
