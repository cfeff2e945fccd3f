import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import MpSubPage from './MpSubPage.vue'
import WepageModule from './WepageModule.vue'
import { useRootStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { push } from '@/utils/router'
import type { WidgetConfig } from './types'
import WidgetList from './WidgetList.vue'

vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn() }))

const page = { route: 'views/topic/index', phase: 'shown', loaded: true, listeners: new Map() }
const global = { provide: { [PAGE as symbol]: page } }
enableAutoUnmount(afterEach)
beforeEach(() => {
  restart()
  vi.clearAllMocks()
})

const settle = async () => {
  for (let turn = 0; turn < 4; turn++) {
    await vi.dynamicImportSettled()
    await flushPromises()
    await nextTick()
  }
}
async function draw(...widgets: WidgetConfig[]) {
  const list = mount(WidgetList, { props: { widgets }, global })
  await settle()
  return list
}

const text = (words: string, more: Partial<WidgetConfig> = {}): WidgetConfig => ({
  compName: 'MpText',
  attributes: { text: words },
  ...more,
})
const view = (children: unknown, attributes = {}) => ({ compName: 'MpView', attributes, children }) as WidgetConfig

it('an unknown or broken widget affects no other widget', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  const broken = { compName: 'MpImageTextNavigation', attributes: { pages: [null] } }
  const list = await draw(
    text('前'),
    { compName: 'MpNobody' },
    view([text('里'), broken, null, { compName: 'MpRepeat', attributes: { key: 'a(' }, children: [text('无')] }]),
    text('后', { attributes: undefined }),
  )
  expect(list.text().replace(/\s+/g, '')).toBe('前里')
  expect(list.findAll('.MpText')).toHaveLength(3)
  expect(logged).toHaveBeenCalledTimes(2)
})

it('follows the innermost of nested links', async () => {
  const link = (url: string) => ({ link: { type: 'mp', url } })
  const list = await draw(
    view([text('内', { attributes: { text: '内', ...link('/app/inner') } }), text('外')], link('/app/outer')),
  )
  const [inner, outer] = list.findAll('.MpText > span')
  await inner!.trigger('click')
  await outer!.trigger('click')
  expect(vi.mocked(push).mock.calls.map(([to]) => to)).toEqual([
    expect.objectContaining({ path: '/app/inner' }),
    expect.objectContaining({ path: '/app/outer' }),
  ])
})

it.each([
  [{ position: 'sticky', top: 0 }, 'calc(var(--status-bar) + 44px + 0rem)'],
  [{ position: 'fixed', top: '' }, 'calc(var(--status-bar) + 44px)'],
  [{ position: 'fixed', top: '', bottom: 20 }, ''],
  [{ position: 'absolute', top: 10 }, '0.1rem'],
] as const)('a box with %j keeps clear of the navigation bar', async (styles, top) => {
  const list = await draw({ compName: 'MpView', styles })
  expect((list.find('.MpView > div').element as HTMLElement).style.top).toBe(top)
})

it('draws the records of a service, each by its own conditions', async () => {
  const rows = [
    { name: '甲', near: true, tags: ['a', 'b'] },
    { name: '乙"', near: false, tags: [] },
  ]
  const services = fakeServices({ '/hospitals': { success: true, result: { rows } } })
  const condition = (expression: string, ...children: WidgetConfig[]) => ({
    compName: 'MpCondition',
    attributes: { expression },
    children,
  })
  const list = await draw(
    {
      compName: 'MpInterface',
      attributes: { api: '/hospitals' },
      children: [
        {
          compName: 'MpText',
          attributes: { key: 'result.rows' },
          children: [
            text('<%= name %>'),
            condition('<%= near %>', view([text('近<%= name %>')]), {
              compName: 'MpRepeat',
              attributes: { key: 'tags' },
              children: [text('标')],
            }),
          ],
        },
      ],
    },
    condition('<%= true %>', text('没有记录')),
    { compName: 'MpInterface', attributes: { api: 'file:///etc/hosts' } },
  )
  expect(list.text().replace(/\s+/g, '')).toBe('甲近甲标标乙"')
  expect(services.calls.map(({ path }) => path)).toEqual(['/hospitals'])
})

// ---------------------------------------------------------------------------------------------- topics within topics

const published = (...children: WidgetConfig[]) => ({
  success: true,
  result: { content: JSON.stringify({ children }) },
})

it('keeps the topics of its tabs, and tries again what could not be loaded', async () => {
  const services = fakeServices({ [$api.getTopicInfo]: ({ id }) => published(text(`第${id}页`)) })
  const tabs = mount(MpSubPage, { props: { attributes: { module: { id: 5 } } }, global })
  const open = async (id: number) => {
    await tabs.setProps({ attributes: { module: { id } } })
    await settle()
    return tabs.text()
  }
  expect([await open(5), await open(6), await open(5)]).toEqual(['第5页', '第6页', '第5页'])
  expect(services.asked($api.getTopicInfo)).toEqual([5, 6].map(id => ({ draft: false, id })))

  const answer = services.answers[$api.getTopicInfo]
  services.answers[$api.getTopicInfo] = offline
  expect(await open(7)).toContain('重试')
  services.answers[$api.getTopicInfo] = answer
  await tabs.find('button').trigger('click')
  await settle()
  expect(tabs.text()).toBe('第7页')
})

it('a topic that contains itself comes to an end', async () => {
  const self = { compName: 'MpSubPage', attributes: { module: { id: 5 } } }
  const services = fakeServices({ [$api.getTopicInfo]: published(text('又来'), self) })
  await draw(self)
  expect(services.calls).toHaveLength(1)
})

it.each([
  ['a published module', published(text('公告')), 1, '公告', true],
  ['one while the shop is off', published(text('公告')), 0, '', true],
  ['one without a text', { success: true, result: {} }, 1, '', true],
  ['a broken one', { success: true, result: { content: '{' } }, 1, '', false],
  ['one that cannot be had', offline, 1, '', false],
])('a page shows %s', async (_, answer, globalSwitch, shown, loaded) => {
  fakeServices({ [$api.getTopicInfo]: answer })
  useRootStore().globalSwitch = globalSwitch as 0 | 1
  const module = mount(WepageModule, { props: { aliasName: 'AD_Notice', isSkeleton: true }, global })
  await settle()
  expect(module.text()).toBe(shown)
  expect(module.emitted('getResult')).toEqual([[loaded ? expect.any(Object) : undefined]])
})
