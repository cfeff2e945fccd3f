import type { Id } from '@/utils/wire'
import type { GoodsRecord } from './records'

/** Where a list takes its goods from; what counts beside `type` depends on the widget. */
export interface ListData {
  type?: string
  /** goods that stand in the page itself */
  list?: GoodsRecord[]
  tag_id?: Id
  gc_id?: Id
  /** goods picked by hand */
  moreList?: { goods_id: Id }[]
  mode?: string
  group_sort?: Id
}

/** What operators can set on a goods list; numbers may come as texts. */
export interface GoodsAttributes {
  listData?: ListData
  /** goods on a page */
  count?: Id
  /** further pages follow at the bottom of the screen */
  loadMore?: boolean
  /** only goods that are sold in the user's city */
  filterByCity?: boolean
  goodsSort?: Id

  /** 1 to 3 columns, 4 one wide and two narrow in turn, 5 rows with the picture at the left, 6 a strip */
  listStyle?: Id
  /** rpx between the cards */
  goodsSpace?: Id
  /** 2 shadow, 3 border, 4 no background */
  cardStyle?: Id
  radius?: boolean
  itemTitleColor?: string

  goodsNameVisible?: boolean
  goodsPriceVisible?: boolean
  goodsSaleNumVisible?: boolean
  goodsHelpVisible?: boolean
  groupPriceVisible?: boolean
  groupPeopleNumberVisible?: boolean
  groupFlagVisible?: boolean
  periodFlagVisible?: boolean

  /** 1 to 5 a picture of the app, 6 the one of `goodsLabelIconSrc` */
  goodLabelStyle?: Id
  goodsLabelIconSrc?: string
  /** 2: top right */
  labelLocationStyle?: Id
}
