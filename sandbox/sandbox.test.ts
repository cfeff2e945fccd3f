// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { handle } from './index'

/**
 * One server serves all tests. Both variables are filled in `beforeAll`, so code that runs while
 * the tests are being collected still sees an empty origin.
 */
let server: Server
let origin = ''

beforeAll(async () => {
  server = createServer(async (request, response) => {
    // A falsy result of `handle` means that it left the request alone. The text sent then stands
    // for the app, and the test about pages and modules looks for it.
    if (!(await handle(request, response))) response.writeHead(200, { 'content-type': 'text/html' }).end('the app')
  })
  // Port 0 lets the system pick a free one, so runs side by side do not collide. The number is
  // known only once the server listens, hence the wait before `origin` is put together.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => void server.close())
// Tests change sessions, accounts and addresses on the shared server. The hook returns the
// promise, so a test does not begin until the reset has been answered.
beforeEach(() => ask('/sandbox/reset', {}))

type Body = Record<string, unknown>

/** Sends JSON, a form given as text, or a FormData; without a body it reads. */
async function ask(path: string, body?: Body | string | FormData, token = '') {
  // Raw bodies are passed to `fetch` unchanged. A FormData gets no content type here, because
  // `fetch` has to write it itself with the boundary between the parts.
  const isRaw = typeof body === 'string' || body instanceof FormData
  // The token goes out under both header names, so a test need not say which one a service reads.
  const headers: Record<string, string> = token ? { token, authorization: `Bearer ${token}` } : {}
  if (typeof body === 'string') headers['content-type'] = 'application/x-www-form-urlencoded'
  else if (!isRaw && body) headers['content-type'] = 'application/json;charset:utf-8'
  // Only a missing body makes a GET. An empty string still posts an empty form, as the calls for
  // the address list do.
  const answer = await fetch(origin + path, {
    method: body === undefined ? 'GET' : 'POST',
    headers,
    body: isRaw ? body : body && JSON.stringify(body),
  })
  // Reading the text also fails if the connection breaks in the middle of an answer, so `ask`
  // rejects then as well.
  const text = await answer.text()
  // Answers that are empty or not JSON get an empty object as body; tests of those look at the
  // status or the text.
  const isJson = text && answer.headers.get('content-type')?.startsWith('application/json')
  return { status: answer.status, headers: answer.headers, text, body: (isJson ? JSON.parse(text) : {}) as Body }
}

/**
 * Signs in through the sandbox's own shortcut, without a code. The default number belongs to the
 * account that is there after a reset.
 */
async function signIn(mobile = '13800000001') {
  const { body } = await ask('/sandbox/sign-in', { mobile })
  return body.token as string
}

const shop = '/mobile/index.php?act=member_address&op='

// The rows are evaluated before the server has a port, so the server's own origin appears as a
// phrase that the test replaces when it runs.
it.each([
  ['http://evil.example', 403],
  ['null', 403],
  ['https://localhost', 200],
  ['its own', 200],
])('answers calls of the app, in a web view too, and of no other website: %s', async (website, status) => {
  // Browsers send text/plain to another website without asking first by a preflight, so the
  // refusal has to come from the answer to the call itself.
  const headers = { origin: website === 'its own' ? origin : website, 'content-type': 'text/plain' }
  const answer = await fetch(`${origin}/sandbox/sign-in`, { method: 'POST', headers, body: '{}' })
  expect(answer.status).toBe(status)
})

describe('sessions', () => {
  it.each([
    ['/customer-api/pet/list-new', undefined, { code: 401 }],
    ['/scrm-mini-api/oss/getOssInfo', {}, { success: false, statusCode: 4003 }],
    [`${shop}address_list`, '', { code: 400, login: '0' }],
  ])('%s answers a signed-in user and refuses others as its service does', async (path, body, refusal) => {
    // The same call is made three times: without a token, with a valid one, and with that token
    // after its session has ended. The first and the last must be refused alike.
    expect((await ask(path, body)).body).toMatchObject(refusal)
    const token = await signIn()
    const accepted = (await ask(path, body, token)).body
    // The services do not agree on a code for success: it may be 0 or 200.
    expect([0, 200]).toContain(accepted.code)
    await ask('/sandbox/end-session', {})
    expect((await ask(path, body, token)).body).toMatchObject(refusal)
  })

  it('signs a known number in, and creates an account for the number that signed in, no other', async () => {
    const login = (userMobile: string, code = '123456') => ask('/customer-api/user/login', { userMobile, code })
    expect((await login('13800000001', '000000')).body).toMatchObject({ code: 400, message: '验证码错误或已过期' })
    expect((await login('13800000001')).body).toMatchObject({ code: 200, data: { member_name: '林小满' } })

    // A number without an account gets code 204 and a token, with which the account can then be
    // created.
    const { body } = await login('13911112222')
    expect(body).toMatchObject({ code: 204 })
    const { token } = body.data as { token: string }
    const create = (userMobile: string) => ask('/customer-api/user/create', { userMobile, code: '123456' }, token)
    // The code is right here too; the call fails because the token was given for another number.
    expect((await create('13800000001')).body).toMatchObject({ code: 400 })
    // Creating the account keeps the token, so the user is signed in without a second login.
    expect((await create('13911112222')).body).toMatchObject({ code: 200, data: { mobile: '13911112222', token } })

    // Without a body this is a GET. Afterwards the token is still sent but no longer accepted.
    await ask('/auth-center/wechat/logout', undefined, token)
    expect((await ask('/customer-api/pet/list-new', undefined, token)).body.code).toBe(401)
  })
})

describe('addresses', () => {
  const entry =
    'true_name=周周&mob_phone=13700000000&area_info=北京市 北京市 朝阳区&address=望川街&house_info=1号&is_default=1'
  const list = async (token: string) =>
    ((await ask(`${shop}address_list`, '', token)).body.datas as { address_list: Body[] }).address_list

  it('have one default, belong to their user and go back to the seed on reset', async () => {
    const token = await signIn()
    const before = await list(token)
    const { address_id } = (await ask(`${shop}address_add`, entry, token)).body.datas as Body
    const defaults = (await list(token)).filter(({ is_default }) => is_default === '1')
    // Matching an array also compares its length, so this proves that the new address took the
    // default from the old one. Street and house number come back joined: 望川街 and 1号 give 望川街1号.
    expect(defaults).toMatchObject([{ address_id, address: '望川街1号', isdeal: '0' }])

    const stranger = await signIn('13800000002')
    expect(await list(stranger)).toEqual([])
    // Another user's address is answered as if it did not exist.
    const refused = await ask(`${shop}address_del`, `address_id=${String(address_id)}`, stranger)
    expect(refused.body).toEqual({ code: 400, datas: { error: '地址不存在' } })

    await ask('/sandbox/reset', {})
    expect(await list(await signIn())).toEqual(before)
  })
})

describe('arranged faults', () => {
  const path = '/customer-api/user/code/send'
  const call = () => ask(path, { mobile: '13800000001' })

  it('meets as many calls as asked for, in the form that was asked for', async () => {
    // The path is a beginning that calls are compared with, so this one also meets the longer path
    // of `call`. With `times` at 2, the third call goes through.
    await ask('/sandbox/fail', { path: '/customer-api/', times: 2, as: 'refusal', message: '太频繁了' })
    expect((await call()).body).toEqual({ code: 400, message: '太频繁了' })
    expect((await call()).body.code).toBe(400)
    expect((await call()).body.code).toBe(200)

    await ask('/sandbox/fail', { path, as: 'html' })
    const { status, text } = await call()
    expect([status, text]).toEqual([502, expect.stringContaining('<html>')])
    await ask('/sandbox/fail', { path, as: 'cut', times: 1 })
    // An empty request clears what is arranged; otherwise the cut from the line before would hit
    // the next call.
    await ask('/sandbox/fail', {})
    expect((await call()).body.code).toBe(200)

    // Calls of the mall share one address and differ in their query, so a fault names them by
    // `act` instead.
    await ask('/sandbox/fail', { path: 'mall member_address/', as: 'cut', times: 1 })
    await expect(ask(`${shop}address_list`, '')).rejects.toThrow()
  })

  it('makes a call wait', async () => {
    await ask('/sandbox/slow', { path, wait: 120, times: 1 })
    const started = performance.now()
    expect((await call()).body.code).toBe(200)
    // The limit is below the 120 ms asked for, which leaves room for imprecise timers.
    expect(performance.now() - started).toBeGreaterThan(100)
  })
})

describe('uploads', () => {
  // The file is appended after the other fields, the order that form uploads to object storage
  // require.
  const form = (fields: Body, name: string, content: string, type = 'image/png') => {
    const data = new FormData()
    for (const [field, value] of Object.entries(fields)) data.append(field, String(value))
    data.append('file', new File([content], name, { type }))
    return data
  }

  it('the object storage keeps what comes with a policy and gives it back', async () => {
    const { result } = (await ask('/scrm-mini-api/oss/getOssInfo', {}, await signIn())).body
    const policy = { ...(result as Body), key: 'scrmmini/a b.png' }
    // The three uploads differ in one respect each: a changed signature and forbidden content are
    // refused with 403, and the unchanged policy with harmless content is accepted with 204. The
    // space in the key must survive, and is asked for as %20 below.
    expect((await ask('/', form({ ...policy, signature: 'made up' }, 'a b.png', 'x'))).status).toBe(403)
    expect((await ask('/', form(policy, 'a b.png', '违禁'))).status).toBe(403)
    expect((await ask('/', form(policy, 'a b.png', 'my cat'))).status).toBe(204)
    const { text, headers } = await ask('/scrmmini/a%20b.png')
    expect([text, headers.get('content-type')]).toEqual(['my cat', 'image/png'])
  })

  it('the file service names the address of a file, refuses some, and lets no page run', async () => {
    const upload = (name: string, content: string, type?: string) =>
      ask('/fss/upSafe', form({ apictype: 1 }, name, content, type))
    // Here the forbidden word is in the file's name, not in its content.
    expect((await upload('违禁.png', 'x')).body).toEqual({ error: expect.any(String) })
    const { url } = (await upload('a.html', '<script>', 'text/html')).body as { url: string }
    // Only the path of the returned address is used, since `ask` puts the test server's origin
    // before it. The content comes back unchanged, but as a plain download type that a browser
    // does not run as a page.
    const { headers, text } = await ask(new URL(url).pathname)
    expect([text, headers.get('content-type')]).toEqual(['<script>', 'application/octet-stream'])
  })
})

describe('pictures and the app', () => {
  it('draws every picture that nobody serves, the same each time, and writes names as text', async () => {
    const first = await ask('/tavro/vip/vip-logo.png?x-oss-process=image/resize,w_92')
    expect(first.headers.get('content-type')).toBe('image/svg+xml')
    // The resize parameters make no difference: with and without them the drawing is the same
    // text.
    expect((await ask('/tavro/vip/vip-logo.png')).text).toBe(first.text)
    const banner = await ask(`/sandbox-picture/banner/${encodeURIComponent('洗护<script>节')}@600x200.png`)
    expect(banner.text).toContain('width="600" height="200"')
    expect(banner.text).not.toContain('<script>')
  })

  it('leaves pages, modules and built files to the app', async () => {
    for (const path of ['/', '/src/main.ts', '/@vite/client', '/assets/logo.png', '/static/imgs/index.png'])
      expect((await ask(path)).text).toBe('the app')
    // A path of an API that has no handler must not fall through to the app, which would answer
    // 200 with a page.
    const missing = await ask('/customer-api/nobody')
    expect([missing.status, missing.body.message]).toEqual([404, 'sandbox: no handler for GET /customer-api/nobody'])
  })
})

describe('the map', () => {
  const places = async (location: string) => {
    const { body } = await ask(`/ws/geocoder/v1/?location=${location}&get_poi=1`)
    return (body.result as { pois: { id: string; _distance: number }[] }).pois
  }

  it('knows the same places from wherever they are seen, nearest first', async () => {
    const here = await places('30.25,120.17')
    // The second point is about 150 metres from the first, so most surroundings overlap; more than
    // ten places must keep their ids.
    const there = await places('30.251,120.171')
    // `sort` changes its array in place, so the expected order is built from a second `map` and
    // leaves the first untouched.
    expect(here.map(place => place._distance)).toEqual(here.map(place => place._distance).sort((a, b) => a - b))
    expect(there.filter(place => here.some(({ id }) => id === place.id)).length).toBeGreaterThan(10)
  })

  it('finds cities by name and tells the district of a point', async () => {
    const city = await ask(`/ws/geocoder/v1/?address=${encodeURIComponent('深圳市')}`)
    expect(city.body).toMatchObject({ status: 0, result: { ad_info: { adcode: '440300' } } })
    const point = await ask('/ws/geocoder/v1/?location=31.23,121.48')
    expect(point.body).toMatchObject({ result: { address_component: { city: '上海市', district: '黄浦区' } } })
  })
})
