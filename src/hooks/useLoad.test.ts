import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import ListEnd from '@/components/control/ListEnd.vue'
import { feedback } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { $http, type Reply } from '@/utils/appRequest'
import { session } from '@/utils/appRequest/session'
import { fakeServices, offline } from '@/store/fakeServices'
import { type Loaded, NOT_REFRESHED, useLoad } from './useLoad'

const user: { token?: string; userId?: string } = {}
session.user = () => user
afterEach(() => void Object.assign(user, { token: undefined, userId: undefined }))

function open(answer: object, name?: string) {
  const services = fakeServices({ '/pet': answer })
  const page = { listeners: new Map() } as unknown as Page
  let loaded!: Loaded<string>
  const Screen = defineComponent({
    setup() {
      loaded = useLoad(
        () => $http.local.get<Reply<{ name?: string }>>('/pet'),
        reply => reply.data.name,
        name ? () => name : undefined,
      )
      return () => null
    },
  })
  mount(Screen, { global: { provide: { [PAGE as symbol]: page } } })
  const load = async () => {
    await loaded.load()
    return [loaded.state.value, loaded.answer.value]
  }
  return { load, services, page, loaded }
}

it('keeps the shown record when a reload fails, and shows no toast', async () => {
  const { load, services } = open({ code: 200, data: { name: '糯米' } })
  expect(await load()).toEqual(['ready', '糯米'])
  services.answers['/pet'] = offline
  expect(await load()).toEqual(['failed', '糯米'])
  expect(feedback.toast).toBeUndefined()
})

it.each([
  ['without the record', { code: 200, data: {} }],
  ['that refuses', { code: 500, message: '系统繁忙', data: { name: '糯米' } }],
])('counts a reply %s as a failure', async (_, reply) => {
  expect(await open(reply).load()).toEqual(['failed', undefined])
})

it('asks again once the user has signed in', async () => {
  const { load, services, page, loaded } = open({ code: 401, data: {} })
  expect(await load()).toEqual(['signedOut', undefined])
  services.answers['/pet'] = { code: 200, data: { name: '糯米' } }
  user.token = 'new'
  raise(page, 'show')
  await flushPromises()
  await new Promise(resolve => setTimeout(resolve))
  expect(loaded.answer.value).toBe('糯米')
})

it('shows a named record at once when its page opens again, until the service says something else', async () => {
  const named = (name: string) => ({ code: 200, data: { name } })
  const reopen = async (answer: object) => {
    const { load, loaded } = open(answer, 'pet 1')
    const answered = load()
    return [loaded.answer.value, ...(await answered)]
  }
  expect(await reopen(named('糯米'))).toEqual([undefined, 'ready', '糯米'])
  expect(await reopen(offline)).toEqual(['糯米', 'failed', '糯米'])
  expect(feedback.toast?.text).toBe(NOT_REFRESHED)
  expect(await reopen(named('豆包'))).toEqual(['糯米', 'ready', '豆包'])
  expect(await reopen({ code: 404, message: '没有找到' })).toEqual(['豆包', 'failed', undefined])

  expect(await reopen(named('汤圆'))).toEqual([undefined, 'ready', '汤圆'])
  user.userId = 'another'
  expect(await reopen(named('汤圆'))).toEqual([undefined, 'ready', '汤圆'])
})

it('opens a page once the connection is back, or loads anew what shows already and keeps what was typed', async () => {
  const services = fakeServices({ '/pet': offline })
  const page = { listeners: new Map(), phase: 'shown' } as unknown as Page
  let load!: () => Promise<void>
  const Screen = defineComponent(() => {
    const pet = useLoad(
      () => $http.local.get<Reply<string>>('/pet'),
      ({ data }) => data,
    )
    load = pet.load
    const typed = shallowRef('')
    async function start() {
      await load()
      typed.value = pet.answer.value ?? ''
    }
    void start()
    const type = () => (typed.value = '豆包')
    return () =>
      pet.answer.value
        ? h('button', { onClick: type }, `${pet.answer.value} ${typed.value}`)
        : h(ListEnd, { state: pet.state.value, whole: true, onRetry: start })
  })
  const view = mount(Screen, { global: { provide: { [PAGE as symbol]: page } } })
  const reconnect = (name: string) => {
    services.answers['/pet'] = { code: 200, data: name }
    window.dispatchEvent(new Event('online'))
    return flushPromises()
  }
  await flushPromises()
  await reconnect('糯米')
  expect(view.text()).toBe('糯米 糯米')

  await view.trigger('click')
  services.answers['/pet'] = offline
  await load()
  await reconnect('汤圆')
  expect(view.text()).toBe('汤圆 豆包')
})
