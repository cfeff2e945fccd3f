/*
 * Checks the news lines that `useNews` builds from two sources, the user's bills and the member
 * messages. It runs in an effect scope of its own, without a component, and the tests change the
 * user, the answers or the date and wait for the lines to follow. Each test starts from the same
 * two lines, held in `both`.
 */
import { flushPromises } from '@vue/test-utils'
import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useRootStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { useNews } from './news'

const MESSAGES = '/customer-api/member/new-message'
const bill = { orderNumber: 'B1', createdDate: '2026-03-01 09:05:00', totalAmount: 168 }
const found = (result: unknown) => ({ success: true, statusCode: 200, result })

let services: ReturnType<typeof fakeServices>
let scope: EffectScope
let news: ReturnType<typeof useNews>['news']
const lines = () => news.value.map(({ type, datetime, content }) => [type, datetime, content].join(' '))

beforeEach(() => {
  // Without fake timers this sets only the date; timeouts still run in real time, which
  // `vi.waitFor` relies on.
  vi.setSystemTime('2026-03-01T20:00:00+08:00')
  localStorage.clear()
  services = fakeServices({
    [$api.qureyzluserid]: found(['Z1']),
    [$api.queryPayedList]: found([bill, { ...bill, orderNumber: 'B0' }]),
    [MESSAGES]: { code: 200, data: { integral: { datetime: '今天 10:00', content: '+5' }, health: { datetime: '' } } },
  })
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '1' })
  scope = effectScope()
  news = scope.run(useNews)!.news
})
afterEach(() => {
  // Ends the watchers of this test, so that they do not react to the login of the next one.
  scope.stop()
  vi.useRealTimers()
})

/**
 * Of the two bills only the first is told, and the health message is missing because its time is
 * empty.
 */
const both = ['bill 今天 09:05 -￥168', 'integral 今天 10:00 +5']

test('the latest bill of today and the messages that have a time', async () => {
  await vi.waitFor(() => expect(lines()).toEqual(both))
  const [query] = services.asked($api.queryPayedList)
  expect(query).toMatchObject({ customerIdList: ['Z1'] })
  // The back reference \1 demands that both ends of the query lie on the same day.
  expect(`${query!.startDate} ${query!.endDate}`).toMatch(/^(\S+) 00:00:00 \1 23:59:59$/)

  // a new record of the same user replaces the news, and one source may fail
  services.answers[$api.queryPayedList] = offline
  useRootStore().UPDATE_USERINFO({ userName: '安娜' })
  await vi.waitFor(() => expect(lines()).toEqual(both.slice(1)))
})

test('a late answer never shows the news of the user before', async () => {
  await vi.waitFor(() => expect(lines()).toEqual(both))
  let answer: ((reply: object) => void) | undefined
  // Holds the reply back until the test calls `answer`, after another user has signed in.
  services.answers[$api.queryPayedList] = () => new Promise(resolve => (answer = resolve))
  useRootStore().UPDATE_USERINFO({ userName: '安娜' })
  await vi.waitFor(() => expect(services.asked($api.queryPayedList)).toHaveLength(2))

  useRootStore().USER_EXIT()
  await vi.waitFor(() => expect(lines()).toEqual([]))
  // The second user has no bills, so a bill line could only stem from the held reply.
  services.answers[$api.queryPayedList] = found([])
  useRootStore().USER_LOGIN({ userId: 'B', token: 'b', wechatMobile: '2' })
  await vi.waitFor(() => expect(lines()).toEqual(both.slice(1)))
  answer?.(found([bill]))
  await flushPromises()
  expect(lines()).toEqual(both.slice(1))
})

test('a bill of yesterday is not told as one of today', async () => {
  await vi.waitFor(() => expect(lines()).toEqual(both))
  services.answers[$api.queryPayedList] = found([])
  vi.setSystemTime('2026-03-02T08:00:00+08:00')
  // The second request is set off by the change of date alone and needs some real time to come,
  // hence the longer timeout.
  const next = { timeout: 3000 }
  await vi.waitFor(() => expect(services.asked($api.queryPayedList)).toHaveLength(2), next)
  await flushPromises()
  // The new day has no bills, so the earlier one stays, now with its date in place of 今天.
  expect(lines()).toEqual(['bill 03-01 09:05 -￥168', both[1]])
})
