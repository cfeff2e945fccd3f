import type { Id } from '@/utils/wire'

/* The activities of the mall (`activity_type`). Goods, purchases and orders name them alike. */
export const NEWCOMER = 2
export const FLASH_SALE = 3
/** Goods that come with a health card. */
export const CARD_GIFT = 19

interface InActivity {
  activity_type?: Id
}

/** The goods are paid in two parts. */
export const isPresale = ({ activity_type }: InActivity) => Number(activity_type) === 1

/** The goods have a price for new users, who can buy one piece. */
export const isForNewcomers = ({ activity_type }: InActivity) => Number(activity_type) === NEWCOMER
