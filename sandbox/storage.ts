import { type Call, newId, table } from './core'
import type { Reply } from './core/services'

/** Texts and files that hold this word are refused by all screening. */
export const REFUSED_WORD = '违禁'

interface StoredFile {
  path: string
  type: string
  bytes: Buffer
}

const files = table<StoredFile>('files')

/** Only these keep their type, since an uploaded page could run scripts. */
const safeTypes = /^(image|video|audio)\/|^application\/pdf$/

export async function keepFile(file: File, path = `/files/${newId()}-${file.name}`) {
  const bytes = Buffer.from(await file.arrayBuffer())
  if (file.name.includes(REFUSED_WORD) || bytes.includes(REFUSED_WORD)) return undefined
  const type = safeTypes.test(file.type) ? file.type : 'application/octet-stream'
  const known = files.find(stored => stored.path === path)
  if (known) Object.assign(known, { type, bytes })
  else files.push({ path, type, bytes })
  return path
}

export function storedFile(path: string): Reply | undefined {
  const file = files.find(stored => stored.path === path)
  if (!file) return undefined
  const headers = {
    'content-type': file.type,
    'x-content-type-options': 'nosniff',
    'content-security-policy': 'sandbox',
  }
  return { headers, body: file.bytes }
}

const policies = table<{ signature: string; expire: number }>('policies')

/** Lets a client upload files to the object storage directly, for half an hour. */
export function issuePolicy() {
  const policy = { signature: `sandbox-${newId()}`, expire: Date.now() + 30 * 60 * 1000 }
  policies.push(policy)
  return policy
}

const denied = (code: string): Reply => ({
  status: 403,
  headers: { 'content-type': 'application/xml' },
  body: `<?xml version="1.0" encoding="UTF-8"?><Error><Code>${code}</Code></Error>`,
})

/** An upload to the object storage: a form with a key, a policy and a file. The bucket's address does not matter. */
export async function takeUpload({ method, body, text }: Call): Promise<Reply | undefined> {
  const { file } = body
  if (method !== 'POST' || !(file instanceof File) || !text('key')) return undefined
  const policy = policies.find(({ signature }) => signature === text('signature'))
  if (!policy || policy.expire < Date.now()) return denied('AccessDenied')
  return (await keepFile(file, `/${text('key')}`)) ? { status: 204, body: '' } : denied('ContentRefused')
}
