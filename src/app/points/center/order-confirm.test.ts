import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { raise } from '@/platform/pages'
import { newPage } from '@/platform/pages/page'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import OrderConfirm from './order-confirm.vue'

beforeEach(() => {
  localStorage.clear()
  restart()
})

it('proposes the default address, but not in place of a chosen one that is gone', async () => {
  const home = { address_id: '1', true_name: '家', is_default: '1' }
  const office = { address_id: '2', true_name: '公司', is_default: '0' }
  const services = fakeServices()
  const page = newPage({ route: 'p', query: { goods_id: '7' }, carry: {}, record: {}, tab: undefined })
  const view = mount(OrderConfirm, { global: { provide: { [PAGE as symbol]: page } } })
  const addressAfter = async (...address_list: object[]) => {
    services.answers[$api.listMallAddress] = { code: 200, datas: { address_list } }
    raise(page, 'show')
    await flushPromises()
    return view.get('.address').text()
  }
  expect(await addressAfter(home, office)).toContain('家')
  for (const choose of page.takers.get('checkAddressChange')!) choose(office as never)
  expect(await addressAfter(home, { ...office, true_name: '新公司' })).toContain('新公司')
  expect([await addressAfter(home), await addressAfter(home)]).toEqual(['收货地址', '收货地址'])
})
