import { now, table, time, timeText } from '../core/state'
import { findSpu, type Sku, type Spu } from './goods'
import { LIN } from './users'

/* Lower prices, for a time or on a condition, in fen. `shop/prices` decides which of them a user pays. */

const days = (count: number) => time().add(count, 'day')
const seconds = (day = time()) => day.unix()

/** Bought with a deposit, the rest is paid later. */
export interface Presale {
  spu: number
  price: number
  deposit: number
  depositUntil: number
  restFrom: number
  restUntil: number
}
export const presales = table<Presale>('presales', () =>
  [
    { spu: 2448, price: 25900, deposit: 5000 },
    { spu: 2003, price: 17900, deposit: 3000 },
    { spu: 2455, price: 9900, deposit: 2000 },
  ].map(presale => ({
    ...presale,
    depositUntil: seconds(days(5).endOf('day')),
    restFrom: seconds(days(6).startOf('day')),
    restUntil: seconds(days(9).endOf('day')),
  })),
)

/** Prices for the first order of a new user, one piece each. */
export const newcomerPrices = new Map(
  Object.entries({
    2103: 190,
    2010: 4990,
    2110: 990,
    2124: 990,
    2211: 1990,
    2214: 1990,
    2301: 1990,
    2425: 990,
    2442: 390,
    2520: 3900,
    2525: 5900,
  }).map(([spu, price]) => [Number(spu), price]),
)

/** A price that holds for a time; only the first pieces of an order get it when there is a limit. */
export interface Discount {
  spu: number
  price: number
  from: number
  until: number
  pieces: number
}
export const discounts = table<Discount>('discounts', () =>
  [
    { spu: 2201, price: 4900, pieces: 2 },
    { spu: 2115, price: 3990, pieces: 0 },
    { spu: 2429, price: 2990, pieces: 3 },
    { spu: 2531, price: 12900, pieces: 0 },
  ].map(discount => ({ ...discount, from: seconds(days(-1)), until: seconds(days(3).endOf('day')) })),
)

/** A price for few pieces of an order, as long as the offer stands. */
export const bargains = new Map([
  [2414, { price: 2900, upTo: 2 }],
  [2128, { price: 1290, upTo: 3 }],
])

/** What the same goods cost, each time, when they come in several periods. */
export const periodPrices = new Map([
  [2009, { 3: 7500, 6: 7200, 12: 6900 }],
  [2428, { 3: 2190, 6: 2090, 12: 1990 }],
  [2013, { 3: 0, 6: 6990, 12: 6590 }],
  [2435, { 3: 4690, 6: 4490, 12: 0 }],
])

/** Goods that are bought against the health card's service credit: others pay the list price. */
export const creditGoods = [2516, 2518, 2521, 2511, 2515, 2535]

/* ---- flash sales ---- */

/** The slots of every day; the first one covers all of it. */
const slots = [
  { cid: 8800, name: '全天特惠', from: 0, until: 24 },
  { cid: 8810, name: '早安补货', from: 6, until: 12 },
  { cid: 8812, name: '午后抢购', from: 12, until: 19 },
  { cid: 8819, name: '晚间囤货', from: 19, until: 24 },
]
export interface Session {
  cid: number
  name: string
  /** 1 to come, 2 running, 3 over */
  status: 1 | 2 | 3
  begin: number
  end: number
}
function statusAt(at: number, begin: number, end: number) {
  if (at < begin) return 1
  return at < end ? 2 : 3
}
export const sessionsAt = (at = now()): Session[] =>
  slots.map(({ cid, name, from, until }) => {
    const day = time(at).startOf('day')
    const [begin, end] = [day.add(from, 'hour').valueOf(), day.add(until, 'hour').valueOf()]
    return { cid, name, begin, end, status: statusAt(at, begin, end) }
  })

export interface FlashOffer {
  cid: number
  sku: number
  price: number
  total: number
  left: number
  /** pieces for each order, 0 without a limit */
  limit: number
}
export const flashOffers = table<FlashOffer>('flashOffers', () =>
  `
  8800 200601=6900 210401=1990 211101=1990 242601=1990 240701=1990 230301=2990
  8810 201501=3500 210801=9900 212201=1990 221301=2590 243401=2490 244501=5900
  8812 201101=4900 211401=2490 212901=990 220501=3990 241701=3900 245101=1290
  8819 202701=9900 210201=5900 212601=3900 222101=4500 243101=5900 244601=2590
`
    .trim()
    .split('\n')
    .flatMap(line => {
      const [cid, ...offers] = line.trim().split(' ')
      return offers
        .map(offer => offer.split('=').map(Number))
        .filter(([, price]) => price)
        .map(([sku = 0, price = 0], index) => ({
          cid: Number(cid),
          sku,
          price,
          total: 100,
          // the last goods of each slot are sold out
          left: index === 5 ? 0 : 72 - index * 13,
          limit: index % 2 ? 0 : 2,
        }))
    }),
)
export const flashOffer = (cid: unknown, sku: unknown) =>
  flashOffers.find(offer => offer.cid === Number(cid) && offer.sku === Number(sku))

/* ---- group buys ---- */

export interface GroupBuy {
  gid: number
  spu: number
  /** per cent of the ordinary price */
  percent: number
  people: number
  /** pieces for each user */
  limit: number
  /** exactly so many pieces have to be bought */
  exactly?: true
  begin: string
  end: string
}
export const groupBuys = table<GroupBuy>('groupBuys', () =>
  [
    { gid: 7001, spu: 2202, percent: 70, people: 2, limit: 5 },
    { gid: 7002, spu: 2005, percent: 75, people: 3, limit: 2 },
    { gid: 7003, spu: 2427, percent: 80, people: 2, limit: 2, exactly: true as const },
    { gid: 7004, spu: 2204, percent: 72, people: 2, limit: 3 },
    { gid: 7005, spu: 2437, percent: 68, people: 5, limit: 1 },
    { gid: 7006, spu: 2526, percent: 80, people: 2, limit: 2 },
  ].map(group => ({ ...group, begin: timeText(days(-3).startOf('day')), end: timeText(days(12).endOf('day')) })),
)
export const groupBuyOf = (spu: Spu) => groupBuys.find(group => group.spu === spu.id && group.end > timeText())
export const groupPrice = (sku: Sku, { percent }: GroupBuy) => Math.round((sku.price * percent) / 1000) * 10

/** Open groups that still need members. */
export interface OpenGroup {
  pin_order_sn: string
  gid: number
  sku: number
  name: string
  portrait: string
  /** how many are still missing */
  missing: number
  end: string
}
export const openGroups = table<OpenGroup>('openGroups', () =>
  groupBuys.slice(0, 4).flatMap(({ gid, spu, people }, index) =>
    ['豆包妈妈', '柯基不短腿', '阿橘'].slice(index % 2).map((name, order) => ({
      pin_order_sn: `70000000${gid}${order}`,
      gid,
      sku: findSpu(spu)!.skus[0]!.id,
      name,
      portrait: `/sandbox-picture/avatar/${order ? 'dog' : 'cat'}-${gid}${order}.png`,
      missing: people - 1,
      end: timeText(time().add(5 + order * 7, 'hour')),
    })),
  ),
)

/* ---- help to buy ---- */

/** Goods at a low price for users who find enough friends to help. */
export interface HelpCampaign {
  spu: number
  price: number
  friends: number
  from: number
  until: number
  /** how many have got the goods */
  orders: number
}
export const helpCampaigns = table<HelpCampaign>('helpCampaigns', () =>
  [
    { spu: 2447, price: 5900, friends: 3, orders: 268 },
    { spu: 2411, price: 1990, friends: 2, orders: 93 },
    { spu: 2219, price: 2900, friends: 2, orders: 412 },
    { spu: 2450, price: 6900, friends: 5, orders: 57 },
  ].map(campaign => ({ ...campaign, from: seconds(days(-10)), until: seconds(days(20)) })),
)

/** A user's request to their friends for help. */
export interface HelpRequest {
  id: number
  userId: string
  spu: number
  /** 0 waiting for friends, 1 helped, 2 ordered, 3 failed */
  status: 0 | 1 | 2 | 3
  until: number
  friends: { userId: string; name: string; portrait: string; at: string }[]
}
export const helpRequests = table<HelpRequest>('helpRequests', () => [
  {
    id: 6001,
    userId: LIN,
    spu: 2411,
    status: 0,
    until: seconds(time().add(20, 'hour')),
    friends: [
      {
        userId: 'U1090',
        name: '年糕姐姐',
        portrait: '/sandbox-picture/avatar/girl-niangao.png',
        at: timeText(days(-1)),
      },
    ],
  },
])

/* ---- goods that belong together ---- */

/** Sets of goods with the SKUs in them; an SKU that is in a set twice is listed twice. */
export const bundles = new Map([
  [2611, [200901, 211001, 211001, 220101]],
  [2612, [211401, 212401, 212601]],
  [2613, [241701, 241901, 231701]],
  [2614, [230101, 230101, 230101, 230301]],
  [2321, [232401, 232201, 231801]],
])

/** Given with each piece, as long as there are any. */
export const presents = new Map([
  [2007, 212401],
  [2001, 211001],
])

/** Plans for a year of health, with the code of the stage of life that each SKU is for. */
export const healthPlans = new Map([
  [2541, ['ym', 'cm', 'lnm']],
  [2542, ['yq', 'cq', 'lnq']],
])

/** The same goods for different pets, offered as one more choice. */
export const relatives = [{ name: '适用宠物', spus: [2217, 2220], labels: ['猫咪', '狗狗'] }]
