import { table, time } from '../core/state'
import { classPath } from './categories'
import { goods, isOnSale, type Sku, type Spu } from './goods'
import { type Hospital, hospitals, kilometres } from './hospitals'
import { hash, type Point } from './places'

/** The local shop of a hospital, which delivers within an hour. Amounts in fen. */
export interface Shop {
  /** its finance code */
  code: string
  hospital: Hospital
  /** the lowest amount of an order */
  least: number
  /** the lowest delivery fee */
  fee: number
  opens: string
  closes: string
  /** takes orders outside its hours, for up to so many further days */
  advance: number
  /** delivers today, or only from tomorrow on */
  today: boolean
  stopped: boolean
  pickup: boolean
  express: boolean
  /** sells within community groups only */
  grouped: boolean
  /** hands goods over at stations near the buyer */
  stations: boolean
  notice: string
}

const usual: Omit<Shop, 'code' | 'hospital'> = {
  least: 2000,
  fee: 500,
  opens: '00:00',
  closes: '24:00',
  advance: 2,
  today: true,
  stopped: false,
  pickup: true,
  express: false,
  grouped: false,
  stations: false,
  notice: '全场正品，骑手1小时送达；处方药品需凭处方购买',
}

/** What shops differ in, by their codes. The first one never closes. */
const different: Record<string, Partial<Shop>> = {
  CW0102: { opens: '09:00', closes: '21:00' },
  CW0103: { grouped: true, advance: 0, notice: '社区团购店，邻居一起买更划算' },
  CW0105: { stopped: true, notice: '店铺盘点中，暂停接单' },
  CW0106: { today: false, notice: '今日骑手已约满，可预约明日送达' },
  CW0108: { least: 0, fee: 0, express: true, notice: '满额包邮，也欢迎到店自提' },
  CW0109: { stations: true, pickup: false, advance: 0 },
}

export const shops: Shop[] = hospitals
  .filter(({ shop }) => shop)
  .map(hospital => ({ ...usual, code: hospital.shop, hospital, ...different[hospital.shop] }))

export const findShop = (code: unknown) => shops.find(shop => shop.code === code)

/** How far riders go, in kilometres. */
const REACH = 12
/** Shops that deliver to a place, nearest first. */
export const shopsAround = (place: Point) =>
  shops
    .map(shop => ({ shop, distance: kilometres(place, shop.hospital.location) }))
    .filter(({ distance }) => distance <= REACH)
    .sort((a, b) => a.distance - b.distance)

/** When a shop opens and closes today, in seconds. */
export function hoursOf({ opens, closes }: Shop) {
  const at = (clock: string) => {
    const [hour = 0, minute = 0] = clock.split(':').map(Number)
    return time().startOf('day').add(hour, 'hour').add(minute, 'minute').unix()
  }
  return { open: at(opens), close: at(closes) }
}

/** What is added to the delivery fee for long ways, heavy goods and late hours. */
export const deliveryRules = {
  /** from so many kilometres on, in fen */
  distance: [
    { begin: 3, end: 5, fee: 200 },
    { begin: 5, end: 8, fee: 400 },
    { begin: 8, end: 12, fee: 800 },
  ],
  /** for each further kilogram between these */
  weight: [
    { begin: 5, end: 10, step: 1, fee: 50 },
    { begin: 10, end: 50, step: 1, fee: 100 },
  ],
  late: [{ from: 22, until: 24, least: 3000, fee: 800 }],
}

/** What every shop takes off an order: from so much on, so much. */
export const reductions = [
  { reach: 3900, off: 500 },
  { reach: 7900, off: 1200 },
  { reach: 15900, off: 3000 },
]
/** From this amount on the delivery is free. */
export const FREE_DELIVERY = 5900

/** A lower price for some pieces. `percent` of the price, or the price itself. */
export interface TimeDiscount {
  spu: number
  percent?: number
  price?: number
  /** pieces for each order, 0 for as many as there are */
  perOrder: number
  /** pieces that there were, 0 without an end, and those that are left */
  stock: number
  left: number
}
export const timeDiscounts = table<TimeDiscount>('timeDiscounts', () => [
  { spu: 2009, percent: 85, perOrder: 2, stock: 0, left: 0 },
  { spu: 2101, percent: 80, perOrder: 0, stock: 40, left: 12 },
  { spu: 2114, percent: 90, perOrder: 0, stock: 0, left: 0 },
  { spu: 2425, price: 1990, perOrder: 3, stock: 60, left: 25 },
  { spu: 2318, price: 1990, perOrder: 0, stock: 20, left: 0 },
  { spu: 2301, percent: 88, perOrder: 2, stock: 5, left: 3 },
])
export const discountEnd = () => time().endOf('day').add(2, 'day')
/** An offer that still holds. */
export const timeDiscountOf = (spu: Spu) =>
  timeDiscounts.find(discount => discount.spu === spu.id && (!discount.stock || discount.left > 0))
/** Takes pieces out of an offer that has only so many, or puts them back with a negative count. */
export function takeDiscounted(spu: number, count: number) {
  const discount = timeDiscounts.find(({ spu: id, stock }) => id === spu && stock)
  if (discount) discount.left -= count
}

/** Whether shops can sell goods: no services, and nothing that is too heavy for a rider. */
const canDeliver = (spu: Spu) =>
  !spu.service &&
  classPath(spu.classId)[0] !== 3008 &&
  isOnSale(spu) &&
  (spu.skus[0]!.weight <= 10500 || spu.id === 2009)
export const goodsOf = (shop: Shop) =>
  goods.filter(
    spu =>
      canDeliver(spu) && (timeDiscounts.some(({ spu: id }) => id === spu.id) || hash(`${shop.code} ${spu.id}`) % 4 > 0),
  )

/** What a shop has of its goods. Of each it sells the first SKU. */
export const shopStocks = table<{ shop: string; sku: number; left: number }>('shopStocks', () =>
  shops.flatMap(shop =>
    goodsOf(shop).map(({ skus: [sku] }, index) => ({
      shop: shop.code,
      sku: sku!.id,
      left: index % 17 === 9 ? 0 : 1 + (hash(`${shop.code} has ${sku!.id}`) % 60),
    })),
  ),
)
export const shopStock = (shop: Shop, sku: Sku) =>
  shopStocks.find(stock => stock.shop === shop.code && stock.sku === sku.id)
