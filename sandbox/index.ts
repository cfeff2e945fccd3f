/*
 * Answers requests in place of the backend: `handle` resolves to true when it has taken a request
 * and to false when the server around it should go on. A request first passes the checks of path
 * and origin, and a preflight ends there, before any body is read. Then a fault may replace the
 * answer, and only after that come a handler, a file or an upload. `send` and `lose` finish the
 * response and return true, so that `handle` can return their result directly.
 */
import { existsSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import { readCall, run } from './core/call'
import { faultFor } from './core/faults'
import { findHandler } from './core/routes'
import type { Reply } from './core/services'
import { letTimePass } from './core/state'
import { drawPicture } from './pictures'
import { storedFile, takeUpload } from './storage'

/** What Vite serves: the app's page, modules and built files. */
const app = /^\/($|@|__|src\/|node_modules\/|assets\/|static\/|index\.html$|favicon|\.well-known\/)/
const publicFolder = 'public'

/** The app in a phone's web view has an origin of its own. */
const webViews = ['https://localhost', 'http://localhost', 'capacitor://localhost']
/**
 * The wildcard for headers does not cover `authorization` in browsers, so it is named as well.
 */
const forWebViews = {
  'access-control-allow-headers': '*, authorization',
  'access-control-allow-methods': '*',
  'access-control-max-age': '600',
}

/** Whether another website sends the call. Browsers add an origin to every call that could change something. */
function isForeign({ origin, host }: IncomingMessage['headers']) {
  if (!origin || webViews.includes(origin)) return false
  // The origin `null` of an opaque page cannot be parsed and so counts as foreign. `host` includes
  // the port, so the same machine on another port is foreign too.
  return !URL.canParse(origin) || new URL(origin).host !== host
}

function allowOrigin(origin: string, response: ServerResponse) {
  // The allowed origin differs from caller to caller, so a cache must not reuse the answer for
  // another one.
  response.setHeader('vary', 'origin')
  response.setHeader('access-control-allow-origin', origin)
  for (const [name, value] of Object.entries(forWebViews)) response.setHeader(name, value)
}

function send(response: ServerResponse, { status = 200, headers, body }: Reply) {
  const raw = typeof body === 'string' || body instanceof Uint8Array
  // The headers of the reply come last, so a file can replace the JSON content type.
  response.writeHead(status, { 'content-type': 'application/json; charset=utf-8', ...headers })
  response.end(raw ? body : JSON.stringify(body))
  return true
}

/** Breaks the connection within the answer. Before its first byte a browser would send the call again by itself. */
function lose(response: ServerResponse) {
  // Two bytes are announced but one is sent, so the client sees an answer that broke off. The
  // connection is destroyed in the callback of the write, not before the byte has been handed on.
  response.writeHead(200, { 'content-type': 'application/json', 'content-length': '2' })
  response.write('{', () => response.destroy())
  return true
}

/** Stands in for the group's services; false means that the request is not for them. */
export async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  const { method = 'GET', headers } = request
  const reading = method === 'GET' || method === 'HEAD'
  const address = URL.canParse(request.url ?? '', 'http://sandbox')
    ? new URL(request.url!, 'http://sandbox')
    : undefined
  if (!address) return false
  const path = safeDecode(address.pathname)
  // Only reads are left to the server; a POST to the same path goes on to the handlers.
  if (reading && (app.test(path) || existsSync(join(publicFolder, path)))) return false
  if (isForeign(headers)) return send(response, { status: 403, body: { code: 403, message: '其他网站不能调用' } })
  // This has to come before any later `send`, because `writeHead` sends the headers set so far.
  // Errors then reach the calling page as well.
  if (headers.origin) allowOrigin(headers.origin, response)
  if (method === 'OPTIONS') return send(response, { status: 204, body: '' })

  const call = await readCall(request, path, address.searchParams).catch((error: Error) => error)
  if (call instanceof Error) return send(response, { status: 400, body: { code: 400, message: String(call) } })
  const mall = path === '/mobile/index.php' ? `${call.text('act')}/${call.text('op')}` : ''
  const name = mall ? `mall ${mall}` : `${method} ${path}`

  const fault = path.startsWith('/sandbox/') ? undefined : await faultFor(name, path)
  // The response is left open without an answer, so the client waits until it gives up.
  if (fault === 'silence') return true
  if (fault === 'cut') {
    request.socket.destroy()
    return true
  }
  if (fault && fault !== 'lost') return send(response, fault)

  const found = findHandler(method, path, mall)
  if (found) {
    letTimePass()
    // With the fault `lost` the handler still runs and its changes stay; only the answer is lost.
    // A client that repeats the call therefore meets the changed state.
    const reply = await run(found.handler, Object.assign(call, { params: found.params }))
    return fault ? lose(response) : send(response, reply)
  }

  const file = reading ? (storedFile(path) ?? drawPicture(path)) : await takeUpload(call)
  if (file) return send(response, file)
  // A browser that opens an unknown path as a page is passed on instead of getting a JSON error.
  if (reading && headers.accept?.includes('text/html')) return false
  const message = `no handler for ${name}`
  console.warn(`[sandbox] ${message}`)
  return send(response, { status: 404, body: { code: 404, statusCode: 404, message: `sandbox: ${message}` } })
}

/**
 * A malformed escape such as `%E0%A` makes `decodeURIComponent` throw; the path is then used
 * undecoded.
 */
function safeDecode(path: string) {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}
