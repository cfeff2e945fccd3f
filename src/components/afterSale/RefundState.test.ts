import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dateText } from '@/utils/dates'
import RefundState from './RefundState.vue'

const tomorrow = Date.now() + 25 * 3600_000

it.each([
  ['seconds', Math.round(tomorrow / 1000), '01天'],
  ['a date', dateText(tomorrow, 'YYYY-MM-DD HH:mm:ss'), '01天'],
  ['no time', 0, '款项已原路退回'],
  ['nothing', undefined, '款项已原路退回'],
])('says until when somebody has to act, from %s', (_, deadline, text) => {
  const props = { title: '等待商家审核', note: '商家还有##审核', tips: '款项已原路退回', deadline }
  expect(mount(RefundState, { props }).text()).toContain(text)
})
