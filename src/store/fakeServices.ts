import axios, { AxiosError } from 'axios'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { connectSession } from '@/utils/appRequest/session'
import { persistence } from './persistence'
import { requestSession } from './requestSession'

/* For tests: all back ends of the app, and a restart of the app with what the phone has kept. */

interface Call {
  path: string
  data: Record<string, unknown>
}
type Answer = object | ((data: Call['data']) => unknown) | undefined

/** Answers by the path that is asked for: with a record, by a function, or with a failure for `offline`. */
export function fakeServices(answers: Record<string, Answer> = {}) {
  const calls: Call[] = []
  axios.defaults.adapter = async config => {
    const path = config.url ?? ''
    const data = (typeof config.data === 'string' ? readBody(config.data) : config.params) as Call['data']
    calls.push({ path, data })
    const answer = answers[path] ?? accepted
    if (answer === offline) throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config)
    const body = typeof answer === 'function' ? await answer(data) : answer
    return { data: body, status: 200, statusText: 'OK', headers: {}, config }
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
  connectSession(requestSession)
}
