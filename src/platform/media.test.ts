import { Camera } from '@capacitor/camera'
import { Capacitor } from '@capacitor/core'
import { afterEach, expect, test, vi } from 'vitest'
import { feedback, hideToast } from './feedback'
import { chooseImage } from './media'

vi.mock('@capacitor/camera', async original => ({ ...(await original<object>()), Camera: { getPhoto: vi.fn() } }))

afterEach(hideToast)

/** The user answers the browser's file dialog with these files. */
function answerDialog(...files: File[]) {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  })
}
const picture = (name: string) => new File([name], name, { type: 'image/png' })

test('chosen pictures get unique paths that can be joined by commas', async () => {
  answerDialog(picture('same.png'), picture('same.png'), picture('one,too,many.png'))
  const { tempFilePaths } = await chooseImage({ count: 2 })
  expect(new Set(tempFilePaths.map(path => path.split('/').at(-1))).size).toBe(2)
  expect(tempFilePaths.join(',').split(',')).toEqual(tempFilePaths)
  expect(tempFilePaths.every(path => path.endsWith('.png'))).toBe(true)
  expect(feedback.toast?.text).toBe('最多选择2张图片')
})

test('choosing nothing, or nothing that is a picture, counts as a cancel', async () => {
  answerDialog()
  await expect(chooseImage()).rejects.toEqual({ errMsg: 'chooseImage:fail cancel' })
  answerDialog(new File(['x'], 'a.pdf', { type: 'application/pdf' }))
  await expect(chooseImage()).rejects.toEqual({ errMsg: 'chooseImage:fail cancel' })
  expect(document.querySelector('input')).toBeNull()
})

test.each([
  ['User denied access to camera', '请在手机的系统设置中，允许Tavro宠物使用相机和照片'],
  ['Out of memory', '图片没有加载出来，请重新选择'],
  ['User cancelled photos app', undefined],
])('a phone that gives no picture, with "%s", leaves no riddle', async (message, text) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  vi.mocked(Camera.getPhoto).mockRejectedValue(new Error(message))
  await expect(chooseImage({ source: 'camera' })).rejects.toBeDefined()
  expect(feedback.toast?.text).toBe(text)
})
