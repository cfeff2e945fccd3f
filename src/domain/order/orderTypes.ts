import type { MallOrder } from './mallOrders'

/* What kind of order the mall's fields describe. */

type Typed = Pick<MallOrder, 'order_type'>

const GROUP_BUY = 4
const HEALTH_CARD = 17
const HOME_DOCTOR = 18
export const isGroupBuy = ({ order_type }: Typed) => Number(order_type) === GROUP_BUY
export const isHealthCard = ({ order_type }: Typed) => Number(order_type) === HEALTH_CARD
export const isHomeDoctor = ({ order_type }: Typed) => Number(order_type) === HOME_DOCTOR

/** Whether the mall has split the order into parcels. */
export const isSplit = ({ order_father }: Pick<MallOrder, 'order_father'>) => order_father !== '0'

/** Whether the order stands for all deliveries of a period purchase, each of which has its own order. */
export const isPeriodHead = ({ is_head }: Pick<MallOrder, 'is_head'>) => is_head === '1'
