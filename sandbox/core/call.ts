import type { IncomingMessage } from 'node:http'
import { type Fields, nest, readBytes, readFields } from './body'
import { type Reply, serviceOf } from './services'
import { userOf } from './sessions'
import { Answer, type Call, type Handler, pageOf } from './subject'

function asText(value: unknown) {
  if (value === undefined || value === null) return undefined
  return typeof value === 'object' ? JSON.stringify(value) : String(value)
}

/** Services take the token from different headers; the mall also takes it from the body. */
function sentToken({ headers }: IncomingMessage, { key }: Fields) {
  const bearer = /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1]
  return bearer ?? (asText(headers.token) || asText(key) || '')
}

export async function readCall(request: IncomingMessage, path: string, search: URLSearchParams): Promise<Call> {
  const { method = 'GET', headers } = request
  const service = serviceOf(path)
  const query = nest(search)
  const body = await readFields(headers['content-type'] ?? '', await readBytes(request))
  const token = sentToken(request, { ...query, ...body })
  const user = userOf(token)
  const call: Call = {
    method,
    path,
    headers: headers as Call['headers'],
    params: {},
    query,
    body,
    token,
    user,
    get me() {
      if (!user) throw new Answer(service.signedOut())
      return user
    },
    text: (name, otherwise = '') => asText(call.params[name] ?? body[name] ?? query[name]) ?? otherwise,
    number(name, otherwise = 0) {
      const text = call.text(name)
      return text && Number.isFinite(Number(text)) ? Number(text) : otherwise
    },
    page: (rows, size = 10) =>
      pageOf(rows, { index: call.number('page_index', 1), size: call.number('page_size', size) }),
    pick: <T>(...names: (keyof T & string)[]) =>
      Object.fromEntries(names.filter(name => name in body).map(name => [name, body[name]])) as Partial<T>,
    answer: (value, more) => new Answer({ body: service.accept(value ?? null, more) }),
    refuse: (message, code, more) => new Answer(service.refuse(message, code, more)),
    json: (json, status) => new Answer({ status, body: json }),
    file: (bytes, type = 'text/html; charset=utf-8') => new Answer({ headers: { 'content-type': type }, body: bytes }),
  }
  return call
}

export async function run(handler: Handler, call: Call): Promise<Reply> {
  try {
    const value = await handler(call)
    return (value instanceof Answer ? value : call.answer(value)).reply
  } catch (thrown) {
    if (thrown instanceof Answer) return thrown.reply
    console.error(`[sandbox] ${call.method} ${call.path} failed:`, thrown)
    return { status: 500, body: { code: 500, statusCode: 500, message: `sandbox: ${String(thrown)}` } }
  }
}
