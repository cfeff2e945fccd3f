import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { Page } from '@/platform/pages'
import { wechat } from '@/utils/wechat'
import { usePictures } from './usePictures'

vi.mock('@/utils/wechat', () => ({ wechat: { chooseImg: vi.fn(), uploadMultFileFss: vi.fn() } }))
const page = vi.hoisted(() => ({}) as Page)
vi.mock('@/platform/pageEvents', () => ({ usePage: () => page }))
const chooseImg = vi.mocked(wechat.chooseImg)
const upload = vi.mocked(wechat.uploadMultFileFss)

beforeEach(() => {
  chooseImg.mockReset().mockResolvedValue({ tempFilePaths: ['one', 'two', 'three'] })
  upload.mockReset().mockImplementation(async paths => paths.map(path => `https://files/${path}`))
})

it('adds as many pictures as there is room for, in order', async () => {
  const urls = ref(['https://files/old'])
  const { add } = usePictures({ max: 3, urls })
  await Promise.all([add(), add()])
  expect(chooseImg.mock.calls).toEqual([[2]])
  expect(urls.value).toEqual(['https://files/old', 'https://files/one', 'https://files/two'])
})

it.each<[failure: string, fail: () => unknown]>([
  ['refused the camera', () => chooseImg.mockRejectedValue('未授权')],
  ['sent a picture that was turned down', () => upload.mockRejectedValue({})],
])('keeps the pictures of a user who %s', async (_, fail) => {
  fail()
  const urls = ref(['https://files/old'])
  await usePictures({ max: 3, urls }).add()
  expect(urls.value).toEqual(['https://files/old'])
  expect(page.waiting).toBeUndefined()
})

it('removes one of two equal pictures', () => {
  const urls = ref(['a', 'b', 'a'])
  usePictures({ max: 3, urls }).remove('a')
  expect(urls.value).toEqual(['b', 'a'])
})
