/*
 * Follows `getVipCardInfo` through its two requests, the order list and then the card, and checks
 * which card it asks for and what it keeps. The card store remembers the orders of the previous
 * call, so the calls within a test build on each other.
 */
import { beforeEach, expect, it } from 'vitest'
import { useRootStore, useVipStore } from '.'
import { fakeServices, restart } from './fakeServices'

const CARD = '/customer-api/vip/card/info'
const ORDERS = '/customer-api/vip/order/list'
const order = (t_id: number) => ({ id: t_id, t_id, order_sn: `V${t_id}` })

let services: ReturnType<typeof fakeServices>

beforeEach(() => {
  localStorage.clear()
  // A function gives each request a new record, which matters because `getVipCardInfo` writes into
  // the reply and keeps it as `vipCardInfo`.
  services = fakeServices({ [CARD]: () => ({ code: 200, data: { vip_card_state: 1, order_sn: 'own' } }) })
  restart()
})

it('requests no cards for a signed-out user', async () => {
  await useVipStore().getVipCardInfo({ isCheckOrder: true })
  expect(services.calls.map(({ path }) => path)).toEqual([CARD])
  expect(useVipStore()).toMatchObject({ isVip: true, vipCardInfo: { order_sn: 'own' } })
})

it('keeps the shown card, and shows the first one when the number of cards has changed', async () => {
  const store = useVipStore()
  useRootStore().USER_LOGIN({ token: 't', wechatMobile: '138' })
  store.SET_VIP_CARD_INFO({ order_sn: 'V2' })
  // No orders are stored yet, so the count does not pass for changed and V2 is found by its
  // `order_sn`. The next list has 3 orders against 2, so its first one, V3, is taken.
  services.answers[ORDERS] = { code: 200, data: [order(1), order(2)] }
  await store.getVipCardInfo({ isCheckOrder: true })
  expect(store.vipCardInfo.order_sn).toBe('V2')
  services.answers[ORDERS] = { code: 200, data: [order(3), order(1), order(2)] }
  await store.getVipCardInfo({ isCheckOrder: true })
  expect(services.asked(CARD)).toMatchObject([
    { id: 2, order_sn: 'V2' },
    { id: 3, order_sn: 'V3' },
  ])
})

it('takes the answer to an ended session for no word on the user’s card', async () => {
  const store = useVipStore()
  useRootStore().USER_LOGIN({ token: 't', wechatMobile: '138' })
  services.answers[ORDERS] = { code: 401 }
  // State 0 would mean no card, but after the 401 it is stored as undefined, which `toEqual`
  // treats as missing.
  services.answers[CARD] = () => ({ code: 200, data: { vip_card_state: 0, card_name: '健康卡' } })
  await store.getVipCardInfo({ isCheckOrder: true })
  expect(store.vipCardInfo).toEqual({ card_name: '健康卡' })
  // With an active card already held, the same reply must change nothing.
  store.SET_VIP_CARD_INFO({ order_sn: 'own', vip_card_state: 1 })
  await store.getVipCardInfo({ isCheckOrder: true })
  expect(store.vipCardInfo).toEqual({ order_sn: 'own', vip_card_state: 1 })
})
