import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach } from 'vitest'
import { handle } from './index'

type Body = Record<string, unknown>

/** A sandbox for the tests of one file, reset before each test. */
export function useSandbox() {
  const server = createServer((request, response) => void handle(request, response))
  // on a busy machine a connection can idle longer than the default 5 s, and would then fail when it is used again
  server.keepAliveTimeout = 60_000
  let origin = ''

  /** Reads without a body and posts with one. */
  async function ask<T = Body>(path: string, body?: Body, token = '') {
    const answer = await fetch(origin + path, {
      method: body ? 'POST' : 'GET',
      headers: { 'content-type': 'application/json', ...(token && { token, authorization: `Bearer ${token}` }) },
      body: body && JSON.stringify(body),
    })
    return (await answer.json()) as T
  }
  const signIn = async (mobile: string) => (await ask<{ token: string }>('/sandbox/sign-in', { mobile })).token

  beforeAll(async () => {
    await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
    origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  })
  beforeEach(() => ask('/sandbox/reset', {}))
  afterAll(() => void server.close())

  return { ask, signIn }
}
