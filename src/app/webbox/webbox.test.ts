import { beforeEach, expect, it, vi } from 'vitest'
import { healthValueTaskHandler } from '@/hooks/healthValueTask'
import { setStorageSync } from '@/platform/storage'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { readAddress } from './address'
import { cardOf, finishTask } from './index/questionnaires'

vi.mock('@/config/env', async original => {
  const { environment } = await original<typeof import('@/config/env')>()
  return { envConfig: environment('pro', { VUE_APP_QUESTIONNAIRE_HOST: 'https://ask.test' }) }
})

const dogs = 'https://ask.test/#/pagesSuitableBreed/pk/index?type=DOG'

beforeEach(() => {
  localStorage.clear()
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'token-a', wechatMobile: '13800000001' })
})

it('shows the address of the query, else the one that a caller has left', () => {
  setStorageSync('adUrl', 'https://chat.test')
  expect(readAddress({ weburl: 'https%3A%2F%2Fa.cn%2F%3Fb%3D%2526' })).toBe('https://a.cn/?b=%26')
  expect(readAddress({})).toBe('https://chat.test')
  expect(readAddress({ weburl: '%E4%B' })).toBe('https://chat.test')
})

it('finishes the task of a questionnaire and tells whether its reward waits', async () => {
  const tasks = [5, 6].map(task_id => ({ task_id, status: 0 }))
  tasks.forEach(healthValueTaskHandler.setTaskStorage)
  const { asked, answers } = fakeServices({
    [$api.finishHealthyDailyTaskApi]: offline,
    [$api.getHealthyDailyTaskApi]: { code: 200, data: { task_list: [{ task_id: 6, status: 1 }] } },
  })
  expect(await finishTask(dogs)).toBe(false)
  answers[$api.finishHealthyDailyTaskApi] = { code: 200 }
  expect(await finishTask(dogs)).toBe(true)
  expect(await finishTask(dogs.replace('DOG', 'CAT'))).toBe(false)
  expect(asked($api.finishHealthyDailyTaskApi)).toEqual([6, 6, 5].map(task_id => ({ task_id, type: 1 })))
  expect(await finishTask('https://a.cn/#/pagesSuitableBreed/pk/index?type=DOG')).toBe(false)
})

it('invites friends to the questionnaires only, by an address that arrives whole', () => {
  const { path = '', title } = cardOf(dogs)
  expect(title).toBe('精准评估适合您的宠物品种，点击测试 >')
  const weburl = path.replace('/app/webbox/index?weburl=', '')
  expect(readAddress({ weburl })).toBe('https://ask.test/#/pagesSuitableBreed/index/index')
  expect(cardOf('https://a.cn')).toMatchObject({ title: '', path: '/pages/tabs/index' })
})
