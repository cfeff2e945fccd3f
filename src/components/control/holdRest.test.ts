import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import HoldRest from './HoldRest.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the rest of a page is held until the part above is known, for 2 s at most, and never again', async () => {
  const [known, slow] = [mount(HoldRest, { props: { until: false } }), mount(HoldRest, { props: { until: false } })]
  const holds = () => [known, slow].map(view => view.find('.hold-rest').exists())
  await vi.advanceTimersByTimeAsync(1900)
  expect(holds()).toEqual([true, true])
  await known.setProps({ until: true })
  expect(holds()).toEqual([false, true])
  await vi.advanceTimersByTimeAsync(100)
  expect(holds()).toEqual([false, false])
  await known.setProps({ until: false })
  expect(holds()).toEqual([false, false])
})
