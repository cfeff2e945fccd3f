// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { moveClock, reset } from '../core/state'
import { findSku, findSpu, goods, type Sku, stockOf, takeStock } from '../data/goods'
import {
  bargains,
  bundles,
  creditGoods,
  discounts,
  flashOffers,
  groupBuys,
  helpCampaigns,
  helpRequests,
  newcomerPrices,
  periodPrices,
  presales,
  presents,
} from '../data/promotions'
import { findShop, timeDiscounts } from '../data/shops'
import { LIN, NEWCOMER, users } from '../data/users'
import { localSum } from './localPrices'
import { priceOf, refusalOf, sumOf } from './prices'

beforeEach(reset)

const member = () => users.find(({ userId }) => userId === LIN)!
const newcomer = () => users.find(({ userId }) => userId === NEWCOMER)!
const sku = (id: number): Sku => findSku(id)!

it('has goods for every offer, and no goods with two of them: the goods page shows only one', () => {
  const spus = [
    ...[presales, discounts, groupBuys, helpCampaigns].flatMap(list => list.map(({ spu }) => spu)),
    ...[newcomerPrices, periodPrices, bargains].flatMap(list => [...list.keys()]),
    ...flashOffers.map(offer => sku(offer.sku).spu.id),
    ...creditGoods,
  ]
  expect(spus.filter((id, index) => !findSpu(id) || spus.indexOf(id) !== index)).toEqual([])
  expect([...presents.values(), ...[...bundles.values()].flat()].filter(id => !findSku(id))).toEqual([])
  expect(goods.length).toBeGreaterThan(200)
})

describe('the price of one piece', () => {
  it.each([
    ['ordinary', 200201, newcomer, {}, 15800, 'plain'],
    ['for members', 200201, member, {}, sku(200201).member, 'member'],
    ['for new users', 211001, newcomer, {}, 990, 'newcomer'],
    ['no longer for new users', 211001, member, {}, 2990, 'plain'],
    ['presale', 244801, member, {}, 25900, 'presale'],
    ['presale of a bigger pack, the same share off', 200302, newcomer, {}, 46510, 'presale'],
    ['discount, also for members', 242901, member, {}, 2990, 'discount'],
    ['service credit without a card', 251601, newcomer, {}, sku(251601).market, 'credit'],
    ['service credit with one', 251601, member, {}, 19800, 'credit'],
    ['flash sale', 200601, member, { cid: 8800 }, 6900, 'flash'],
    ['flash sale of another slot', 200601, newcomer, { cid: 8810 }, 8900, 'plain'],
    ['group', 220201, newcomer, { group: true }, 6860, 'group'],
    ['six periods', 200901, newcomer, { periods: 6 }, 7200, 'periods'],
    ['periods that are not offered', 201301, newcomer, { periods: 3 }, 7500, 'plain'],
    ['help that is missing', 241101, newcomer, { help: true }, 4900, 'plain'],
  ] as const)('%s', (_, id, user, way, amount, kind) => {
    expect(priceOf(sku(id), user(), undefined, way)).toMatchObject({ amount, kind })
  })

  it('falls once enough friends have helped, and only for who asked them', () => {
    helpRequests[0]!.status = 1
    expect(priceOf(sku(241101), member(), undefined, { help: true })).toMatchObject({ amount: 1990, limit: 1 })
    expect(priceOf(sku(241101), newcomer(), undefined, { help: true }).amount).toBe(4900)
  })

  it('goes back when an offer is over', () => {
    moveClock({ days: 30 })
    expect(priceOf(sku(244801), newcomer()).kind).toBe('plain')
    expect(priceOf(sku(242901), newcomer()).kind).toBe('plain')
  })
})

it('gives the discount to the first pieces only', () => {
  // three at 29.90, the others at 39.00
  expect(sumOf(sku(242901), 5, newcomer())).toBe(3 * 2990 + 2 * 3900)
})

it.each([
  [211201, 1, '库存不足'],
  [212301, 1, '商品已下架'],
  [212001, 2, '该商品每单限购1件'],
  [211001, 2, '新人专享商品限购1件'],
  [200201, 0, '请选择购买数量'],
  [200201, 1.5, '请选择购买数量'],
  [200201, 2, undefined],
])('%i × %d: %s', (id, count, refusal) => expect(refusalOf(sku(id), count, newcomer())).toBe(refusal))

it('takes all lines of an order out of the stock or none', () => {
  const [first, second] = [stockOf(200101), stockOf(200201)]
  const before = [first.left, second.left]
  const half = Math.ceil((second.left + 1) / 2)
  const lines = [
    { sku: 200101, count: 1 },
    { sku: 200201, count: half },
    { sku: 200201, count: half },
  ]
  expect(takeStock(lines)).toEqual({ short: [200201] })
  expect([first.left, second.left]).toEqual(before)
  expect(takeStock(lines.slice(0, 2))).toEqual({ short: [] })
  expect([first.left, second.left]).toEqual([before[0]! - 1, before[1]! - half])
})

describe('a cart of a local shop', () => {
  const shop = findShop('CW0101')!
  const near = { lat: 39.9967, lng: 116.4805 }

  it('discounts as many pieces as there are for an order and takes the best reduction off', () => {
    const sum = localSum(shop, [{ sku: '200901', count: 3 }], newcomer(), near)
    // two at 85 % of 79.00, one at 79.00, and 30 off from 159 on
    expect(sum).toMatchObject({ goods: 2 * 6715 + 7900 - 3000, fee: 0, weight: 6000 })
  })

  it('gives members the lower price for each piece', () => {
    // three of 25.90 at 19.90, the others at 23.50, and 12 off from 79 on
    expect(localSum(shop, [{ sku: 242501, count: 5 }], member()).goods).toBe(3 * 1990 + 2 * 2350 - 1200)
  })

  it('stops discounting with the last piece of the offer', () => {
    const offer = timeDiscounts.find(({ spu }) => spu === 2101)!
    offer.left = 1
    expect(localSum(shop, [{ sku: 210101, count: 2 }], newcomer()).goods).toBe(792 + 990)
    offer.left = 0
    expect(localSum(shop, [{ sku: 210101, count: 2 }], newcomer()).goods).toBe(2 * 990)
  })

  it('costs more to bring far and heavy things', () => {
    const one = [{ sku: 230301, count: 1 }]
    const fee = (lines: { sku: number; count: number }[], to = near) => localSum(shop, lines, newcomer(), to).fullFee
    expect(fee(one, { lat: 39.95, lng: 116.48 }) - fee(one)).toBe(200)
    expect(fee([{ sku: 200901, count: 4 }]) - fee(one)).toBe(150)
    expect(localSum(shop, [], newcomer(), near)).toMatchObject({ goods: 0, fee: 0 })
  })
})
