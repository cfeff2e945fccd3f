import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { showModal, showToast } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import { handBack, type PageQuery, raise } from '@/platform/pages'
import { newPage } from '@/platform/pages/page'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $http } from '@/utils/appRequest'
import { back } from '@/utils/router'
import AddressList from './addressList.vue'

vi.mock('@/platform/pages', async original => ({
  ...(await original<object>()),
  handBack: vi.fn(),
}))
vi.mock('@/platform/feedback', async original => ({
  ...(await original<object>()),
  showModal: vi.fn(async () => 'confirm'),
  showToast: vi.fn(),
}))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), back: vi.fn() }))

const placed = { area_txlat: '39.98', area_txlng: '116.47', is_default: '0' }
const book = [
  { ...placed, address_id: '1', address: '一号' },
  { ...placed, address_id: '2', address: '二号', area_txlat: '0.000000' },
  { ...placed, address_id: '3', address: '三号', is_default: '1' },
]

/** Opens the page for a signed-in user whose address book holds these entries. */
async function open(query: PageQuery, address_list: object[], deleted: unknown = '1') {
  setActivePinia(createPinia())
  useRootStore().IS_LOGIN(true)
  useMallStore().setCurrentAddress('3')
  vi.spyOn($http.mall, 'post').mockImplementation(async url => ({
    code: 200,
    datas: url.includes('address_del') ? deleted : { address_list },
  }))
  const page = newPage({ route: '', query, carry: {}, record: {}, tab: undefined })
  const view = mount(AddressList, { global: { provide: { [PAGE as symbol]: page }, stubs: { KvTabPopup: true } } })
  raise(page, 'load')
  raise(page, 'show')
  await flushPromises()
  return view
}

test('an address that is picked reaches the page below and the listeners', async () => {
  const heard = vi.fn()
  bus.once('getChooseAddress', heard)
  const view = await open({ type: 'true', currentSelectedId: '3' }, book)
  const entries = view.findAll('.entry')
  expect(entries.map(entry => entry.text())).toEqual(['默认地址三号', '一号', '二号'])
  expect(entries.map(entry => entry.attributes('aria-pressed'))).toEqual(['true', 'false', 'false'])

  // without a position on the map it shows faded, and can be picked all the same
  await entries[2]!.trigger('click')
  expect(vi.mocked(handBack).mock.calls).toEqual([['checkAddressChange', book[1]]])
  expect(heard.mock.calls).toEqual([[book[1]]])
  expect(back).toHaveBeenCalledTimes(1)
})

test('an empty address book leaves no address chosen', async () => {
  const view = await open({}, [])
  expect([view.text().includes('暂无地址'), useMallStore().addressId]).toEqual([true, null])
})

test.each([
  { answer: 'confirm', deleted: '1', left: null, toasts: [] },
  { answer: 'confirm', deleted: '0', left: '3', toasts: [['删除失败']] },
  { answer: 'dismiss', deleted: '1', left: '3', toasts: [] },
] as const)('$answer and the mall says $deleted: chosen is $left', async ({ answer, deleted, left, toasts }) => {
  vi.mocked(showToast).mockClear()
  vi.mocked(showModal).mockResolvedValue(answer)
  const view = await open({}, book, deleted)
  await view.get('.acts button').trigger('click')
  await flushPromises()
  expect([useMallStore().addressId, vi.mocked(showToast).mock.calls]).toEqual([left, toasts])
})
