import { expect, it, vi } from 'vitest'
import { normalizeUrl, openUrl } from './gotoUrls'

const { push, launchMiniProgram } = vi.hoisted(() => ({ push: vi.fn(), launchMiniProgram: vi.fn() }))
vi.mock('./router', () => ({ push }))
vi.mock('./wechat', () => ({ wechat: { launchMiniProgram } }))

it.each([
  [
    'https://a.cn/b?c=d&e=https://f.cn',
    '/app/webbox/index?weburl=https%3A%2F%2Fa.cn%2Fb%3Fc%3Dd%26e%3Dhttps%3A%2F%2Ff.cn',
  ],
  ['wepage://id=4765', '/views/topic/index?id=4765'],
  ['mini://pages/tabs/member', '/pages/tabs/member'],
  ['mini://app/x?from=a://b', '/app/x?from=a://b'],
  ['outmini://wx1|pages/index?a=1', { appId: 'wx1', path: 'pages/index?a=1', isOutMini: true }],
  ['outmini://wx1', { appId: 'wx1', path: '', isOutMini: true }],
  ['', undefined],
])('%s', (link, target) => expect(normalizeUrl(link)).toEqual(target))

it('opens pages and mini programs, and nothing that it does not know', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  for (const link of ['http://a.cn', 'javascript://x', 'constructor://x', 'plain']) openUrl(link)
  expect(logged).toHaveBeenCalledTimes(4)
  expect(push).not.toHaveBeenCalled()
  openUrl('mini://pages/tabs/member')
  expect(push).toHaveBeenCalledWith('/pages/tabs/member')
  openUrl('outmini://wx1|x')
  await vi.waitFor(() => expect(launchMiniProgram).toHaveBeenCalledWith({ id: 'wx1', url: 'x' }))
})
