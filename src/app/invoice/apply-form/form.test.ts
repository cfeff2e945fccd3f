/*
 * Feeds single texts to `validateInvoiceField` and compares the exact message, where an empty text
 * means the value passes.
 */
import { expect, test } from 'vitest'
import { COMPANY, fields, PERSON, validateInvoiceField, type TitleKind } from './form'

test.each<[TitleKind, string, string, string]>([
  [PERSON, 'mobile', '', '请输入联系人手机号'],
  [PERSON, 'mobile', '1380000000', '请填写正确的手机号码'],
  [PERSON, 'mobile', '13800000001', ''],
  [PERSON, 'email', 'lin@mail', '请填写正确的邮箱'],
  [PERSON, 'email', 'lin.xiao-man@mail.example.com', ''],
  [COMPANY, 'identify_number', '', '请输入纳税人识别号'],
  [COMPANY, 'identify_number', '91110105ma00cdef1x', '请填写正确的纳税人识别号'],
  [COMPANY, 'identify_number', '91110105MA00CDEF1X', ''],
  [COMPANY, 'mobile', '', ''],
  [COMPANY, 'mobile', 'abc', '请填写正确的电话号码'],
  [COMPANY, 'mobile', '0571-888888', ''],
])('kind %s, %s "%s": %s', (kind, name, text, problem) => {
  // The lookup goes through the kind because `mobile` differs: a PERSON must fill it in, while for
  // a COMPANY it may stay empty or be a landline.
  const field = fields[kind].flat().find(one => one.name === name)!
  expect(validateInvoiceField(field, text)).toBe(problem)
})
