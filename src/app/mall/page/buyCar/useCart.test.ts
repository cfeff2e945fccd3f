import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServices, restart } from '@/store/fakeServices'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { useCart } from './useCart'

const ANSWER = 300
let kept = { goods_id: 5, goods_num: 2, cart_state: '1' }
let services: ReturnType<typeof fakeServices>

/** The mall reads a call when it comes and answers later. */
const later = (act: (data: Record<string, unknown>) => unknown) => async (data: Record<string, unknown>) => {
  const datas = act(data)
  await new Promise(resolve => setTimeout(resolve, ANSWER))
  return { code: 200, datas }
}

beforeEach(() => {
  vi.useFakeTimers()
  kept = { goods_id: 5, goods_num: 2, cart_state: '1' }
  const line = () => ({ cart_id: 11, store_id: 1, goods_storage: 9, goods_total: '1.00', ...kept })
  services = fakeServices({
    [$api.cart_list]: later(() => ({ cart_count: 2, cart_list: [{ store_id: 1, store_name: '', goods: [line()] }] })),
    [$api.getCartCheck]: later(({ cart_state }) => void (kept.cart_state = String(cart_state))),
    [$api.changeCartGoodsCount]: later(
      ({ goods_id, quantity }) => void Object.assign(kept, { goods_id: Number(goods_id), goods_num: Number(quantity) }),
    ),
  })
  restart()
  useRootStore().userinfo = { token: 't', userId: 'A', wechatMobile: '1' }
})
afterEach(() => void vi.useRealTimers())

async function openCart() {
  const cart = effectScope().run(useCart)!
  void cart.refresh()
  await vi.advanceTimersByTimeAsync(ANSWER)
  const store = () => useMallStore().cart.cart_list[0]!
  return { ...cart, store, line: () => store().goods[0]! }
}

it('keeps what the user changes while the cart is read again', async () => {
  const cart = await openCart()
  void cart.refresh()
  cart.selectLine(cart.store(), cart.line(), false)
  for (const count of [3, 4, 5]) cart.changeCount(cart.line(), count)
  await vi.advanceTimersByTimeAsync(ANSWER)
  expect(cart.line()).toMatchObject({ goods_num: 5, cart_state: '0' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(cart.line()).toMatchObject({ goods_num: 5, cart_state: '0' })
  expect(kept).toEqual({ goods_id: 5, goods_num: 5, cart_state: '0' })
  expect(services.asked($api.changeCartGoodsCount)).toHaveLength(1)
})

it('keeps the quantity when the variant changes before the mall has saved it', async () => {
  const cart = await openCart()
  cart.changeCount(cart.line(), 7)
  void cart.changeSku(cart.line(), 6)
  await vi.advanceTimersByTimeAsync(5000)
  expect(services.asked($api.changeCartGoodsCount)).toMatchObject([{ cart_id: '11', goods_id: '6', quantity: '7' }])
})

it('keeps the variant when the quantity changes before the mall has saved it', async () => {
  const cart = await openCart()
  void cart.changeSku(cart.line(), 6)
  cart.changeCount(cart.line(), 7)
  await vi.advanceTimersByTimeAsync(5000)
  expect(kept).toMatchObject({ goods_id: 6, goods_num: 7 })
})

it('shows what holds when the mall refuses another variant', async () => {
  const cart = await openCart()
  services.answers[$api.changeCartGoodsCount] = { code: 400, datas: { error: '库存不足' } }
  cart.changeCount(cart.line(), 7)
  void cart.changeSku(cart.line(), 6)
  await vi.advanceTimersByTimeAsync(5000)
  expect(cart.line()).toMatchObject({ goods_id: 5, goods_num: 2 })
})
