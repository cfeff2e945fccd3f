import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { decoratePromise } from '@/platform/result'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type MallReply, postMallSignIn } from '@/utils/appRequest'
import { rememberUser } from '@/utils/appRequest/session'
import { askFor, demand, MAY_BE_DONE, readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { addCartApi } from '@/utils/services/mall'
import { LONGEST_ID } from '@/utils/text'
import { useRootStore } from './root'
import { setters } from './setters'
import type { MallAddress, MallCart, MallUser } from './types'
import type { Id } from '@/utils/wire'

const emptyCart = (): MallCart => ({ cart_count: 0, cart_list: [], sum: 0 })

/** The user's account, cart and delivery address in the mall, and whose recommendation brought them there. */
export const useMallStore = /* @__PURE__ */ defineStore('mall', () => {
  const state = reactive({
    user: {} as MallUser,
    cart: emptyCart(),
    /** delivery address chosen for the checkout */
    addressId: null as Id | null,
    /** delivery address of local-delivery orders */
    orderArea: {} as MallAddress,
    /** the distributor, or else the member, who recommended the goods: never both */
    dis_id: '' as Id,
    dis_member_id: '' as Id,
    dis_member_from: 0 as Id,
    dis_type: 0,
    healthPlanGoods: null as unknown,
  })

  /** The mall sign-in under way; calls that come meanwhile share it. */
  let signIn: { token: string; answer: Promise<MallUser | undefined> } | undefined
  /** Only the answer to the latest request may change the cart: an older one holds old quantities. */
  let lastCartRequest = 0
  let lastCountRequest = 0
  /** `cart_list` holds all that this phone has changed in the cart */
  let isCartKnown = false

  function SET_MALL_CART(cart?: MallCart) {
    if (cart) state.cart = cart
  }

  async function requestMallUser(token: string) {
    const isSameUser = rememberUser()
    try {
      const { datas } = await postMallSignIn<MallUser>($api.getMallKey, token)
      const user = datas ?? {}
      if (isSameUser()) {
        state.user = user
        void decoratePromise(refreshCart())
      }
      return user
    } catch {
      return undefined
    }
  }

  async function refreshCart() {
    const request = ++lastCartRequest
    isCartKnown = false
    const { datas } = await demand($http.mall.post<MallReply<MallCart>>($api.cart_list, {}, { hideError: true }))
    if (request !== lastCartRequest) return
    SET_MALL_CART(datas)
    isCartKnown = Boolean(datas)
  }
  async function updateCartCount() {
    const request = ++lastCountRequest
    const { datas } = await $http.mall.post<MallReply<{ cart_count: number }>>(
      $api.cart_counts,
      {},
      { hideError: true },
    )
    if (request === lastCountRequest) state.cart.cart_count = datas.cart_count
    return datas.cart_count
  }

  /** How many pieces of these goods the cart has, NaN if that is unknown; `goods_ids` reads "12|1,15|2". */
  function piecesOf(goods_ids: string) {
    if (!isCartKnown) return NaN
    const ids = goods_ids.split(',').map(line => line.split('|')[0])
    const lines = state.cart.cart_list
      .flatMap(({ goods }) => goods)
      .filter(({ goods_id }) => ids.includes(String(goods_id)))
    return lines.reduce((sum, { goods_num }) => sum + Number(goods_num), 0)
  }

  /**
   * Answers whether the goods are in the cart; if not, the user has read why. After a lost answer the number of their
   * pieces, before and now, tells whether they arrived.
   */
  async function addToCart(line: { goods_ids: string } & Parameters<typeof addCartApi>[0]) {
    const before = piecesOf(line.goods_ids)
    const [reason] = await readReply(decoratePromise(addCartApi(line, { hideError: true })), accepted)
    if (!reason) {
      // the next lost answer is judged by this list
      void decoratePromise(refreshCart())
      await decoratePromise(updateCartCount())
      return true
    }
    if (!wasLost(reason)) {
      tellRefusal(reason)
      return false
    }
    await decoratePromise(refreshCart())
    const added = piecesOf(line.goods_ids) - before
    if (added > 0) return true
    tellRefusal(reason, Number.isNaN(added) ? MAY_BE_DONE : undefined)
    return false
  }

  async function reloadCart() {
    await decoratePromise(updateCartCount())
    await decoratePromise(refreshCart())
  }

  /** Rejects if the cart was not changed, or may not have been; the user has read which. */
  async function changeCart(path: string, change: object) {
    if (!(await askFor($http.mall.post(path, change, { hideError: true })))) throw new Error('The cart is not changed')
    await reloadCart()
  }

  return {
    ...toRefs(state),
    ...setters(state, {
      SET_HTTP_KEY: 'user',
      SET_MALL_ADDRESS_ID: 'addressId',
      SET_ORDER_AREA: 'orderArea',
      SET_DIS_MEMBER_FROM: 'dis_member_from',
      SET_DIS_TYPE: 'dis_type',
      SET_HEALTHPLAN_GOODS: 'healthPlanGoods',
    }),
    SET_DIS_ID(id: Id) {
      if (String(id).length > LONGEST_ID) return
      state.dis_id = id
      if (id) state.dis_member_id = ''
    },
    SET_DIS_MEMBER_ID(id: Id) {
      state.dis_member_id = id
      if (id) state.dis_id = ''
    },
    SET_MALL_CART,
    SET_MALL_CART_COUNT(count: number) {
      state.cart.cart_count = count
    },
    /** Drops the account and the cart, and answers that are still on their way. */
    forgetUser() {
      lastCartRequest++
      lastCountRequest++
      isCartKnown = false
      Object.assign(state, { user: {}, cart: emptyCart() })
    },

    /**
     * Answers with the mall's record of the user, with a text when the user has no mobile number, or with nothing when
     * the sign-in failed.
     */
    async initMallUser(): Promise<MallUser | string | undefined> {
      const { token, wechatMobile } = useRootStore().userinfo
      if (!wechatMobile) return '手机号未注册'
      if (!token) return
      if (signIn?.token === token) return signIn.answer
      const asked = (signIn = { token, answer: requestMallUser(token) })
      const user = await asked.answer
      if (signIn === asked) signIn = undefined
      return user
    },

    async getHealthPlanGoods() {
      try {
        const { datas } = await $http.mall.get<MallReply>($api.getHealthPlanGoodSpecs)
        state.healthPlanGoods = datas
        return datas
      } catch {
        return null
      }
    },

    // These succeed when the cart was changed, even if it cannot be reloaded: the user must not change it a second
    // time.
    async putCart({ goods_id, quantity, is_live }: { goods_id: Id; quantity: number; is_live?: Id }) {
      const line = { goods_ids: `${goods_id}|${quantity}`, dis_id: state.dis_id, is_live }
      if (!(await addToCart(line))) throw new Error('The cart did not take the goods')
    },
    removeCart: (cart_id: Id) => changeCart($api.cart_del, { cart_id }),
    changeCartGoodsCount: ({ cart_id, quantity, goods_id }: { cart_id: Id; quantity: number; goods_id: Id }) =>
      changeCart($api.changeCartGoodsCount, { cart_id, quantity, goods_id }),
    addToCart,
    refreshCart,
    updateCartCount,
    async setCurrentAddress(id: Id | null) {
      state.addressId = id
    },
  }
})
