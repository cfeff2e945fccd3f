import { beforeEach, describe, expect, it, vi } from 'vitest'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import * as stores from '.'
import { fakeServices, restart } from './fakeServices'
import { phoneFields } from './ownership'
import { putAwayThings } from './persistence'

const { useCityInfoStore, useLocalMallStore, useMallStore, useRootStore, useSearchStore } = stores
const anna = { userId: 'A', token: 'token-a', wechatMobile: '13800000001' }
const ben = { userId: 'B', token: 'token-b', wechatMobile: '13800000002' }

beforeEach(() => {
  localStorage.clear()
  fakeServices()
  restart()
})

/** What somebody leaves in the stores and, as pages do, in the storage. */
function leaveThings() {
  useLocalMallStore().SET_SHOPS_DETAILS({ finance_code: 'F1' })
  useLocalMallStore().SET_SHOPPING_CART([{ id: 1, sku_id: 1, num: 3, price: '0.1' }])
  useMallStore().SET_ORDER_AREA({ address_id: 5 })
  void useSearchStore().storageWord('猫粮')
  setStorageSync('somePageKey', 'secret')
}
const things = () => [
  useLocalMallStore().shopsList.length,
  useMallStore().orderArea.address_id,
  useSearchStore().words[0],
  getStorageSync('somePageKey'),
]
const all = [1, 5, '猫粮', 'secret']
const nothing = [0, undefined, undefined, undefined]

describe('what somebody has chosen or typed', () => {
  it.each<[string, () => unknown, unknown[]]>([
    ['stays with a guest who signs in', () => useRootStore().USER_LOGIN(anna), all],
    [
      'is still there after a session has ended and the same user signs in',
      () => {
        useRootStore().USER_LOGIN(anna)
        useRootStore().USER_EXIT()
        useRootStore().USER_LOGIN({ ...anna, token: 'new' })
      },
      all,
    ],
    [
      'goes when somebody else signs in after the end of a session',
      () => {
        useRootStore().USER_LOGIN(anna)
        useRootStore().USER_EXIT()
        useRootStore().USER_LOGIN(ben)
      },
      nothing,
    ],
    [
      'goes at once when the user signs out',
      () => {
        useRootStore().USER_LOGIN(anna)
        void useRootStore().logout()
      },
      nothing,
    ],
  ])('%s', (_, signIn, left) => {
    leaveThings()
    signIn()
    expect(things()).toEqual(left)
  })

  it('goes also when the app was started anew, and its store is not loaded', () => {
    useRootStore().USER_LOGIN(anna)
    leaveThings()
    useRootStore().USER_EXIT()
    restart()
    useRootStore().USER_LOGIN(ben)
    expect(JSON.stringify(localStorage)).not.toMatch(/F1|猫粮|secret/)
    expect(things()).toEqual(nothing)
  })

  it('after a sign-out, what a guest leaves belongs to whoever signs in next', async () => {
    useRootStore().USER_LOGIN(anna)
    await useRootStore().logout()
    leaveThings()
    useRootStore().USER_LOGIN(ben)
    expect(things()).toEqual(all)
  })
})

describe('when a user whose session has ended goes on without signing in', () => {
  beforeEach(() => {
    useRootStore().USER_LOGIN(anna)
    leaveThings()
    useRootStore().USER_EXIT()
    putAwayThings()
  })

  it.each([
    ['they find their things once they sign in', anna, [1, '猫粮', 'secret']],
    ['somebody else never does', ben, [0, undefined, undefined]],
  ])('the app shows nothing of theirs, and %s', (_, next, found) => {
    expect(things()).toEqual(nothing)
    // as at a start of the app
    putAwayThings()
    useRootStore().USER_LOGIN(next)
    const [shops, , word, key] = things()
    expect([shops, word, key]).toEqual(found)
    expect(localStorage.getItem('putAway')).toBeNull()
  })

  it('what they choose meanwhile joins it', () => {
    void useSearchStore().storageWord('猫砂')
    useLocalMallStore().SET_SHOPS_DETAILS({ finance_code: 'F1' })
    useLocalMallStore().SET_SHOPPING_CART([
      { id: 1, sku_id: 1, num: 1, price: '0.1' },
      { id: 2, sku_id: 2, num: 1, price: '5' },
    ])
    useLocalMallStore().SET_SHOPS_DETAILS({ finance_code: 'F2' })
    useLocalMallStore().SET_SHOPPING_CART([{ id: 3, sku_id: 3, num: 1, price: '1' }])
    useRootStore().USER_LOGIN(anna)
    expect(useSearchStore().words).toEqual(['猫砂', '猫粮'])
    expect(useLocalMallStore().shopsList.map(shop => [shop.shoppingCartNum, shop.shoppingCartPrice])).toEqual([
      [2, 5.1],
      [1, 1],
    ])
  })
})

it('keeps what belongs to the phone: a place that it has found, but no address of the user', async () => {
  const found = { fullname: '公园' }
  useMallStore().SET_DIS_ID('7')
  useCityInfoStore().SET_POSITION_CITY(found)
  await useRootStore().logout()
  expect([useMallStore().dis_id, useCityInfoStore().positionCity]).toEqual(['7', found])
  useCityInfoStore().SET_POSITION_CITY({ fullname: '3号楼502', isOwnAddress: true })
  await useRootStore().logout()
  expect(useCityInfoStore().positionCity).toEqual({})
  restart()
  expect([useMallStore().dis_id, useCityInfoStore().positionCity]).toEqual(['7', {}])
})

it('names no field that a store does not have', () => {
  const uses = Object.values(stores).filter((one): one is typeof useRootStore => typeof one === 'function')
  const states = Object.fromEntries(uses.map(use => [use.$id, Object.keys(use().$state)]))
  for (const [store, fields] of Object.entries(phoneFields))
    expect(states[store]).toEqual(expect.arrayContaining(Object.keys(fields!)))
})

describe('another tab of the browser', () => {
  /** What the other tab saves arrives with an event. */
  function changeElsewhere(key: string, value: unknown) {
    localStorage.setItem(key, JSON.stringify(value))
    window.dispatchEvent(Object.assign(new Event('storage'), { key }))
  }

  it('fills a cart, which the open shop here shows and does not overwrite', () => {
    useLocalMallStore().SET_SHOPS_DETAILS({ finance_code: 'F1' })
    const line = { id: 1, sku_id: 1, num: 3, price: '0.1' }
    changeElsewhere('store.localMall.shopsList', [
      { finance_code: 'F1', shoppingCart: [line], shoppingCartNum: 3, shoppingCartPrice: 0.3 },
      { finance_code: 'F2', shoppingCart: [line], shoppingCartNum: 3, shoppingCartPrice: 0.3 },
    ])
    const { shopsDetails, SET_SHOPPING_CART } = useLocalMallStore()
    SET_SHOPPING_CART([...shopsDetails.shoppingCart, { ...line, id: 2 }])
    expect(getStorageSync('store.localMall.shopsList')).toMatchObject([{ shoppingCartNum: 6 }, { shoppingCartNum: 3 }])
  })

  it('signs somebody else in: the app starts over here, and leaves their session alone', () => {
    const reload = vi.spyOn(window.location, 'reload').mockImplementation(() => {})
    useRootStore().USER_LOGIN(anna)
    changeElsewhere('store.root.userinfo', { ...anna, userName: '安娜' })
    expect(useRootStore().userinfo.userName).toBe('安娜')
    expect(reload).not.toHaveBeenCalled()
    changeElsewhere('store.root.userinfo', ben)
    expect(reload).toHaveBeenCalled()
    expect(getStorageSync('store.root.userinfo')).toEqual(ben)
  })
})
