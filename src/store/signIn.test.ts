/*
 * Runs the root, mall and vip stores together against faked services, and checks what they hold
 * after a sign-in, a sign-out, a change of user and odd answers about pets or the cart. A test
 * steers the stores through the shared `services`: it overwrites entries of `answers`, keyed by
 * path, before the store call that should meet them, and then reads `calls` or `asked()` to see
 * what was requested.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { $api } from '@/utils/api'
import { useMallStore, useRootStore, useVipStore } from '.'
import { fakeServices, offline, restart } from './fakeServices'

const anna = { userId: 'A', token: 'token-a', wechatMobile: '13800000001' }
const ben = { userId: 'B', token: 'token-b', wechatMobile: '13800000002' }
const mao = { petId: 'p1', petName: '猫猫' }
const wang = { petId: 'p2', petName: '旺旺' }

let services: ReturnType<typeof fakeServices>

// Storage is emptied before `restart()`, so the stores begin without a remembered user. New
// services for each test keep a changed answer or a request count from reaching the next one.
beforeEach(() => {
  localStorage.clear()
  feedback.toast = undefined
  services = fakeServices({
    [$api.getPetListNew]: { code: 200, data: [mao, wang] },
    [$api.getNewPersonFlag]: { code: 200, datas: { newcomer_tag: 3, activity_exist: true } },
    [$api.getMallKey]: { datas: { key: 'mall-key', userid: 1 } },
    [$api.cart_list]: { code: 200, datas: { cart_count: 2, cart_list: [], sum: 0 } },
    '/customer-api/member/health/val': { code: 200, health_val: 90 },
    '/customer-api/vip/card/info': { code: 200, data: { vip_card_state: 1, order_sn: 'V1' } },
    '/customer-api/user/search': { code: 200, data: { userName: '安娜', userAvatar: 'a.png' } },
  })
  restart()
})

/** Signs in and waits until everything that belongs to the user is there. */
async function signIn(data = anna) {
  await useRootStore().getUserInfo({ data, initMallUser: true })
  // A resolved `getUserInfo` does not prove that the other records have arrived, so this polls
  // until the faked answers show in the stores: `newcomer_tag` 3 as `isNewPerson`,
  // `vip_card_state` 1 as `isVip`.
  await vi.waitFor(() => {
    expect(useRootStore()).toMatchObject({ isNewPerson: 3, petList: [mao, wang], memberInfo: { health_val: 90 } })
    expect(useRootStore().userinfo.userName).toBe('安娜')
    expect(useMallStore().cart.cart_count).toBe(2)
    expect(useVipStore().isVip).toBe(true)
  })
}

/**
 * Expects the values of empty stores, for the vip store those of `noCard()`. `isNewUser` and
 * `addressId` must be null again, not false or 0.
 */
function expectNothingOfAnybody() {
  const { isNewPerson, isNewUser, memberInfo, petList, currentPet } = useRootStore()
  expect([isNewPerson, isNewUser, memberInfo, petList, currentPet]).toEqual([0, null, {}, [], {}])
  const { user, addressId, cart } = useMallStore()
  expect([user, addressId, cart.cart_count]).toEqual([{}, null, 0])
  const { isVip, vipCardInfo, vipOrderList } = useVipStore()
  expect([isVip, vipCardInfo, vipOrderList]).toEqual([false, {}, []])
}

describe('signing in and out', () => {
  it('restores the remembered user before any answer comes', async () => {
    await signIn()
    restart()
    // Not awaited on purpose: the next line runs before an answer can arrive, so `isLogin` can
    // only come from what was remembered.
    void useRootStore().getUserInfo({ initMallUser: true })
    expect(useRootStore().isLogin).toBe(true)
  })

  it('sends no requests without a remembered user', async () => {
    expect(await useRootStore().getUserInfo({ initMallUser: true })).toBeUndefined()
    expect(useRootStore().isLogin).toBe(false)
    expect(services.calls).toEqual([])
  })

  it('keeps the session when everything that belongs to the user fails to load', async () => {
    for (const path of ['/customer-api/member/health/val', $api.getPetListNew, $api.getNewPersonFlag, $api.getMallKey])
      services.answers[path] = offline
    expect(await useRootStore().getUserInfo({ data: anna, initMallUser: true })).toEqual(anna)
    expect(useRootStore().isLogin).toBe(true)
  })

  it('drops all data of the user on sign-out, and loads those of the next user', async () => {
    await signIn()
    // Gives `isNewUser` and `addressId` a value first; still null, they would pass the check below
    // even if sign-out left them alone.
    useRootStore().UPDATA_NEW_USER({ isNewUser: true })
    useMallStore().SET_MALL_ADDRESS_ID(5)
    localStorage.setItem('orderArea', '{}')
    await useRootStore().logout()
    expectNothingOfAnybody()
    expect([useRootStore().isLogin, useRootStore().userinfo]).toEqual([false, {}])
    expect(localStorage.getItem('orderArea')).toBeNull()
    await signIn(ben)
    // One request for each sign-in: the flag is fetched again for the second user, not kept from
    // the first.
    expect(services.asked($api.getNewPersonFlag)).toHaveLength(2)
  })

  it('forgets the last user when another one signs in, and ignores late answers for the last one', async () => {
    await signIn()
    // Does nothing until the service is asked for the pets; only then does it become the function
    // that releases the held answer.
    let answerLate = () => {}
    services.answers[$api.getPetListNew] = () =>
      new Promise(resolve => (answerLate = () => resolve({ code: 200, data: [mao] })))
    const late = useRootStore().fetchPetList({ reload: true })
    // The first request came from `signIn`, the second is the held one. Answering before it exists
    // would release nothing, and `late` would never settle.
    await vi.waitFor(() => expect(services.asked($api.getPetListNew)).toHaveLength(2))
    useRootStore().USER_LOGIN(ben)
    expectNothingOfAnybody()
    answerLate()
    // Waits until the store has dealt with the late answer; `petList` would be empty anyway if it
    // were read sooner.
    await decoratePromise(late)
    expect(useRootStore().petList).toEqual([])
  })
})

describe('pets', () => {
  // Each row gives the reloaded list and the pet expected as current, starting from [mao, wang]
  // with wang chosen.
  it.each([
    ['keeps the current pet, with its new record', [mao, { ...wang, petName: '汪汪' }], { ...wang, petName: '汪汪' }],
    ['takes the first one when the current pet is gone', [mao], mao],
    ['shows no pet when the last one is gone', [], {}],
    ['takes a missing list for an empty one', null, {}],
  ])('%s', async (_, data, current) => {
    await signIn()
    // wang is second in the list, so keeping the current pet and falling back to the first one
    // give different results.
    useRootStore().SET_CURRENT_PET(wang)
    services.answers[$api.getPetListNew] = { code: 200, data }
    await useRootStore().fetchPetList({ reload: true })
    expect(useRootStore()).toMatchObject({ petList: data ?? [] })
    expect(useRootStore().currentPet).toEqual(current)
  })
})

describe('the mall', () => {
  it('signs in once for several calls at the same time', async () => {
    useRootStore().USER_LOGIN(anna)
    // Both calls start before either has an answer, so the second has to share the request of the
    // first.
    const users = await Promise.all([useMallStore().initMallUser(), useMallStore().initMallUser()])
    expect(users).toEqual([
      { key: 'mall-key', userid: 1 },
      { key: 'mall-key', userid: 1 },
    ])
    expect(services.asked($api.getMallKey)).toHaveLength(1)
  })

  it('survives an answer without a record, and asks nothing without a mobile number', async () => {
    // Without a mobile number the promise resolves with this text; it does not reject.
    expect(await useMallStore().initMallUser()).toBe('手机号未注册')
    expect(services.calls).toEqual([])
    useRootStore().USER_LOGIN(anna)
    services.answers[$api.getMallKey] = { code: 400 }
    expect(await useMallStore().initMallUser()).toEqual({})
    await useRootStore().logout()
  })

  // Two failures with different outcomes: an unreadable cart after a successful add is ignored,
  // while a refusal of the add itself rejects.
  it('counts goods as added even if the cart cannot be read again', async () => {
    services.answers[$api.cart_counts] = offline
    await useMallStore().putCart({ goods_id: 12, quantity: 2 })
    // Goods and quantity travel as one text: `goods_id` 12 and `quantity` 2 become "12|2".
    expect(services.asked('/index.php?act=member_cart&op=cart_add')).toMatchObject([{ goods_ids: '12|2' }])
    services.answers['/index.php?act=member_cart&op=cart_add'] = { code: 400, datas: { error: '库存不足' } }
    await expect(useMallStore().putCart({ goods_id: 12, quantity: 2 })).rejects.toBeTruthy()
  })

  // `cart_count` is 9 whatever the goods are, so only the cart lines can show whether something
  // was added.
  const cart = (...goods: object[]) => ({ code: 200, datas: { cart_count: 9, cart_list: [{ goods }], sum: 0 } })
  const one = { goods_id: '12', goods_num: '1' }
  // Two pieces of goods 12 are asked for and the answer is lost. From 1 to 3 pieces means they
  // arrived; still 1, with goods 15 new beside it, means they did not. With either cart
  // unreadable, the user is told that it may have worked.
  it.each([
    ['they are there', cart(one), cart({ ...one, goods_num: '3' }), true, ''],
    [
      'only others have come, from another phone',
      cart(one),
      cart(one, { goods_id: '15', goods_num: '4' }),
      false,
      '失败',
    ],
    ['the cart was not known before', offline, cart(one), false, '可能已经成功'],
    ['the cart cannot be read now', cart(one), offline, false, '可能已经成功'],
  ])('after a lost answer to goods for the cart, %s', async (_, before, after, isAdded, text) => {
    services.answers[$api.cart_list] = before
    // Puts the earlier cart into the store; `decoratePromise` keeps the offline row from failing
    // here.
    await decoratePromise(useMallStore().refreshCart())
    services.answers[$api.cart_list] = after
    services.answers['/index.php?act=member_cart&op=cart_add'] = offline
    expect(await useMallStore().addToCart({ goods_ids: '12|2' })).toBe(isAdded)
    expect(feedback.toast?.text ?? '').toContain(text)
  })
})
