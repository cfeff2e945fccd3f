import { beforeEach, describe, expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { getLocation } from '@/platform/location'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { uploadFile } from '@/platform/transfer'
import '@/store/pinia'
import { useRootStore } from '@/store/root'
import { wechat } from './wechat'

vi.mock('@/platform/transfer')
vi.mock('@/platform/location')
const transfer = vi.mocked(uploadFile)

beforeEach(() => {
  localStorage.clear()
  feedback.toast = undefined
})

describe('screened uploads', () => {
  const failed = '上传图片失败，请重试'
  test.each([
    ['refused with a reason', { statusCode: 200, data: '{"error":"图片过大"}' }, '图片过大'],
    ['refused without one', { statusCode: 200, data: 'no' }, '上传的图片带有敏感内容，请重新上传'],
    ['refused with a failing status', { statusCode: 413, data: '{"error":"图片过大"}' }, '图片过大'],
    ['an error page', { statusCode: 502, data: '<html>' }, failed],
    ['a picture too large for the server', { statusCode: 413, data: '<html>' }, '图片太大，请换一张'],
    ['an address from a failing service', { statusCode: 500, data: '{"url":"https://a/1.png"}' }, failed],
  ])('%s fails and says why', async (_, answer, text) => {
    transfer.mockResolvedValue(answer)
    await expect(wechat.uploadMultFileFss(['blob:1'])).rejects.toBeDefined()
    expect(feedback.toast?.text).toBe(text)
  })

  test('answers with the addresses in the order of the files', async () => {
    transfer.mockImplementation(async ({ filePath }) => {
      await new Promise(resolve => setTimeout(resolve, filePath === 'a' ? 9 : 1))
      return { statusCode: 200, data: JSON.stringify({ url: `https://files/${filePath}` }) }
    })
    expect(await wechat.uploadMultFileFss(['a', 'b'])).toEqual(['https://files/a', 'https://files/b'])
  })
})

describe('uploads to the object storage', () => {
  beforeEach(() => void vi.spyOn(useRootStore(), 'getOSSInfo').mockResolvedValue({ signature: 's' }))

  test('each file goes under its own name, also when they share a policy', async () => {
    transfer.mockResolvedValue({ statusCode: 204, data: '' })
    const addresses = await wechat.uploadImgs(['blob:http://app/1#/1.jpg', 'file:///tmp/photo.jpg'])
    expect(addresses).toEqual(['/scrmmini/1.jpg', '/scrmmini/photo.jpg'])
    const keys = transfer.mock.calls.slice(-2).map(([{ formData }]) => formData?.key)
    expect(keys).toEqual(['scrmmini/1.jpg', 'scrmmini/photo.jpg'])
  })

  test('a storage that refuses the file has not taken it', async () => {
    transfer.mockResolvedValue({ statusCode: 403, data: '<Error/>' })
    await expect(wechat.uploadImgs(['blob:1'])).rejects.toMatchObject({ errMsg: expect.stringContaining('403') })
    expect(feedback.toast?.text).toBe('上传图片失败，请重试')
  })
})

test('after a refusal the app does not ask for the position again until it has got one', async () => {
  const refusal = { errMsg: 'getLocation:fail auth deny' }
  vi.mocked(getLocation).mockRejectedValue(refusal)
  await expect(wechat.getAppLocation()).rejects.toEqual(refusal)
  expect(getStorageSync('getLocation')).toBe('fail')

  vi.mocked(getLocation).mockClear().mockResolvedValue({ latitude: 1, longitude: 2, accuracy: 3 })
  await expect(wechat.getAppLocation()).rejects.toEqual(refusal)
  expect(getLocation).not.toHaveBeenCalled()

  setStorageSync('getLocation', 'success')
  await expect(wechat.getAppLocation()).resolves.toMatchObject({ latitude: 1 })
})
