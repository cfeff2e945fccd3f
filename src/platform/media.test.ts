import { afterEach, expect, test, vi } from 'vitest'
import { feedback, hideToast } from './feedback'
import { chooseImage } from './media'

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
