import { remove, subject, timeText } from '../core'
import { favourites, footprints } from '../data/favourites'
import { findSku, fullName, isInMall, pictureOf, type Sku, specText } from '../data/goods'
import type { User } from '../data/users'
import { isMember, ordinaryPrice, priceOf, shownMemberPrice } from '../shop/prices'
import { yuan } from '../shop/records'

/** How many footprints are kept. */
const STEPS = 100

function row(sku: Sku, user: User) {
  const paid = priceOf(sku, user)
  const member = shownMemberPrice(sku, user)
  const special = ['discount', 'bargain', 'presale', 'newcomer'].includes(paid.kind)
  return {
    sku_id: sku.id,
    product_name: fullName(sku),
    price: yuan(ordinaryPrice(sku, user)),
    goods_promotion_price: special ? yuan(paid.amount) : '',
    member_price1: yuan(member),
    is_member_price: member > 0 && isMember(user),
  }
}

export default subject({
  'GET /product-api/product/cycle-buy/collect': ({ me, answer, page }) => {
    const own = favourites.filter(({ userId }) => userId === me.userId).reverse()
    const { rows, total } = page(own)
    const list = rows.map(({ sku: id }) => {
      const sku = findSku(id)!
      return {
        ...row(sku, me),
        product_img: pictureOf(sku),
        goods_spec: specText(sku),
        status: isInMall(sku.spu) ? 1 : 0,
        goods_type: priceOf(sku, me).kind === 'presale' ? 1 : 0,
      }
    })
    return answer(list, { total })
  },
  'GET /product-api/product/cycle-buy/collect/detail': ({ user, number, answer }) =>
    answer(null, {
      flag: favourites.some(mark => mark.userId === user?.userId && mark.sku === number('sku_id')) ? 1 : 0,
    }),
  'POST /product-api/product/cycle-buy/collect': ({ me, number, refuse }) => {
    const sku = number('sku_id')
    if (!findSku(sku)) return refuse('商品不存在')
    remove(favourites, mark => mark.userId === me.userId && mark.sku === sku)
    favourites.push({ userId: me.userId, sku, at: timeText() })
    return null
  },
  'DELETE /product-api/product/cycle-buy/collect': ({ me, number }) => {
    remove(favourites, mark => mark.userId === me.userId && mark.sku === number('sku_id'))
    return null
  },

  'GET /mall/goods-browse/list': ({ me }) =>
    footprints
      .filter(({ userId }) => userId === me.userId)
      .reverse()
      .slice(0, STEPS)
      .map(({ sku: id, at }) => {
        const sku = findSku(id)!
        return { ...row(sku, me), pic: pictureOf(sku), date: at.slice(0, 10), up_down: isInMall(sku.spu) ? 1 : 0 }
      }),
  'POST /mall/goods-browse/store': ({ me, number }) => {
    const sku = number('sku_id')
    if (!findSku(sku)) return null
    remove(footprints, mark => mark.userId === me.userId && mark.sku === sku)
    footprints.push({ userId: me.userId, sku, at: timeText() })
    return null
  },
  'POST /mall/goods-browse/clear': ({ me }) => {
    remove(footprints, ({ userId }) => userId === me.userId)
    return null
  },
})
