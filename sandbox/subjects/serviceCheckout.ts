import { type Call, subject } from '../core'
import { cardKinds } from '../data/cards'
import { findSku, pictureOf, type Sku, specText } from '../data/goods'
import { homeDoctorPackages } from '../data/homeDoctor'
import { orderCoins } from '../shop/coinOrders'
import { canJoin } from '../shop/groups'
import { isNewcomer, priceOf, refusalOf, sumOf, type Way } from '../shop/prices'
import { yuan } from '../shop/records'
import { giftOf, placeServiceOrder } from '../shop/serviceOrders'

/* Buying a service, which the buyer redeems in a hospital. */

/** The app then offers to buy without the offer. */
const WITHOUT_OFFER = 401
const NEWCOMER = 2
const LOVE_COINS = 5

/** Health cards and family doctors have orders of their own kinds. */
function kindOf({ id }: Sku) {
  if (cardKinds.some(({ sku_id }) => sku_id === id)) return '17'
  return homeDoctorPackages.some(({ pack_sku_id }) => pack_sku_id === id) ? '18' : undefined
}

function readWish({ me, text, number, refuse }: Call) {
  const sku = findSku(text('cart_id') || text('goods_id'))
  if (!sku?.spu.service) throw refuse('商品不存在')
  const count = number('quantity', 1)
  const way: Way = { group: number('pintuan') === 1, original: number('original_buy') === 1 }
  const refused = refusalOf(sku, count, me, undefined, way)
  if (refused) throw refuse(refused)
  const joined = text('pin_head_order_sn')
  if (joined && !canJoin(joined, me)) throw refuse('团已取消')
  return { sku, count, way, order_type: kindOf(sku), group: way.group ? { gid: number('gid'), joined } : undefined }
}

/** An insurance that is given along has to know the pet and its owner. */
function insuranceOf(sku: Sku, count: number) {
  const gift = giftOf(sku)
  if (!gift) return []
  const { goods_id: gift_goodsid, name: gift_goodsname } = gift
  const gift_goodsimage = pictureOf(sku)
  const entry = { gift_goodsid, gift_goodsname, gift_goodsimage, gift_goodsprice: '0.00', gift_amount: count }
  return { gift_list: [{ ...entry, goods_storage: 99 }], insurance_type: { id: 2 } }
}

export default subject({
  'mall member_vr_buy/buy_step1': call => {
    const { sku, way } = readWish(call)
    const wantsOffer = call.number('activity_type') === NEWCOMER && !way.original
    if (wantsOffer && priceOf(sku, call.me, undefined, way).kind !== 'newcomer')
      return call.refuse('您已享受过新人专享价，可以原价购买', 400, { action: WITHOUT_OFFER })
    return {}
  },

  'mall member_vr_buy/buy_step2': call => {
    const { sku, count, way } = readWish(call)
    const amount = sumOf(sku, count, call.me, undefined, way)
    return {
      member_info: { member_mobile: call.me.userMobile, weixin_mini_openid: call.me.openId },
      first_order: isNewcomer(call.me) ? 1 : 0,
      goods_info: {
        store_name: 'Tavro商城',
        goods_image_url: pictureOf(sku),
        goods_name: `${sku.spu.brand} ${sku.spu.name}`,
        goods_spec: specText(sku),
        goods_price: yuan(Math.round(amount / count)),
        quantity: count,
        goods_total: yuan(amount),
        virtual_invalid_refund: 1,
        insurance_infos: insuranceOf(sku, count),
        link_pet_insurance: [],
      },
    }
  },

  'mall member_vr_buy/buy_step3': call => {
    if (call.number('activity_type') === LOVE_COINS)
      return orderCoins(call.me) ?? call.refuse('仅限新用户购买，您已享受过该优惠')
    const order = placeServiceOrder(call.me, readWish(call))
    if (!order) return call.refuse('库存不足')
    return { order_id: order.order_id, order_sn: order.order_sn, can_pay_by_card: 1 }
  },
})
