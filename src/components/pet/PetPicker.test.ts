import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { validatePet } from '@/domain/pet/pet'
import { feedback } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { newPage } from '@/platform/pages/page'
import { decoratePromise } from '@/platform/result'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'
import { $api } from '@/utils/api'
import PetPicker from './PetPicker.vue'

const mimi = { petId: 'a', petName: '咪咪', petSex: 2, petKindofStr: '猫', petVarietyStr: '布偶猫', petNeutering: 0 }
const pets = [
  { ...mimi, petBirthday: '2024-03-08 00:00:00' },
  { ...mimi, petId: 'b', petName: '可乐' },
] as Pet[]

let services: ReturnType<typeof fakeServices>
let page: Page
beforeEach(() => {
  page = newPage({ route: '', query: {}, carry: {}, record: {}, tab: undefined })
  localStorage.clear()
  feedback.toast = undefined
  services = fakeServices({ [$api.getPetListNew]: { code: 200, data: pets } })
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '13800000001' })
})

async function open(props: object) {
  const picker = mount(PetPicker, { props, global: { provide: { [PAGE as symbol]: page } } })
  await flushPromises()
  return {
    picker,
    tap: async (name: string) => {
      const button = picker.findAll('button').find(one => one.text().includes(name))
      await button!.trigger('click')
      await flushPromises()
    },
    /** names of the pets in each `change` so far */
    changes: () => picker.emitted<[Pet[]]>('change')?.map(([list]) => list.map(pet => pet.petName).join('+')) ?? [],
  }
}

it('chooses the first pet as soon as there is one, then what the user taps or has just added', async () => {
  const { tap, changes } = await open({ selectFirst: true, addType: '' })
  await tap('可乐')
  await tap('可乐')
  expect(changes()).toEqual(['咪咪', '可乐', '可乐'])

  useRootStore().SET_PETLIST([...pets, { petId: 'c', petName: '新来的' }])
  await flushPromises()
  for (const take of page.takers.get('checkPet')!) take('c' as never)
  await flushPromises()
  expect(changes().slice(3)).toEqual(['可乐', '新来的'])
  // deleted on another phone: no other pet takes its place
  useRootStore().SET_PETLIST([pets[0]!])
  await flushPromises()
  expect(changes().at(-1)).toBe('')
  useRootStore().UPDATE_USERINFO({ userId: 'B' })
  useRootStore().SET_PETLIST([pets[1]!])
  await flushPromises()
  expect(changes().at(-1)).toBe('可乐')
})

it('takes several pets, lets go of them again, and says why one cannot be chosen', async () => {
  const { tap, changes } = await open({ multiple: true, check: validatePet })
  await tap('可乐')
  expect([changes(), feedback.toast?.text]).toEqual([[], '宠物年龄信息为空，请前往[我的-我的宠物]完善。'])
  useRootStore().SET_PETLIST(pets.map(pet => ({ ...pet, petBirthday: '2024-03-08 00:00:00' })))
  await flushPromises()
  for (const name of ['可乐', '咪咪', '可乐']) await tap(name)
  expect(changes()).toEqual(['可乐', '咪咪+可乐', '咪咪'])
})

it('starts with the pet that the page names, and shows no other where it is fixed', async () => {
  const { picker, changes } = await open({ modelValue: ['b'], readOnly: true })
  expect([changes(), picker.findAll('button').map(one => one.text())]).toEqual([['可乐'], ['可乐猫-布偶猫']])
  expect((await open({ modelValue: ['gone'] })).changes()).toEqual([''])
})

it('lists only those that the page wants, and chooses the first of them', async () => {
  const { picker, changes } = await open({ selectFirst: true, only: ({ petId }: Pet) => petId === 'b' })
  expect([changes(), picker.findAll('button').length]).toEqual([['可乐'], 1])
})

it('loads the pet that was just added where the list could not be read', async () => {
  const { tap, changes } = await open({ selectFirst: true, addType: '' })
  services.answers[$api.getPetListNew] = offline
  await decoratePromise(useRootStore().fetchPetList({ reload: true }))
  for (const take of page.takers.get('checkPet')!) take('c' as never)
  raise(page, 'show')
  await flushPromises()
  services.answers[$api.getPetListNew] = { code: 200, data: [...pets, { petId: 'c', petName: '新来的' }] }
  await tap('重新加载')
  expect(changes().at(-1)).toBe('新来的')
})

it('does not take pets that could not be loaded for none', async () => {
  services.answers[$api.getPetListNew] = offline
  const { picker, tap, changes } = await open({ selectFirst: true })
  expect(picker.text()).not.toContain('还没有添加宠物')
  services.answers[$api.getPetListNew] = { code: 200, data: pets }
  await tap('重')
  expect(changes()).toEqual(['咪咪'])
})
