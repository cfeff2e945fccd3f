import { table } from '../../core/state'
import { classPath } from '../categories'
import { hash } from '../places'
import { daily } from './daily'
import { food } from './food'
import { health } from './health'
import { medicine } from './medicine'
import { readGoodsTable, type Sku, type Spu } from './read'
import { services } from './services'
import { snacks } from './snacks'

export type { Sku, Spu } from './read'

/** The paid health card and the bags that come with one. Other services and the app's settings know their SKU ids. */
const cards = readGoodsTable(`
1192 会员卡
2620 Tavro 健康卡 | 全年会员价、免费体检、开卡礼包任选其一 | 版本 全国版=99 华南版=79 | card vip
1193 开卡礼包
2611 Tavro 猫咪主食礼包 | 主粮、猫条、化毛膏组合 | 299 | gift cat
2612 Tavro 狗狗磨牙礼包 | 鸭肉干、洁齿骨、牛蹄筋组合 | 299 | gift bone
2613 Tavro 洗护礼包 | 香波、毛巾、洁耳液组合 | 268 | gift bath
2614 Tavro 驱虫礼包 | 体外滴剂与体内驱虫片组合 | 258 | gift shield
`)
cards.forEach(({ skus: [first, second] }, index) => {
  if (index) Object.assign(first!, { id: 130000 + index })
  else {
    Object.assign(first!, { id: 108389, market: 19900 })
    Object.assign(second!, { id: 108390, market: 16900 })
  }
})

/** Everything that the group sells, in the mall, in its hospitals and from its shops. */
export const goods: Spu[] = [food, snacks, health, medicine, daily, services].flatMap(readGoodsTable).concat(cards)
export const skus: Sku[] = goods.flatMap(spu => spu.skus)

const spuById = new Map(goods.map(spu => [spu.id, spu]))
const skuById = new Map(skus.map(sku => [sku.id, sku]))
export const findSpu = (id: unknown) => spuById.get(Number(id))
export const findSku = (id: unknown) => skuById.get(Number(id))

/** Goods that shops show a state of: nothing left, no longer sold, one for each order. */
export const SOLD_OUT = 2112
export const OFF_SHELF = 2123
export const ONE_EACH = 2120

export const isOnSale = (spu: Spu) => spu.id !== OFF_SHELF
/** Shops nearby sell such drugs, the mall does not. */
export const needsPrescription = ({ jingle }: Spu) => jingle.startsWith('处方药')
export const isInMall = (spu: Spu) => isOnSale(spu) && !needsPrescription(spu)

/** What is left of each SKU and how many were sold. Orders change it. */
export interface Stock {
  sku: number
  left: number
  sold: number
}
function firstStock({ id, spu }: Sku) {
  if (spu.id === SOLD_OUT) return 0
  return spu.service ? 9999 : 18 + (hash(`left ${id}`) % 640)
}
export const stocks = table<Stock>('stocks', () =>
  skus.map(sku => ({
    sku: sku.id,
    left: firstStock(sku),
    // few goods sell by the thousand, and of each the first choice most
    sold: Math.round(
      10 ** (1.8 + ((hash(`sold ${sku.spu.id}`) % 100) / 100) ** 1.5 * 2.5) / (1 + sku.spu.skus.indexOf(sku)),
    ),
  })),
)
const places = new Map(skus.map(({ id }, place) => [id, place]))
export const stockOf = (id: number) => stocks[places.get(id)!]!
export const soldOf = (spu: Spu) => spu.skus.reduce((sum, { id }) => sum + stockOf(id).sold, 0)

/** Takes the goods of an order out of the stock, all lines or none. A negative count puts them back. */
export function takeStock(lines: { sku: number; count: number }[]) {
  const wanted = new Map<number, number>()
  for (const { sku, count } of lines) wanted.set(sku, (wanted.get(sku) ?? 0) + count)
  const short = [...wanted].filter(([sku, count]) => stockOf(sku).left < count)
  if (short.length) return { short: short.map(([sku]) => sku) }
  for (const [sku, count] of wanted) {
    const stock = stockOf(sku)
    stock.left -= count
    stock.sold += count
  }
  return { short: [] }
}

/** 85g×24 of 口味 鸡肉: `鸡肉 85g×24` */
export const specText = (sku: Sku) => sku.values.map(({ name }) => name).join(' ')
export const fullName = (sku: Sku) =>
  [sku.spu.brand, sku.spu.name, specText(sku).replace(/^1[^\d.]$/, '')].filter(Boolean).join(' ')

/** Colours that the drawings know. */
const colours = new Map(
  '红red 黄yellow 蓝blue 绿green 粉pink 橙orange 灰grey 白white 黑black 森林forest 海洋ocean 彩虹rainbow'
    .split(' ')
    .map(word => [word.replace(/\w/g, ''), word.replace(/\W/g, '')]),
)
const colourOf = (sku: Sku) =>
  [...colours].find(
    ([name]) => sku.values.some(value => value.name.includes(name)) && sku.spu.specs[0]?.name === '颜色',
  )

const drawing = (...words: string[]) => `/sandbox-picture/goods/${words.join('-')}.png`

/** The main picture, in the colour of the SKU. */
export function pictureOf(sku: Sku) {
  const { look, pet, brand, name } = sku.spu
  return drawing(...look.split(' '), pet, ...(colourOf(sku)?.slice(1) ?? []), brand, name)
}
/** The main picture and what the goods page shows beside it. */
export const picturesOf = (sku: Sku) => [
  pictureOf(sku),
  drawing('praise', ...sku.spu.look.split(' '), sku.spu.pet, ...sku.spu.jingle.split(/[，。、]/)),
  drawing('friend', sku.spu.pet, String(sku.spu.id)),
]

export const isOfClass = (spu: Spu, ids: number[]) => classPath(spu.classId).some(id => ids.includes(id))
export const fitsPet = (spu: Spu, pet: 'cat' | 'dog' | 'both') =>
  pet === 'both' || spu.pet === 'both' || spu.pet === pet
