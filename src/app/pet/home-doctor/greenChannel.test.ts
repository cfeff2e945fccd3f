import { expect, it } from 'vitest'
import { validateGreenForm } from './greenChannel'

const sound = {
  apply_type: 1,
  apply_address: '望川国际中心',
  apply_wish_hospital_code: 'BJ001',
  apply_wish_date: '2026-05-08 10:00',
  apply_desc: '喝水多，想约医生看看',
}
const empty = { apply_type: 0, apply_address: '', apply_wish_hospital_code: '', apply_wish_date: '', apply_desc: '' }

it.each([
  [sound, undefined],
  [empty, '请选择申请服务'],
  [{ ...empty, apply_wish_date: '2026-05-08 08:59' }, '请选择当前时间之后的时间'],
  [{ ...sound, apply_desc: '喝水多，想约医生看' }, '请输入申请描述，不少于10个字'],
  [{ ...sound, apply_desc: '          ' }, '请输入申请描述，不少于10个字'],
])('%o: %s', (form, problem) => {
  expect(validateGreenForm(form, Date.parse('2026-05-08T09:00:00+08:00'))).toBe(problem)
})
