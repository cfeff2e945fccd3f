import { isForNewcomers, isPresale } from '@/domain/goods/activities'
import { memberAmount } from '@/domain/goods/memberPrice'
import type { HelpGoodsInfo, PresaleInfo } from '@/domain/goods/offers'
import { plainAmount } from '@/domain/goods/prices'
import { fen2yuan, formatAmount } from '@/utils/money'
import { hasBegun } from '../detail'
import type { Goods } from '../useGoods'

/** A button that buys the goods, or that says why they cannot be bought. */
export interface BuyButton {
  text: string
  /** stands above the text */
  note?: string
  /** a button without an action only shows its text */
  action?:
    | 'choose for the cart'
    | 'choose'
    | 'choose for a group'
    | 'put into the cart'
    | 'order'
    | 'order with help'
    | 'ask for help'
    | 'sign in'
  /** less prominent than the button beside it */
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

const price = (yuan: string | number | undefined) => `￥${formatAmount(yuan || 0)}`
const isInsurance = ({ chosenDetail }: Shown) => Number(chosenDetail!.is_insurance) === 1
const NOT_FOR_SALE: BuyButton[] = [{ text: '暂不支持售卖' }]

/** The cart takes only goods in a single delivery, and none in a flash sale, a presale or at a new user's price. */
function fitsCart({ chosenDetail, periodShop, purchase, awaitsFlashSale }: Shown) {
  const info = chosenDetail!.goods_info
  const isSingle = !periodShop.periodActive || periodShop.periodType === 1
  return (
    Number(info.cart) === 1 &&
    isSingle &&
    !purchase.flash &&
    !awaitsFlashSale &&
    !isPresale(info) &&
    !isForNewcomers(info)
  )
}

/** The button for the price that friends can help to. There is none once the user has used their help. */
function requestButtons(help: HelpGoodsInfo, signedIn: boolean): BuyButton[] {
  if (!signedIn) return [{ text: '登录享受补贴', action: 'sign in' }]
  const status = Number(help.power_status) || 0
  if (status === 0) return [{ note: price(help.ma_product_price), text: '助力成功', action: 'ask for help' }]
  return status === 1 ? [{ note: '助力成功', text: '立即下单', action: 'order with help' }] : []
}

/** While the help-to-buy activity runs, the goods cost less with the help of friends, or their usual price. */
function helpButtons({ chosenDetail, buyable }: Shown, help: HelpGoodsInfo, signedIn: boolean): BuyButton[] {
  if (!buyable) return [{ text: '商品已被抢光了' }]
  const { goods_info: info } = chosenDetail!
  const note = price(memberAmount(info) ?? plainAmount(info))
  return [
    ...requestButtons(help, signedIn),
    Number(info.is_virtual)
      ? { note, text: '直接购买', action: 'order', soft: true }
      : { note, text: '加入购物车', action: 'put into the cart', soft: true },
  ]
}

/** The buttons in the bar of the page. */
export function barButtons(shown: Shown, signedIn: boolean): BuyButton[] {
  const { chosenDetail, buyable, spellInfo, awaitsFlashSale, activityTrue, periodShop } = shown
  const { goods_info: info, help_goods_info } = chosenDetail!
  const help = (help_goods_info ?? {}) as HelpGoodsInfo
  const off = !buyable || awaitsFlashSale

  if (!Number(info.is_virtual) && !buyable && !awaitsFlashSale) return [{ text: '已售罄' }]
  const groupRuns = spellInfo && hasBegun(spellInfo.nowTime, spellInfo.beginDate)
  if (groupRuns && !periodShop.periodActive && !isForNewcomers(info))
    return [
      {
        note: price(memberAmount(info) ?? fen2yuan(spellInfo.marketPrice)),
        text: '直接购买',
        action: 'choose',
        soft: true,
        off,
      },
      {
        note: price(fen2yuan(spellInfo.price)),
        text: '低价拼团',
        action: 'choose for a group',
        off: off || !(Number(spellInfo.leftLimitNum) > 0),
      },
    ]
  if (activityTrue && Number(help.ma_status) === 1) return helpButtons(shown, help, signedIn)
  if (isInsurance(shown)) return NOT_FOR_SALE
  if (isPresale(info)) {
    const { deposit, deposit_end_date } = (info.pre_info ?? {}) as PresaleInfo
    // without the year
    const note = deposit_end_date && `${deposit_end_date.slice(5)} 结束`
    return [{ note, text: `定金￥${deposit || '0.00'} 立即付定金`, action: 'choose', off }]
  }
  const cart: BuyButton[] = fitsCart(shown)
    ? [{ text: '加入购物车', action: 'choose for the cart', soft: true, off }]
    : []
  return [...cart, { text: '立即购买', action: 'choose', off }]
}

/** The buttons of the chooser of variants, by what it was opened for. */
export function sheetButtons(shown: Shown): BuyButton[] {
  const { chosenDetail, buyable, awaitsFlashSale, showSureBtn } = shown
  const { goods_info: info } = chosenDetail!
  const off = !buyable || awaitsFlashSale
  if (isInsurance(shown)) return NOT_FOR_SALE
  if (isPresale(info)) return [{ text: '立即付定金', action: 'order', off }]
  if (isForNewcomers(info)) return [{ text: '立即购买', action: 'order', off }]
  if (showSureBtn) return [{ text: '确定', action: showSureBtn === 'car' ? 'put into the cart' : 'order', off }]
  const cart: BuyButton[] = fitsCart(shown)
    ? [{ text: '加入购物车', action: 'put into the cart', soft: true, off }]
    : []
  return [...cart, { text: '立即购买', action: 'order', off }]
}
