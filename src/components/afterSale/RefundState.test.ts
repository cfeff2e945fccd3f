import { mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import RefundState from './RefundState.vue'

const tomorrow = dayjs().add(25, 'hour')

it.each([
  ['seconds', tomorrow.unix(), '01天'],
  ['a date', tomorrow.format('YYYY-MM-DD HH:mm:ss'), '01天'],
  ['no time', 0, '款项已原路退回'],
  ['nothing', undefined, '款项已原路退回'],
])('says until when somebody has to act, from %s', (_, deadline, text) => {
  const props = { title: '等待商家审核', note: '商家还有##审核', tips: '款项已原路退回', deadline }
  expect(mount(RefundState, { props }).text()).toContain(text)
})
