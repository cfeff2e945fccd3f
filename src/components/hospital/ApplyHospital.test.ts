import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useCityInfoStore } from '@/store/cityInfo'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import ApplyHospital from './ApplyHospital.vue'

it('shows no hospital of the place where the user was before', async () => {
  const chain = { chain_name: '南湖分院', distance: '1.2' }
  const services = fakeServices({ [$api.nearbyChainList]: { code: 200, datas: { data: [chain] } } })
  restart()
  const placeAt = (lat: number) => useCityInfoStore().SET_POSITION_CITY({ location: { lat, lng: 116 } })
  placeAt(39)
  const section = mount(ApplyHospital, { props: { goodsInfo: { goods_commonid: 1 } } })
  await flushPromises()
  expect(section.text()).toContain('南湖分院')
  services.answers[$api.nearbyChainList] = offline
  placeAt(31)
  await flushPromises()
  expect(section.text()).not.toContain('南湖分院')
  expect(section.text()).toContain('重试')
})
