import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { startPages } from '@/platform/pages'
import { useRootStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { push } from '@/utils/router'
import PetCard from './PetCard.vue'

vi.mock('@/utils/router')

const CARE = '/customer-api/pet/get-new-date'
const pets = [
  { petId: 'cat', petName: '糯米', petKindof: 1000, petSex: 2, petVarietyStr: '英短', ageStr: '1岁' },
  { petId: 'dog', petName: '可乐', petKindof: 1001, petSex: 1 },
]
const due = (record_type: number, day_num: number, show = 0) => ({ record_type, day_num, show })

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  services = fakeServices({ [$api.getPetListNew]: { code: 200, data: pets } })
  restart()
  vi.mocked(push).mockClear()
})

async function open() {
  void useRootStore().getUserInfo({ data: { userId: 'A', token: 'a', wechatMobile: '138' } })
  const page = { phase: 'shown', listeners: new Map() }
  const card = mount(PetCard, { global: { provide: { [PAGE as symbol]: page } } })
  await flushPromises()
  const tap = async (name: string) => {
    await card.get(`button[aria-label="${name}"]`).trigger('click')
    await flushPromises()
  }
  return { card, tap, tips: () => card.findAllComponents({ name: 'TurningLines' }).flatMap(one => one.props('lines')) }
}

it('reminds of what is due within three days or was never recorded', async () => {
  const all = [due(1, 1), due(2, 3), due(3, 4), due(4, 0), due(5, -2), due(6, 0, 1)]
  services.answers[CARE] = { code: 200, data: all }
  const { card, tips } = await open()
  expect(tips()).toEqual([all[0], all[1], all[5]])
  expect(card.text()).toContain('英短母1岁')
  await card.get('.tip').trigger('click')
  await flushPromises()
  expect(push).toHaveBeenCalledWith('/app/mall/category/index?index=2&id=5')
})

it('never shows the reminders of one pet for another', async () => {
  let answerCat: (reply: object) => void = () => {}
  services.answers[CARE] = ({ pet_id }: Record<string, unknown>) =>
    pet_id === 'cat' ? new Promise(resolve => (answerCat = resolve)) : { code: 200, data: [due(5, 1)] }
  const { tap, tips } = await open()
  await tap('可乐')
  answerCat({ code: 200, data: [due(1, 1)] })
  await flushPromises()
  expect(tips()).toEqual([due(5, 1)])

  services.answers[CARE] = offline
  await tap('糯米')
  expect(tips()).toEqual([])
})

it('does not invite the user to add a pet while their pets load', async () => {
  const invitation = '快来戳我，添加宠物～'
  let answer: (reply: object) => void = () => {}
  services.answers[$api.getPetListNew] = () => new Promise(resolve => (answer = resolve))
  const { card, tap } = await open()
  expect(card.text()).not.toContain(invitation)
  answer({ code: 200, data: [] })
  await flushPromises()
  expect(card.text()).toContain(invitation)
  expect(services.asked($api.getPetListNew)).toHaveLength(1)

  useRootStore().USER_EXIT()
  // the tap waits until the page on top closes
  await startPages()
  await tap('添加宠物')
  expect(push).toHaveBeenLastCalledWith('/app/authorize/miniLogin')
})

it('does not invite the user to add a pet when their pets could not be loaded, and loads them again on a tap', async () => {
  services.answers[$api.getPetListNew] = offline
  const { card } = await open()
  expect(card.text()).toContain('没有加载出来')
  expect(card.find('.bubble').exists()).toBe(false)
  services.answers[$api.getPetListNew] = { code: 200, data: pets }
  await card.get('.info').trigger('click')
  await flushPromises()
  expect(card.text()).toContain('糯米')
})
