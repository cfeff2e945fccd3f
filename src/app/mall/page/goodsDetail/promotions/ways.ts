import { hasMemberPrice } from '@/components/goods/goodsChose/prices'
import { fen2yuan, formatAmount } from '@/utils/money'
import { hasBegun } from '../detail'
import type { HelpGoodsInfo, PresaleInfo } from '../types'
import type { Goods } from '../useGoods'

/** A button that leads to the goods. */
export interface Way {
  text: string
  /** stands above the text */
  note?: string
  /** without it the button only tells why the goods cannot be had */
  act?:
    | 'choose for the cart'
    | 'choose'
    | 'choose for a group'
    | 'put into the cart'
    | 'order'
    | 'order with help'
    | 'ask for help'
    | 'sign in'
  /** steps back behind another one */
  soft?: boolean
  off?: boolean
}

type Shown = Pick<
  Goods,
  | 'chosenDetail'
  | 'buyable'
  | 'spellInfo'
  | 'purchase'
  | 'awaitsFlashSale'
  | 'activityTrue'
  | 'periodShop'
  | 'showSureBtn'
>

const PRESALE = 1
const NEWCOMER = 2

const price = (yuan: string | number | undefined) => `￥${formatAmount(yuan || 0)}`
const isInsurance = ({ chosenDetail }: Shown) => Number(chosenDetail!.is_insurance) === 1
const NOT_FOR_SALE: Way[] = [{ text: '暂不支持售卖' }]

/** The cart keeps only goods that everybody can buy at any time, and for one delivery. */
function fitsCart({ chosenDetail, periodShop, purchase, awaitsFlashSale }: Shown) {
  const { cart, activity_type } = chosenDetail!.goods_info
  const isSingle = !periodShop.periodActive || periodShop.periodType === 1
  return (
    Number(cart) === 1 &&
    isSingle &&
    !purchase.flash &&
    !awaitsFlashSale &&
    ![PRESALE, NEWCOMER].includes(Number(activity_type))
  )
}

/** While friends can help, the goods are had for their help or at the usual price. */
function helpWays({ chosenDetail, buyable }: Shown, help: HelpGoodsInfo, signedIn: boolean): Way[] {
  if (!buyable) return [{ text: '商品已被抢光了' }]
  const { goods_info: info } = chosenDetail!
  const status = Number(help.power_status) || 0
  const withHelp: Way[] = !signedIn
    ? [{ text: '登录享受补贴', act: 'sign in' }]
    : status === 0
      ? [{ note: price(help.ma_product_price), text: '助力成功', act: 'ask for help' }]
      : status === 1
        ? [{ note: '助力成功', text: '立即下单', act: 'order with help' }]
        : []
  const usual = hasMemberPrice(info) && info.promotion_type !== 'xianshi' ? info.member_price : info.goods_price
  return [
    ...withHelp,
    Number(info.is_virtual)
      ? { note: price(info.goods_price), text: '直接购买', act: 'order', soft: true }
      : { note: price(usual), text: '加入购物车', act: 'put into the cart', soft: true },
  ]
}

/** What the bar of the page offers. */
export function waysOf(shown: Shown, signedIn: boolean): Way[] {
  const { chosenDetail, buyable, spellInfo, awaitsFlashSale, activityTrue, periodShop } = shown
  const { goods_info: info, help_goods_info } = chosenDetail!
  const activity = Number(info.activity_type)
  const help = (help_goods_info ?? {}) as HelpGoodsInfo
  const off = !buyable || awaitsFlashSale

  if (!Number(info.is_virtual) && !buyable && !awaitsFlashSale) return [{ text: '已售罄' }]
  const groupRuns = spellInfo && hasBegun(spellInfo.nowTime, spellInfo.beginDate)
  if (groupRuns && !periodShop.periodActive && activity !== NEWCOMER)
    return [
      { note: price(fen2yuan(spellInfo.marketPrice)), text: '直接购买', act: 'choose', soft: true, off },
      {
        note: price(fen2yuan(spellInfo.price)),
        text: '低价拼团',
        act: 'choose for a group',
        off: off || !(Number(spellInfo.leftLimitNum) > 0),
      },
    ]
  if (activityTrue && Number(help.ma_status) === 1) return helpWays(shown, help, signedIn)
  if (isInsurance(shown)) return NOT_FOR_SALE
  if (activity === PRESALE) {
    const { deposit, deposit_end_date } = (info.pre_info ?? {}) as PresaleInfo
    // the year goes without saying
    const note = deposit_end_date && `${deposit_end_date.slice(5)} 结束`
    return [{ note, text: `定金￥${deposit || '0.00'} 立即付定金`, act: 'choose', off }]
  }
  const cart: Way[] = fitsCart(shown) ? [{ text: '加入购物车', act: 'choose for the cart', soft: true, off }] : []
  return [...cart, { text: '立即购买', act: 'choose', off }]
}

/** What the chooser of variants offers, by what it was opened for. */
export function sheetWays(shown: Shown): Way[] {
  const { chosenDetail, buyable, awaitsFlashSale, showSureBtn } = shown
  const activity = Number(chosenDetail!.goods_info.activity_type)
  const off = !buyable || awaitsFlashSale
  if (isInsurance(shown)) return NOT_FOR_SALE
  if (activity === PRESALE) return [{ text: '立即付定金', act: 'order', off }]
  if (activity === NEWCOMER) return [{ text: '立即购买', act: 'order', off }]
  if (showSureBtn) return [{ text: '确定', act: showSureBtn === 'car' ? 'put into the cart' : 'order', off }]
  const cart: Way[] = fitsCart(shown) ? [{ text: '加入购物车', act: 'put into the cart', soft: true, off }] : []
  return [...cart, { text: '立即购买', act: 'order', off }]
}
