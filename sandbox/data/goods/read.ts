import { classOf, classPath, type PetKind } from '../categories'
import { hash } from '../places'

/** A choice that goods offer: 口味, 规格 … */
export interface Spec {
  id: number
  name: string
  values: { id: number; name: string }[]
}

/** Goods with all their variants. */
export interface Spu {
  id: number
  brand: string
  name: string
  /** its selling point, one line */
  jingle: string
  classId: number
  pet: PetKind
  /** bought here, done in a hospital */
  service: boolean
  specs: Spec[]
  skus: Sku[]
  /** words that draw its picture */
  look: string
}

/** A variant of goods. Carts, orders and links to goods name an SKU. Amounts in fen. */
export interface Sku {
  id: number
  spu: Spu
  values: Spec['values']
  price: number
  /** list price, shown struck through */
  market: number
  /** what holders of the health card pay; 0 without such a price */
  member: number
  /** grams */
  weight: number
}

const fen = (yuan: string) => Math.round(Number(yuan) * 100)

/** Members save five to twelve per cent on most goods. */
function memberPrice(spu: Spu, price: number) {
  const spared = hash(`member ${spu.id}`) % 16
  const members = spu.service || spared < 9
  const samePrice = [1191, 1192, 1193].includes(spu.classId) || spu.name.endsWith('订阅计划')
  return members && price > 500 && !samePrice ? Math.floor((price * (95 - (spared % 8))) / 1000) * 10 : 0
}

/** `85g×24` weighs 2040 g; a text without a weight, or only with that of the pet, counts 300 g. */
function weightOf(text: string) {
  const [, amount, unit = '', pieces = '1'] =
    /([\d.]+)(kg|g|ml|L)(?!以)(?:×(\d+))?/.exec(text.replace(/\S+至\S+/, '')) ?? []
  const grams = Number(amount ?? 300) * (unit === 'kg' || unit === 'L' ? 1000 : 1)
  return Math.max(50, Math.round(grams * Number(pieces)))
}

/** `口味 鸡肉 虾仁; 规格 85g=9.9 85g×24=199`, `颜色 黄 蓝=35; 尺码 S M+10`, `1.5kg=69` or just `68` */
function readPrices(text: string) {
  const lists = text.split('; ').map(part => part.split(' '))
  if (lists[0]!.length === 1) {
    const [price = '', title = ''] = text.split('=').reverse()
    return { specs: [], rows: [{ values: [], title, price: fen(price) }] }
  }
  const read = lists.map(([name = '', ...values]) => ({
    name,
    values: values.map(value => {
      const [, title = '', sign, amount = '0'] = /^(.*?)(?:([=+])([\d.]+))?$/.exec(value)!
      return { title, fixed: sign === '=' ? fen(amount) : 0, extra: sign === '+' ? fen(amount) : 0 }
    }),
  }))
  let rows: { values: number[]; title: string; price: number }[] = [{ values: [], title: '', price: 0 }]
  for (const { values } of read)
    rows = rows.flatMap(row =>
      values.map(({ title, fixed, extra }, index) => ({
        values: [...row.values, index],
        title: `${row.title} ${title}`.trim(),
        price: row.price + fixed + extra,
      })),
    )
  return { specs: read, rows }
}

function readGoods(line: string, classId: number): Spu {
  const [title = '', jingle = '', prices = '', look = ''] = line.split(' | ')
  const [number = '', brand = '', ...name] = title.split(' ')
  const id = Number(number)
  const { specs, rows } = readPrices(prices)
  const { pet, service } = classOf(classId)!
  const own = pet === 'both' && (/猫/.test(title) ? 'cat' : /犬|狗|泰迪/.test(title) && 'dog')
  const spu: Spu = {
    id,
    brand,
    name: name.join(' '),
    jingle,
    classId,
    pet: own || pet,
    service,
    look,
    specs: specs.map((spec, index) => ({
      id: id * 10 + index + 1,
      name: spec.name,
      values: spec.values.map((value, order) => ({ id: id * 1000 + index * 100 + order + 1, name: value.title })),
    })),
    skus: [],
  }
  spu.skus = rows.map(({ values, title, price }, index) => ({
    id: id * 100 + index + 1,
    spu,
    values: values.length ? values.map((value, order) => spu.specs[order]!.values[value]!) : ownValue(title),
    price,
    market: Math.ceil((price * (112 + (hash(`market ${id}`) % 28))) / 10000) * 100,
    member: memberPrice(spu, price),
    weight: service ? 0 : weightOf(title),
  }))
  return spu
}
/** The only variant of goods that come in no others; the app shows it without a choice. */
const ownValue = (title: string) => (title ? [{ id: 0, name: title }] : [])

export function readGoodsTable(text: string): Spu[] {
  let classId = 0
  return text
    .trim()
    .split('\n')
    .flatMap(line => {
      if (line.includes(' | ')) return [readGoods(line, classId)]
      classId = Number(line.split(' ')[0])
      if (!classPath(classId)[0]) throw new Error(`No class "${line}"`)
      return []
    })
}
