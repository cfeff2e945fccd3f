import { mount } from '@vue/test-utils'
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { feedback, hideToast } from '@/platform/feedback'
import { onShow, PAGE } from '@/platform/pageEvents'
import { currentPage, currentPages, type Page, startPages } from '@/platform/pages'
import { back, push } from '@/utils/router'
import { useWhenInFront } from './whenInFront'

const CART = 'app/mall/page/buyCar'
const settle = () => new Promise(resolve => setTimeout(resolve, 5))

/** A component on this page; `setup` runs in it. */
const mountOn = (page: Page, setup: () => void) =>
  mount({ setup: () => (setup(), () => null) }, { global: { provide: { [PAGE as symbol]: page } } })

// what the pages show does not matter here
vi.mock('@/config/pageTable', async original => ({
  ...(await original<object>()),
  pageLoader: () => async () => ({ default: {} }),
}))
vi.mock('@/config/tabs', async original => {
  const { tabs } = await original<typeof import('@/config/tabs')>()
  return { tabs: tabs.map(tab => ({ ...tab, load: async () => ({ default: {} }) })) }
})
beforeAll(() => void startPages())

let page: Page
let whenInFront: ReturnType<typeof useWhenInFront>
beforeEach(async () => {
  hideToast()
  if (currentPages().length > 1) back(9)
  push(CART)
  await vi.waitFor(() => expect(currentPage()?.component).toBeTruthy(), 9000)
  page = currentPage()!
  // the test mounts its own component in place of the page's
  page.phase = 'shown'
  mountOn(page, () => (whenInFront = useWhenInFront()))
})

it('goes on at once from the page on top, and from a covered one when it shows again', async () => {
  const goOn = vi.fn()
  whenInFront(goOn, '请到列表查看')
  expect(goOn).toHaveBeenCalledTimes(1)

  push('/app/webbox/index')
  whenInFront(goOn, '请到列表查看')
  await settle()
  expect(goOn).toHaveBeenCalledTimes(1)
  back()
  await vi.waitFor(() => expect(goOn).toHaveBeenCalledTimes(2))
  expect(feedback.toast).toBeUndefined()
})

it('moves nobody who has closed the page, and says where to find what was sent', async () => {
  const goOn = vi.fn()
  back()
  whenInFront(goOn, '请到列表查看')
  await settle()
  expect(goOn).not.toHaveBeenCalled()
  expect(feedback.toast?.text).toBe('请到列表查看')
})

it('takes an action that its user has left for one that never began', async () => {
  const open = vi.fn(async () => {
    if (currentPage() === page) back()
    await settle()
    return false
  })
  await whenInFront(open, '请到列表查看')
  expect(open).toHaveBeenCalledTimes(1)
  expect(feedback.toast?.text).toBe('请到列表查看')
})

it('begins such an action again when its page shows, and still says where to find what was sent', async () => {
  const leave = [() => push('/app/webbox/index'), () => back()]
  const open = vi.fn(async () => {
    leave.shift()?.()
    await settle()
    return false
  })
  await whenInFront(open, '请到列表查看')
  expect(feedback.toast).toBeUndefined()
  back()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('请到列表查看'))
  expect(open).toHaveBeenCalledTimes(2)
})

it('tells a component that is drawn late that its page shows, and a listener that fails stops nothing', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const shown = vi.fn()
  mountOn(page, () => {
    onShow(() => {
      throw new Error('broken')
    })
    onShow(shown)
  })
  expect(shown).toHaveBeenCalledTimes(1)
  expect(log).toHaveBeenCalledTimes(1)

  push('/app/webbox/index')
  const shownLater = vi.fn()
  mountOn(page, () => onShow(shownLater))
  expect(shownLater).not.toHaveBeenCalled()
  back()
  expect([shown, shownLater].map(({ mock }) => mock.calls.length)).toEqual([2, 1])
  log.mockRestore()
})
