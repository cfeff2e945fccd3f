import { beforeEach, expect, it } from 'vitest'
import {
  useActivityStore,
  useAuthStore,
  useCityInfoStore,
  useLocalMallStore,
  useLocationStore,
  useMallStore,
  useOnlineInquiriesStore,
  useRootStore,
  useSearchStore,
} from '.'
import { restart } from './fakeServices'

beforeEach(() => {
  localStorage.clear()
  restart()
})

function fillLocalCart() {
  useLocalMallStore().SET_SHOPS_DETAILS({ finance_code: 'F1' })
  useLocalMallStore().SET_SHOPPING_CART([{ id: 1, sku_id: 1, num: 3, price: '0.1' }])
}

/** A value that the user leaves behind, where it must be restored, and a stored text that cannot be used. */
const kept: Record<string, [change: () => unknown, read: () => unknown, value: unknown, broken: string]> = {
  'root.userinfo': [
    () => useRootStore().USER_LOGIN({ token: 't' }),
    () => useRootStore().userinfo,
    { token: 't' },
    '{"token":',
  ],
  'root.click_id': [() => useRootStore().SET_CLICK_ID('c'), () => useRootStore().click_id, 'c', 'null'],
  'root.showFavArea': [() => useRootStore().SET_CLOSE_FAV(false), () => useRootStore().showFavArea, false, '0'],
  'root.hasShowPrivacyPolicy': [
    () => useRootStore().SET_HAS_SHOW_PRIVACY_POLICY(true),
    () => useRootStore().hasShowPrivacyPolicy,
    true,
    '"true"',
  ],
  'mall.dis_id': [() => useMallStore().SET_DIS_ID('7'), () => useMallStore().dis_id, '7', '["7"]'],
  'localMall.shopsList': [
    fillLocalCart,
    () => useLocalMallStore().shopsList.map(shop => [shop.finance_code, shop.shoppingCartNum, shop.shoppingCartPrice]),
    [['F1', 3, 0.3]],
    '[null]',
  ],
  'location.userLocation': [
    () => useLocationStore().SET_USER_LOCATION_NAME('上海市'),
    () => useLocationStore().userLocation.name,
    '上海市',
    '"上海市"',
  ],
  'cityInfo.positionCity': [
    () => useCityInfoStore().SET_POSITION_CITY({ location: { lat: 31, lng: 121 } }),
    () => useCityInfoStore().hasOpenedLocation,
    true,
    'null',
  ],
  'search.words': [() => useSearchStore().storageWord('猫粮'), () => useSearchStore().words, ['猫粮'], '{"0":"猫粮"}'],
  'auth.hasCameraAuthed': [() => useAuthStore().setCameraAuth(true), () => useAuthStore().hasCameraAuthed, true, '1'],
  'activity.noticedTaskIds': [
    () => useActivityStore().updateNoticedTaskIds(4),
    () => useActivityStore().noticedTaskIds,
    [4],
    '4',
  ],
  'onlineInquiries.doctorSearchRecords': [
    () => useOnlineInquiriesStore().setDoctorSearchRecords('王医生'),
    () => useOnlineInquiriesStore().doctorSearchRecords,
    ['王医生'],
    '[4]',
  ],
}

it('restores the state after a restart, since every change is stored at once', () => {
  for (const [change] of Object.values(kept)) change()
  useRootStore().SET_PAGE_LINK({ id: 1, title: '首页Tab' })
  useRootStore().IS_LOGIN(true)
  restart()
  for (const [name, [, read, value]] of Object.entries(kept)) expect(read(), name).toEqual(value)
  expect(useRootStore()).toMatchObject({ pageLink: [], isLogin: false })
})

it('starts without an id that makes every call too long, which an earlier version has kept', () => {
  localStorage.setItem('store.root.click_id', JSON.stringify('x'.repeat(9000)))
  restart()
  expect(useRootStore().click_id).toBe('')
})

it('falls back to the default of a value that cannot be used, and keeps the others', () => {
  for (const [name, [change, read, value, broken]] of Object.entries(kept)) {
    localStorage.clear()
    restart()
    const initial = JSON.stringify(read())
    for (const [change] of Object.values(kept)) change()
    localStorage.setItem(`store.${name}`, broken)
    restart()
    expect(JSON.stringify(read()), name).toBe(initial)
    const [, readOther, other] = kept[name === 'root.click_id' ? 'root.userinfo' : 'root.click_id']!
    expect(readOther(), name).toEqual(other)
    change()
    expect(read(), name).toEqual(value)
  }
})
