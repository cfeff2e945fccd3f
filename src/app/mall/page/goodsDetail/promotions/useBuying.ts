import { orderService } from '@/components/order/orderService'
import { FLASH_SALE } from '@/domain/goods/activities'
import type { GoodsInfo } from '@/domain/goods/mallGoods'
import type { HelpGoodsInfo } from '@/domain/goods/offers'
import { orderLimit, type Purchase, stockOf } from '@/domain/goods/purchaseLimits'
import { showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useGoodsStore } from '@/store/goods'
import { useMallStore } from '@/store/mall'
import type { Flag } from '@/utils/wire'
import { checkLogin } from '@/utils/login'
import { openCheckout } from '@/domain/order/purchase'
import { BP, getSr, report } from '@/utils/report'
import { useGoods } from '../useGoods'

/** Why so many pieces cannot be ordered, or nothing. */
export function refusalOf(info: GoodsInfo, count: number, purchase: Purchase) {
  const isOffShelf = !purchase.flash && String(info.goods_state) === '0'
  if (isOffShelf || count > stockOf(info, purchase)) return '库存不足或产品已下架'
  const limit = orderLimit(info, purchase)
  const isUsedUp = Number(purchase.group?.leftLimitNum) <= 0
  return isUsedUp || (limit && count > limit) ? '购买数量不能超过限购的值' : undefined
}

interface OrderWay {
  /** at the price that friends have helped to */
  helped?: boolean
  /** one piece, whatever the chooser says */
  single?: boolean
}

/** Takes the SKU that is chosen on the goods page to the cart or to a checkout. */
export function useBuying() {
  const page = usePage()
  const goods = useGoods()
  const [store, mall] = [useGoodsStore(), useMallStore()]

  const isLive = (): Flag => (goods.entry.room_id ? 1 : 0)
  const isReady = () => goods.buyable && !goods.choosing && !goods.awaitsFlashSale

  async function putIntoCart() {
    report('商城商品详情-加入购物车', 'click')
    if (!isReady() || !checkLogin()) return
    const line = { goods_id: goods.goods_id, quantity: goods.buynum, is_live: isLive() }
    const [failure] = await decoratePromise(mall.putCart(line))
    if (failure) return
    goods.closeSheet()
    showToast('加入购物车成功', { duration: 3000 })
    getSr().track('add_to_cart')
  }

  async function order(way: OrderWay = {}) {
    await checkOut(way)
    // the order may have used up an offer or taken the last piece
    if (page.phase === 'covered') goods.renew()
  }

  async function checkOut({ helped, single = helped }: OrderWay) {
    report('商城商品详情-立即购买', 'click')
    BP('details_buy_click')
    if (!isReady() || !checkLogin()) return
    const { chosenDetail, purchase, periodShop } = goods
    const { goods_info: info, help_goods_info, is_agreement } = chosenDetail!
    const buynum = single ? 1 : goods.buynum
    const refusal = refusalOf(info, buynum, purchase)
    if (refusal) return showToast(refusal, { duration: 3000 })

    const { group, flash } = purchase
    const groupBuy = group && {
      isSpell: true,
      gid: store.groupBuyId || group.gid,
      pin_head_order_sn: store.pinHeadOrderSn,
    }
    // the mall reports a flash sale for every page that was opened for one, also when it does not run; `openCheckout` sets
    // the type when the goods are really bought in the sale
    const isOwnActivity = !group && Number(info.activity_type) !== FLASH_SALE
    const query = {
      goods_id: info.goods_id,
      buynum,
      is_live: isLive(),
      power_id: helped ? (help_goods_info as HelpGoodsInfo).power_id : undefined,
      activity_type: isOwnActivity ? info.activity_type : undefined,
      ...groupBuy,
    }
    if (Number(info.is_virtual)) {
      const reason = await orderService({ ...query, is_agreement })
      return reason && showToast(reason, { duration: 3000 })
    }
    const { periodActive, cycle_num } = periodShop
    if (!group && periodActive && cycle_num > 1) return openCheckout({ ...query, activity_type: undefined, cycle_num })
    openCheckout(
      { ...query, power_status: helped ? 1 : undefined },
      flash && { cid: flash.cid, price: flash.seckill_price, goods: chosenDetail! },
    )
  }

  return { putIntoCart, order }
}
