import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { downloadFile, uploadFile } from './transfer'

let photo: Blob
let server: (url: string, request: RequestInit) => Response | Promise<Response>

beforeEach(() => {
  photo = new Blob(['photo'], { type: 'image/jpeg' })
  vi.stubGlobal('fetch', async (url: string, request: RequestInit) =>
    url.startsWith('blob:') ? new Response(photo) : server(url, request),
  )
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const send = (filePath = 'blob:http://app/1#/1.jpg') =>
  uploadFile({
    url: 'https://files.test/up',
    filePath,
    name: 'file',
    formData: { key: 'a/1.jpg', type: 1, none: undefined },
    header: { 'Content-Type': 'multipart/form-data', Authorization: 'token' },
  })

test('an upload sends the fields, then the file under its own name', async () => {
  let sent: RequestInit = {}
  server = (_, request) => {
    sent = request
    return new Response('{"url":"x"}', { status: 201 })
  }
  expect(await send()).toEqual({ statusCode: 201, data: '{"url":"x"}' })
  const form = [...(sent.body as FormData)]
  expect(form.map(([name]) => name)).toEqual(['key', 'type', 'file'])
  expect((form[2]![1] as File).name).toBe('1.jpg')
  // a content type without the form's boundary would make it unreadable
  expect(sent.headers).toEqual([['Authorization', 'token']])

  await send('blob:http://app/2')
  expect(((sent.body as FormData).get('file') as File).name).toBe('2.jpg')
})

test('every answer of the server is an outcome of the upload, a broken connection is none', async () => {
  server = () => new Response('too large', { status: 413 })
  expect(await send()).toEqual({ statusCode: 413, data: 'too large' })
  server = () => Promise.reject(new TypeError('offline'))
  await expect(send()).rejects.toEqual({ errMsg: 'uploadFile:fail offline' })
})

test('an upload that gets no answer ends after a minute', async () => {
  vi.useFakeTimers()
  server = () => new Promise(() => {})
  const outcome = expect(send()).rejects.toEqual({ errMsg: 'uploadFile:fail timeout' })
  await vi.advanceTimersByTimeAsync(60_001)
  await outcome
})

test.each([
  [1, 90_000],
  [2, 130_000],
])('%i large photos may take longer over a weak connection', async (count, time) => {
  vi.useFakeTimers()
  photo = new Blob([new Uint8Array(2_000_000)], { type: 'image/jpeg' })
  server = async () => {
    await new Promise(resolve => setTimeout(resolve, time))
    return new Response('{"url":"x"}')
  }
  const outcome = expect(Promise.all(Array.from({ length: count }, () => send()))).resolves.toHaveLength(count)
  await vi.advanceTimersByTimeAsync(time)
  await outcome
})

test('an error page is no downloaded file', async () => {
  server = () => new Response('not found', { status: 404 })
  await expect(downloadFile('https://files.test/a.pdf')).rejects.toEqual({ errMsg: 'downloadFile:fail status 404' })
})
