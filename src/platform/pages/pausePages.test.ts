import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref, watch } from 'vue'
import type { Page } from './page'
import { pausePages, resumePage } from './pausePages'

const pageOf = (scroller: HTMLElement, view?: unknown) => ({ scroller, view }) as unknown as Page

it('renders no changes of a covered page until the next one shows text, and then all of them', async () => {
  const count = ref(1)
  const seen: number[] = []
  const Inner = defineComponent(() => {
    watch(count, now => seen.push(now), { flush: 'sync' })
    return () => h('b', count.value)
  })
  const below = mount(() => h('div', [h('p', [h(Inner)])]), { attachTo: document.body })
  const scroller = document.createElement('div')
  scroller.innerHTML = '<header>标题</header><p data-waiting>加载中</p>'
  document.body.append(scroller)

  pausePages([pageOf(below.element, below.vm.$.vnode)], pageOf(scroller))
  count.value = 2
  await new Promise(resolve => setTimeout(resolve, 100))
  expect([below.text(), seen]).toEqual(['1', []])

  scroller.innerHTML = '<header>标题</header><p>商品</p>'
  await vi.waitFor(() => expect(below.text()).toBe('2'))
  expect(seen).toEqual([2])
})

it('brings a page up to date at once when the user comes back early', async () => {
  const text = ref('a')
  const below = mount(() => h('p', text.value), { attachTo: document.body })
  const page = pageOf(below.element, below.vm.$.vnode)
  pausePages([page], pageOf(document.createElement('div')))
  text.value = 'b'
  resumePage(page)
  await nextTick()
  expect(below.text()).toBe('b')
})
