import { expect, it } from 'vitest'
import { feedback, hideToast } from '@/platform/feedback'
import { requireFields, validateField, type FieldRule } from './validate'

it.each<[unknown, string | FieldRule, string | null]>([
  ['x', 'm', null],
  ['', 'm', 'm'],
  [0, { message: 'm', allow: [0] }, null],
  ['', { message: 'm', allow: [0] }, 'm'],
  [undefined, { message: 'm', allow: [undefined] }, 'm'],
  ['b', { notAllow: ['a', 'b'] }, '请检查field字段'],
  ['too short', { message: 'm', notAllow: /^.{1,9}$/g }, 'm'],
  ['long enough', { message: 'm', notAllow: /^.{1,9}$/g }, null],
])('%j under %o', (value, rule, message) => {
  hideToast()
  expect(validateField({ field: value }, { field: rule })).toBe(message)
  expect(feedback.toast?.text ?? null).toBe(message)
})

it('requires the values that have a message', async () => {
  const messages = { name: '请输入姓名', pics: '请上传图片' }
  await expect(requireFields({ note: '', name: 'n', pics: [] }, messages)).rejects.toBe('请上传图片')
  await expect(requireFields({ note: '', name: 'n', pics: [1] }, messages)).resolves.toBeUndefined()
})
