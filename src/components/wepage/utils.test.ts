import { beforeEach, expect, it, vi } from 'vitest'
import type { WidgetLink } from './types'
import { followAnchor, navigateToPage, transferContact } from './utils'

const spies = vi.hoisted(() => ({
  push: vi.fn(),
  setStorageSync: vi.fn(),
  previewImage: vi.fn(),
  launchMiniProgram: vi.fn(),
  guideMiniProgram: vi.fn(),
}))
vi.mock('@/utils/router', () => ({ push: spies.push }))
vi.mock('@/platform/storage', () => ({ setStorageSync: spies.setStorageSync }))
vi.mock('@/platform/preview', () => ({ previewImage: spies.previewImage }))
vi.mock('@/utils/wechat', () => ({ wechat: spies }))
beforeEach(() => vi.clearAllMocks())

type Calls = Partial<Record<keyof typeof spies, unknown[]>>
async function follows(follow: (link: WidgetLink) => void, link: WidgetLink, calls: Calls) {
  follow(link)
  await vi.dynamicImportSettled()
  const made = Object.entries(spies).filter(([, spy]) => spy.mock.calls.length)
  expect(Object.fromEntries(made.map(([name, spy]) => [name, spy.mock.calls[0]]))).toEqual(calls)
}

const web = 'https://a.cn/?b=c'
it.each<[string, WidgetLink, Calls]>([
  [
    'a named page',
    { type: 'name', url: 'Cart', query: { a: 'A&B' } },
    { push: [{ path: '/app/mall/page/buyCar', query: { a: 'A&B' } }] },
  ],
  ['an unknown name', { type: 'name', url: 'constructor' }, {}],
  ['a route', { type: 'mp', url: '/app/x?a=1', query: null }, { push: [{ path: '/app/x?a=1' }] }],
  [
    'a live room',
    { type: 'mp', url: 'plugin-private://wx1/pages/live-player-plugin?room_id=3' },
    { guideMiniProgram: [] },
  ],
  ['a web page', { type: 'web', url: web }, { setStorageSync: ['adUrl', web], push: [{ path: '/app/webbox/index' }] }],
  ['a picture', { type: 'image', url: '/a.png' }, { previewImage: [{ urls: ['/a.png'] }] }],
  [
    'a mini program',
    { type: 'mpo', appId: 'wx1', url: 'pages/a' },
    { launchMiniProgram: [{ id: 'wx1', url: 'pages/a' }] },
  ],
  ['a video', { type: 'video' }, { guideMiniProgram: [] }],
  ['nothing', {}, {}],
])('follows a link to %s', (_, link, calls) => follows(navigateToPage, link, calls))

it.each<[string, WidgetLink, Calls]>([
  [
    'a mini program',
    { type: 'mpo', url: 'mp://wx1/pages/a?b=1' },
    { launchMiniProgram: [{ id: 'wx1', url: '/pages/a?b=1' }] },
  ],
  ['an address of another form', { type: 'mpo', url: 'https://wx1/pages/a' }, {}],
  ['a route, without further values', { type: 'mp', url: '/app/x', query: { a: 1 } }, { push: [{ path: '/app/x' }] }],
  ['a name', { type: 'name', url: 'Cart' }, {}],
])('follows an anchor to %s', (_, link, calls) => follows(followAnchor, link, calls))

it('knows the desks behind the channels', () =>
  expect(['432', '433', '434', '9'].map(transferContact)).toEqual([110333, 110333, 110323, '9']))
