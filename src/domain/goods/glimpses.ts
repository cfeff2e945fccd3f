import type { Id } from '@/utils/wire'

/** What shows of goods while their page is still loading. */
export interface Glimpse {
  name: string
  picture: string
}

/** rpx; lists show pictures at this width */
export const GLIMPSE_WIDTH = 340

/* Prices are not kept: only the service knows what holds now. */
const glimpses = new Map<string, Glimpse>()

/** Keeps what a list shows of goods that are about to be opened. */
export function keepGlimpse(id: Id, name = '', picture = '') {
  if (name) glimpses.set(String(id), { name, picture })
}

export const glimpseOf = (id: Id) => glimpses.get(String(id))
