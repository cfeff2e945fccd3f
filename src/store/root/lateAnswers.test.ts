import { beforeEach, expect, it } from 'vitest'
import { $api } from '@/utils/api'
import { fakeServices, restart } from '../fakeServices'
import { useRootStore } from '../root'

const anna = { userId: 'A', token: 'token-a', wechatMobile: '13800000001', userName: '安娜' }

beforeEach(() => {
  localStorage.clear()
  restart()
  useRootStore().USER_LOGIN(anna)
})

/** Answers that come when the test says so, in any order. */
function answersAt(path: string) {
  const waiting: ((reply: object) => void)[] = []
  fakeServices({ [path]: () => new Promise<object>(resolve => waiting.push(resolve)) })
  return async (request: number, data: unknown, code = 200) => {
    await expect.poll(() => waiting.length).toBeGreaterThan(request)
    waiting[request]!({ code, data })
  }
}

it('a list of pets that a newer one has overtaken changes nothing, and whoever waits for it gets the newer one', async () => {
  const root = useRootStore()
  const answer = answersAt($api.getPetListNew)
  const first = root.fetchPetList({ reload: true })
  const second = root.fetchPetList({ reload: true })
  await answer(0, [{ petId: '1', petName: '糯米' }])
  await answer(1, [{ petId: '1', petName: '米糯' }])
  await first
  expect(root.petList).toMatchObject([{ petName: '米糯' }])
  await second

  const older = root.fetchPetList({ reload: true })
  const newer = root.fetchPetList({ reload: true })
  await answer(3, [{ petId: '2' }])
  await newer
  await answer(2, [])
  await older
  expect(root.petList).toMatchObject([{ petId: '2' }])

  const overtaken = root.fetchPetList({ reload: true })
  const refused = root.fetchPetList({ reload: true })
  await answer(5, undefined, 500)
  await expect(refused).rejects.toMatchObject({ code: 500 })
  await answer(4, [])
  await expect(overtaken).rejects.toMatchObject({ code: 500 })
})

it('a name that the user has just changed does not come back', async () => {
  const root = useRootStore()
  const answer = answersAt('/customer-api/user/search')
  const search = root.getUserSearch()
  root.UPDATE_USERINFO({ userName: '小安' })
  await answer(0, { userName: '安娜' })
  await search
  expect(root.userinfo.userName).toBe('小安')
})
