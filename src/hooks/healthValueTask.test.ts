import { beforeEach, expect, it, vi } from 'vitest'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { healthValueTaskHandler } from './healthValueTask'

const { setTaskStorage, finishTask } = healthValueTaskHandler
const FINISH = '/customer-api/member/task/finish'
const video = { task_id: 3, task_name: '看视频', status: 0 }

let services: ReturnType<typeof fakeServices>

beforeEach(() => {
  localStorage.clear()
  services = fakeServices()
  restart()
})

it('reports a task once, and only if it was started today', async () => {
  await finishTask(3)
  expect(services.calls).toEqual([])
  setTaskStorage(video)
  setTaskStorage({ ...video, task_id: 2 })
  await finishTask(3)
  await finishTask(3)
  await finishTask(2)
  expect(services.asked(FINISH)).toEqual([
    { task_id: 3, type: 1 },
    { task_id: 2, type: 1 },
  ])
})

it('keeps a task whose report failed, but not until the next day', async () => {
  setTaskStorage(video)
  services.answers[FINISH] = offline
  await expect(finishTask(3)).rejects.toBeTruthy()
  delete services.answers[FINISH]
  vi.useFakeTimers({ now: Date.now() + 86400000, toFake: ['Date'] })
  await finishTask(3)
  vi.useRealTimers()
  expect(services.asked(FINISH)).toHaveLength(1)
  await finishTask(3)
  expect(services.asked(FINISH)).toHaveLength(2)
})
