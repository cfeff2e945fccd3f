import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { startPullDownRefresh } from '@/platform/pageControls'
import { type Page, raise } from '@/platform/pages'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useCityInfoStore } from '@/store/cityInfo'
import { $api } from '@/utils/api'
import OnlineDoctorList from './OnlineDoctorList.vue'

/** names by code, in the service's order */
let doctors: Record<string, string>
const answerList = ({ page_index, page_size }: Record<string, unknown>) => {
  const rows = Object.entries(doctors).map(([doctor_code, doctor_name]) => ({ doctor_code, doctor_name }))
  const end = Number(page_index) * Number(page_size)
  return { code: 200, data: rows.slice(end - Number(page_size), end), page_count: rows.length }
}
const departments = Array.from({ length: 2 }, (_, index) => ({ id: index + 1, department_name: `科室${index + 1}` }))

let services: ReturnType<typeof fakeServices>
const asked = () => services.asked($api.getDoctorList)

beforeEach(() => {
  localStorage.clear()
  doctors = Object.fromEntries(Array.from({ length: 12 }, (_, index) => [`D${index}`, `医生${index}`]))
  services = fakeServices({
    [$api.getDoctorList]: answerList,
    [$api.getDepartmentList]: { code: 200, data: departments },
  })
  restart()
})

async function open(mode?: 'local') {
  const page = { route: 'pages/tabs/hospital', phase: 'shown', listeners: new Map() } as Page
  const list = mount(OnlineDoctorList, { props: { mode }, global: { provide: { [PAGE as symbol]: page } } })
  await flushPromises()
  const tap = async (name: string) => {
    await list
      .findAll('button')
      .find(button => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  return {
    tap,
    text: () => list.text(),
    names: () => list.findAll('article h3 b').map(name => name.text()),
    happens: async (event: 'show' | 'reachBottom') => {
      raise(page, event)
      await flushPromises()
    },
    pullDown: async () => {
      startPullDownRefresh(page)
      await flushPromises()
    },
  }
}

it('grows with the page and stays whole when the user comes back to it', async () => {
  const list = await open()
  expect(list.names()).toHaveLength(5)
  await list.happens('reachBottom')
  doctors.D7 = '新名字'
  await list.happens('show')
  expect(list.names()).toHaveLength(10)
  expect(list.names()).toContain('新名字')
  await list.happens('reachBottom')
  expect(new Set(list.names()).size).toBe(12)
  expect(list.text()).toContain('没有更多了')

  services.answers[$api.getDoctorList] = offline
  await list.happens('show')
  expect(list.names()).toHaveLength(12)
})

it('keeps a quick tag for all pages, until the user pulls the page down', async () => {
  const list = await open()
  await list.tap('异宠')
  await list.happens('reachBottom')
  await list.pullDown()
  expect(asked().map(({ page_index, skilled }) => [page_index, skilled])).toEqual([
    [1, ''],
    [1, '3'],
    [2, '3'],
    [1, ''],
  ])
})

it('asks for the doctors of the city where the user is', async () => {
  await open('local')
  useCityInfoStore().SET_POSITION_CITY({ ad_info: { city: '杭州市' } })
  await vi.waitFor(() => expect(asked().map(({ city }) => city)).toEqual(['上海市', '杭州市']))
})

it('narrows the local doctors to a department', async () => {
  const list = await open('local')
  for (const name of ['科室2', '科室2', '全部']) await list.tap(name)
  expect(asked().map(({ department_ids, doctor_tags }) => [department_ids, doctor_tags])).toEqual([
    [[], [1]],
    [[2], [1]],
    [[], [1]],
  ])
})
