import { afterAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { currentPages, livePages, navigateBack, startPages } from '@/platform/pages'
import { back, isTabbarUrl, parseRoute, parseUrl, push, replace } from './router'

const routes = () => currentPages().map(({ route }) => route)

// pages load in the background; their imports must end before the test environment is torn down
afterAll(() => vi.waitFor(() => expect(livePages().every(({ component }) => component)).toBe(true), 60_000), 70_000)

describe('addresses', () => {
  it('writes a query record as it is', () => {
    const query = { a: 1, b: true, c: undefined, d: [1, 2], e: [], f: 'x & y=中', g: Infinity }
    expect(parseUrl({ path: '/app/x', query })).toBe('/app/x?a=1&b=true&c=&d=1&d=2&f=x & y=中&g=')
    expect(parseUrl({ path: '/app/x', query: {} })).toBe('/app/x')
  })

  it('tells the route of a page', () => {
    expect(parseRoute({ route: 'app/center/my-order', query: { id: '5' } })).toMatchObject({
      page: '/app/center/my-order',
      fullPath: '/app/center/my-order?id=5',
      name: 'appCenterMyOrder',
    })
    expect(isTabbarUrl('/pages/tabs/mall?from=x')).toBe(true)
    expect(isTabbarUrl('/app/webbox/index?from=/pages/tabs/mall')).toBe(false)
  })
})

describe('navigation', () => {
  beforeEach(async () => {
    if (currentPages().length) push({ path: '/pages/tabs/index', reLaunch: true })
    else await startPages()
    push('/app/mall/page/buyCar')
    await vi.waitFor(() => expect(routes()).toContain('app/mall/page/buyCar'))
  })

  it('resolves relative addresses from the folder of the current page', () => {
    push('../refund/return-detail?id=1')
    push('express?returnid=5')
    expect(routes().slice(-2)).toEqual(['app/mall/refund/return-detail', 'app/mall/refund/express'])
    expect(currentPages().at(-1)!.query).toEqual({ returnid: '5' })
  })

  it('hands values over exactly as they were written', () => {
    push({ path: '/app/search/index/index', query: { words: '50% A&B=C' }, carry: { code: '123456' } })
    expect(currentPages().at(-1)).toMatchObject({ query: { words: '50% A&B=C' }, carry: { code: '123456' } })
    push({ path: '/app/webbox/index', query: { ids: [1, 2], from: '/pages/tabs/mall' } })
    expect(currentPages().at(-1)!.query).toEqual({ ids: '1,2', from: '/pages/tabs/mall' })
    push('/app/webbox/index?weburl=https%3A%2F%2Fa.cn%3Fb%3Dc&x=a=b')
    expect(currentPages().at(-1)!.query).toEqual({ weburl: 'https%3A%2F%2Fa.cn%3Fb%3Dc', x: 'a=b' })
  })

  it('switches tabs, replaces and goes back without ever closing the first page', () => {
    replace('/app/search/index/index')
    expect(routes()).toEqual(['pages/tabs/index', 'app/search/index/index'])
    back(-1)
    navigateBack(9)
    expect(routes()).toEqual(['pages/tabs/index'])
    push('/app/search/index/index')
    push({ path: '/pages/tabs/mall', reLaunch: true })
    expect(routes()).toEqual(['pages/tabs/mall'])
  })

  it('reports an unknown page to the fail callback only', async () => {
    const [complete, fail, success] = [vi.fn(), vi.fn(), vi.fn()]
    push('/app/no/such-page', complete, fail, success)
    // the answer waits for the page table, which a busy machine compiles for seconds
    await vi.waitFor(() => expect(complete).toHaveBeenCalled(), 15_000)
    expect([complete, fail, success].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0])
    expect(routes()).toHaveLength(2)
  })

  it('opens one page for a double tap', () => {
    push('/app/search/index/index')
    push('/app/search/index/index')
    expect(routes()).toHaveLength(3)
  })
})
