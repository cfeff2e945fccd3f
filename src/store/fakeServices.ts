import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { network } from '@/utils/appRequest/send'
import { persistence } from './persistence'
import { connectStores } from './connect'

/* For tests: all back ends of the app, and a restart of the app with what the phone has kept. */

interface Call {
  path: string
  data: Record<string, unknown>
}
type Answer = object | ((data: Call['data']) => unknown) | undefined

/** Answers by the path that is asked for: with a record, by a function, or with a failure for `offline`. */
export function fakeServices(answers: Record<string, Answer> = {}) {
  const calls: Call[] = []
  network.exchange = async ({ url, query, body }) => {
    const data = (query ?? (body && readBody(body))) as Call['data']
    calls.push({ path: url, data })
    const answer = answers[url] ?? accepted
    if (answer === offline) throw new Error('offline')
    const reply: unknown = typeof answer === 'function' ? await answer(data) : answer
    return { status: 200, body: typeof reply === 'string' ? reply : (JSON.stringify(reply) ?? '') }
  }
  return {
    answers,
    calls,
    asked: (path: string) => calls.filter(call => call.path === path).map(({ data }) => data),
  }
}

const accepted = { code: 200, success: true, statusCode: 200, data: null, datas: {} }
export const offline = {}

function readBody(text: string) {
  return text.startsWith('{') || text.startsWith('[') ? JSON.parse(text) : Object.fromEntries(new URLSearchParams(text))
}

export function restart() {
  const pinia = createPinia()
  pinia.use(persistence)
  createApp({}).use(pinia)
  connectStores()
}
