import { classOf, classPath, type PetKind } from '../data/categories'
import { fitsPet, goods, isOfClass, isInMall, type Spu, soldOf, stockOf } from '../data/goods'
import { hasTag } from '../data/goods/tags'
import { hospitals, inCity, sells } from '../data/hospitals'
import { hash } from '../data/places'

/** Goods that appear in lists. Insurance, health cards and their gift bags are sold on pages of their own. */
export const shelf = goods.filter(spu => classPath(spu.classId)[0] !== 3008)

export interface Wanted {
  /** classes of any level; none means all */
  classes?: number[]
  tag?: number
  pet?: PetKind
  keyword?: string
  /** administrative code of the place where services are to be had */
  area?: string
  service?: boolean
}

/** Users search for 狗 where the goods say 犬. */
const plain = (text: string) => text.toLowerCase().replace(/犬/g, '狗').replace(/\s+/g, ' ').trim()
const textOfGoods = new Map(
  goods.map(spu => {
    const classes = classPath(spu.classId).map(id => classOf(id)!.name)
    return [spu, [spu.brand, spu.name, spu.jingle, ...classes].join(' ')]
  }),
)
export const wordsOfGoods = (spu: Spu) => textOfGoods.get(spu)!

/**
 * Those whose text has every word of the keyword. When there are none, those that have all of its letters somewhere:
 * "三文鱼猫粮" finds 无谷三文鱼成猫粮.
 */
export function matching<T>(list: T[], textOf: (item: T) => string, keyword: string): T[] {
  const words = plain(keyword).split(' ').filter(Boolean)
  const having = (parts: string[]) =>
    list.filter(item => {
      const text = plain(textOf(item))
      return parts.every(part => text.includes(part))
    })
  const exact = having(words)
  return exact.length || words.some(word => word.length < 2) ? exact : having(words.flatMap(word => [...word]))
}

export const numbers = (text: string) => text.split(',').filter(Boolean).map(Number)

export function findGoods({ classes = [], tag, pet = 'both', keyword = '', area = '', service }: Wanted) {
  const near = hospitals.filter(hospital => inCity(hospital, area))
  return matching(shelf, wordsOfGoods, keyword).filter(
    spu =>
      isInMall(spu) &&
      (service === undefined || spu.service === service) &&
      (!classes.length || isOfClass(spu, classes)) &&
      (!tag || hasTag(spu, tag)) &&
      fitsPet(spu, pet) &&
      (!spu.service || !area || near.some(hospital => sells(hospital, spu))),
  )
}

export type Order = 'mixed' | 'sales' | 'cheap' | 'dear'

const has = ({ skus }: Spu) => Number(skus.some(({ id }) => stockOf(id).left))
const price = ({ skus }: Spu) => skus[0]!.price
const orders: Record<Order, (a: Spu, b: Spu) => number> = {
  // sold out goods come last, all others in a mixed order that stays the same
  mixed: (a, b) => has(b) - has(a) || hash(`mix ${a.id}`) - hash(`mix ${b.id}`),
  sales: (a, b) => soldOf(b) - soldOf(a),
  cheap: (a, b) => price(a) - price(b),
  dear: (a, b) => price(b) - price(a),
}
export const inOrder = (list: Spu[], order: Order = 'mixed') => [...list].sort(orders[order])
