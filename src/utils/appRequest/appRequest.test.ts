import { beforeEach, describe, expect, it, vi } from 'vitest'
import { $api } from '@/utils/api'
import { feedback, hideToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { $http, postMallSignIn, postRequest, trackRequests, type RequestClient, type RequestOptions } from '.'
import { connectSession } from './session'

vi.mock('@/config/env', async original => {
  const { environment } = await original<typeof import('@/config/env')>()
  const settings = {
    VUE_APP_MAIN_HOST: 'https://main.test',
    VUE_APP_MALL_HOST: 'https://shop.test/mobile/',
    VUE_APP_SECRET_CODE: 'login-code',
    VUE_APP_DM_SECRET: 'data-secret',
  }
  return { envConfig: environment('pro', settings) }
})

type ClientName = 'base' | Exclude<keyof typeof $http, keyof RequestClient | 'postRequest'>
const client = (name: ClientName) => (name === 'base' ? $http : $http[name])

const user: { token?: string; openId?: string; userId?: string } = {}
const [initUserState, ended] = [vi.fn(), vi.fn()]
connectSession({
  user: () => user,
  systemName: () => 'ios',
  clickId: () => 'click',
  scrmToken: () => '',
  userLocation: () => ({ location: { lng: 116.4, lat: 39.9 } }),
  positionCity: () => ({ address_component: { city: '北京市' } }),
  mallKey: () => undefined,
  initUserState,
  initMallUser: () => undefined,
  ended,
})

interface Sent extends RequestInit {
  address: string
  headers: Headers
}
let sent: Sent
/** What the server answers; an HTTP status below 0 is no answer at all. */
let reply: { status?: number; body?: unknown; after?: number }

async function server(address: string, request: RequestInit) {
  sent = { ...request, address } as Sent
  const { status = 200, body = { code: 200 }, after = 0 } = reply
  await new Promise((resolve, reject) => {
    setTimeout(resolve, after)
    request.signal?.addEventListener('abort', reject)
  })
  if (status < 0) throw new TypeError('Failed to fetch')
  return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status })
}

beforeEach(() => {
  Object.assign(user, { token: 'tok', openId: 'open', userId: '7' })
  reply = {}
  hideToast()
  vi.clearAllMocks()
  vi.stubGlobal('fetch', server)
})

/** The headers that this app adds. */
function sentHeaders() {
  const { accept, ...headers } = Object.fromEntries(sent.headers)
  return accept ? headers : {}
}

describe('what a call carries', () => {
  const signedOut = { token: undefined, openId: undefined, userId: undefined }
  const ios = { MpVersion: '2.1.0' }
  const gateway = { channel_id: '1', user_agent: '2' }
  const json = { 'content-type': 'application/json;charset:utf-8' }
  const place = { lng: '116.4', lat: '39.9' }
  const form = { 'content-type': 'application/x-www-form-urlencoded' }
  const codes = { companycode: 'NLC1898', systemcode: 'scrm_mini_customer' }
  const { systemcode } = codes

  it.each<[string, ClientName, typeof user, RequestOptions, object]>([
    [
      'local',
      'local',
      {},
      {},
      { ...gateway, ...json, ...ios, ...place, Authorization: 'Bearer tok', open_id: 'open', click_id: 'click' },
    ],
    [
      'local, signed out',
      'local',
      signedOut,
      { channel_id: 5, client_info: 'x' },
      { ...gateway, ...json, ...ios, ...place, channel_id: '5', client_info: 'x', click_id: 'click' },
    ],
    [
      'a header of the caller',
      'localNoToast',
      {},
      { headers: { group_id: 3 } },
      { ...gateway, ...ios, Authorization: 'Bearer tok', group_id: '3' },
    ],
    [
      'base',
      'base',
      {},
      { contentType: 'text/x' },
      { ...codes, 'content-type': 'text/x', open_id: 'open', token: 'tok' },
    ],
    ['base without sign-in', 'base', {}, { auth: false }, codes],
    ['mall', 'mall', {}, {}, { systemcode, ...form, ...ios, 'click-id': 'click', token: 'tok' }],
    ['mall without sign-in', 'mall', {}, { auth: false }, { systemcode, ...form, ...ios }],
    ['coupon, signed out', 'coupon', signedOut, {}, { systemcode, ...ios, token: '' }],
    [
      'scrm for the company',
      'scrm',
      signedOut,
      { structcompanycode: true },
      { ...gateway, ...ios, 'scrm-structcompanycode': 'NLC1898' },
    ],
    [
      'online without sign-in',
      'online',
      {},
      { auth: false },
      {
        channel_id: '1',
        user_agent: '3',
        'api-version': 'v0.5.9',
        address_component: encodeURIComponent('{"city":"北京市"}'),
      },
    ],
  ])('%s', async (_, name, who, options, headers) => {
    Object.assign(user, who)
    await decoratePromise(client(name).post('x', {}, options))
    expect(sentHeaders()).toEqual({ 'content-type': 'application/json', ...headers })
    expect(initUserState).toHaveBeenCalledTimes(who === signedOut && !options.structcompanycode ? 1 : 0)
  })

  it('goes to the back end with one slash at the joint', async () => {
    const address = async (call: Promise<unknown>) => {
      await decoratePromise(call)
      return sent.address
    }
    expect(await address($http.mall.get($api.getGoodsByIds, { page: 1 }))).toBe(
      'https://shop.test/mobile/index.php?act=goods&op=getGoodsList&page=1&key=tok',
    )
    expect(await address($http.get('a/b'))).toBe('https://main.test/a/b')
    expect(await address($http.local.get($api.searchAll, { words: 'A&B' }))).toBe(
      '/product-api/index/search?words=A%26B',
    )
  })

  it('writes nested form values in one way and leaves the data of the caller alone', async () => {
    const data = { goods: { 12: { score: 5, pics: ['a', 'b'] } } }
    await $http.mall.post('x', data)
    expect(decodeURIComponent(String(sent.body))).toBe(
      'goods[12][score]=5&goods[12][pics][0]=a&goods[12][pics][1]=b&key=tok',
    )
    expect(data).not.toHaveProperty('key')
  })

  it('sends neither token nor ids to foreign hosts', async () => {
    for (const url of ['https://main.test.evil.cn/x', '//evil.cn/x', 'https://main.test@evil.cn']) {
      await decoratePromise($http.get(url))
      expect(sentHeaders()).toEqual({})
    }
    await decoratePromise($http.get('https://main.test/x'))
    expect(sentHeaders()).toMatchObject({ token: 'tok' })
  })
})

describe('signatures', () => {
  beforeEach(() => void vi.spyOn(Date, 'now').mockReturnValue(1700000000400))

  // digests from the md5sum command
  it('signs the session material of a login', async () => {
    await $http.login.post($api.preLogin, { jscode: 'abc' })
    expect(sentHeaders()).toMatchObject({
      appId: '1',
      timestamp: '1700000000',
      sign: 'dd5b7aecfb06bc82c37d85da313074c1',
    })
    expect(sent.body).toBe('{"jscode":"abc"}')
  })

  it('moves the token of a sign-out into a header', async () => {
    await $http.login.get($api.mallExit, { token: 'dead' })
    expect(sentHeaders()).toMatchObject({ token: 'dead', sign: '1584606488fa956f85328d4b5f55dec8' })
    expect(sent.address).toBe('/auth-center/wechat/logout')
  })

  it('signs calls of the data service and hands over the inner data', async () => {
    reply = { body: { code: 0, data: [1] } }
    expect(await $http.dm.get('x')).toEqual([1])
    expect(sentHeaders()).toMatchObject({
      apiId: 'fg-1',
      timestamp: '1700000000400',
      sign: '8450BA03AF3FB06196099A77DCCD3992',
    })
  })
})

describe('what a call brings', () => {
  const FAILED = '发送请求失败，请稍后重试'
  const page = '<!DOCTYPE html><html></html>'
  const [ok, no] = [true, false]

  /** client, body, whether it resolves, the toast, the result or reason where it is not the body */
  it.each<[ClientName, object | string, boolean, string?, RequestOptions?, unknown?]>([
    ['base', { success: true, code: 500 }, ok],
    ['base', { code: '0' }, ok],
    ['base', { message: 'm' }, no],
    ['base', { code: 1, message: 'm' }, no, 'm', { showErrorToast: true }],
    ['mall', page, ok],
    ['mall', { code: 300 }, no, '未知错误'],
    ['mall', { code: 400, datas: { error: 'e' } }, no, 'e'],
    ['mall', { code: 400, datas: { error: 'e' } }, no, undefined, { catch: true }],
    ['mall', { code: 400, login: '0' }, no, undefined, {}, '商城未登录'],
    ['order', { code: 9, statusCode: 200 }, ok],
    ['local', 'ready', ok],
    ['local', { code: 4003 }, ok],
    ['local', {}, ok],
    ['local', { code: 500, data: [] }, ok],
    ['local', { code: 500, message: 'm' }, no],
    ['local', { code: 400, message: 'm' }, no, 'm'],
    ['local', { code: 400, message: 'm', details: [] }, ok, undefined, { hideError: true }],
    ['localNew', { code: 500 }, ok],
    ['scrm', { code: 400, message: 'm', data: {} }, no],
    ['nose', { success: false, message: 'm' }, no, undefined, {}, 'm'],
    ['login', 'ready', no],
    ['crm', { code: 400, message: 'm', data: {} }, no, 'm'],
  ])('%s: %j', async (name, body, resolves, text, options, outcome = body) => {
    reply = { body }
    const [error, result] = await decoratePromise(client(name).get('x', {}, options))
    expect(resolves ? result : error).toEqual(outcome)
    expect(feedback.toast).toEqual(text && { text, duration: 3000 })
  })

  it.each<[ClientName, typeof reply, string | undefined, RequestOptions?]>([
    ['base', { status: -1 }, '请求出错,错误原因: 网络连接失败，请检查网络'],
    ['base', { status: 500, body: { message: 'm' } }, '请求出错,错误原因: m'],
    ['base', { status: 500 }, undefined, { hideError: true }],
    ['local', { status: 500, body: { error: 'e', message: 'm' } }, 'e'],
    ['local', { status: 502, body: page }, FAILED],
    ['local', { body: page }, FAILED],
    ['pet', { status: 500, body: { message: 'm' } }, FAILED],
    ['pet', { status: 500, body: { message: 'm' } }, undefined, { hideError: true }],
    ['localNoToast', { status: 500 }, undefined],
    ['online', { status: 500 }, undefined],
  ])('%s fails: %j', async (name, answer, text, options) => {
    reply = answer
    const [error] = await decoratePromise(client(name).get('x', {}, options))
    expect(error).toMatchObject({ message: expect.any(String), response: { data: (error as { data?: unknown }).data } })
    expect(JSON.stringify(error)).not.toContain('tok')
    expect(feedback.toast?.text).toBe(text)
  })

  it('rejects an order call with the whole answer', async () => {
    reply = { body: { code: 1 } }
    await expect($http.order.get('x')).rejects.toMatchObject({ statusCode: 200, data: { code: 1 } })
  })

  it('reports the end of the session, but not of an earlier one', async () => {
    reply = { body: { code: 1, statusCode: '4003' } }
    await decoratePromise($http.get('x'))
    reply = { status: 401 }
    await decoratePromise($http.online.get('x'))
    expect(ended).toHaveBeenCalledTimes(2)
    const late = decoratePromise($http.online.get('x'))
    user.token = 'next'
    await late
    expect(ended).toHaveBeenCalledTimes(2)
  })

  it('is dropped when its user has left meanwhile', async () => {
    const late = decoratePromise($http.local.get('x'))
    user.token = undefined
    expect(await late).toEqual([expect.objectContaining({ left: true }), undefined])
    expect(feedback.toast).toBeUndefined()
  })

  it('leaves out what is null, but keeps the places of a list', async () => {
    reply = { body: { code: 200, data: { name: null, rows: [null, { id: 1, end: null }] } } }
    expect(await $http.local.get('x')).toStrictEqual({ code: 200, data: { rows: [null, { id: 1 }] } })
  })

  it('gives the result of a gateway call as a pair', async () => {
    const answers = [
      { code: 0, statusCode: 200, result: [] },
      { code: 0, statusCode: 500, result: [] },
      { code: 0, statusCode: 200, result: '' },
      { code: 1 },
    ]
    const pairs = []
    for (const body of answers) {
      reply = { body }
      pairs.push(await postRequest('x'))
    }
    expect(pairs).toEqual([
      [undefined, []],
      [true, undefined],
      [true, undefined],
      [{ code: 1 }, undefined],
    ])
  })

  it('takes any answer of the mall sign-in', async () => {
    reply = { body: { code: 400 } }
    expect(await postMallSignIn($api.getMallKey, 'tok')).toEqual({ code: 400 })
    expect(sentHeaders()).toMatchObject({ token: 'tok' })
  })

  it('tells the tracker how long a call took, unless it failed', async () => {
    const track = vi.fn()
    trackRequests(track)
    vi.useFakeTimers()
    for (const status of [200, 500]) {
      reply = { after: 300, status }
      const call = decoratePromise($http.localNoToast.get('x'))
      await vi.advanceTimersByTimeAsync(300)
      await call
    }
    expect(track.mock.calls).toEqual([
      ['wxdata_perf_monitor', expect.objectContaining({ wxdata_perf_monitor_id: 'x', wxdata_perf_cost_time: 300 })],
    ])
    vi.useRealTimers()
  })
})
