import type { Id } from '@/utils/wire'

/** What shows of goods while their page is still loading. Prices are not kept: only the service knows what holds now. */
export interface Glimpse {
  name: string
  picture: string
  /** rpx at which the user has seen the picture */
  width: number
}

/** Whose goods they are; each service has ids of its own. */
type Seller = 'mall' | 'shop' | 'points'

const glimpses = new Map<string, Glimpse>()

/** Keeps what a list shows of goods that are about to be opened. */
export function keepGlimpse(seller: Seller, id: Id, name = '', picture = '', width = 340) {
  if (name) glimpses.set(`${seller} ${id}`, { name, picture, width })
}

export const glimpseOf = (seller: Seller, id: Id) => glimpses.get(`${seller} ${id}`)
