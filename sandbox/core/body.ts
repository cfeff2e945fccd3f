import type { IncomingMessage } from 'node:http'

export type Fields = Record<string, unknown>

const LIMIT = 50 * 1024 * 1024

export async function readBytes(request: IncomingMessage) {
  const parts: Buffer[] = []
  let size = 0
  for await (const part of request as AsyncIterable<Buffer>) {
    size += part.length
    if (size > LIMIT) throw new Error('The body is too large.')
    parts.push(part)
  }
  return Buffer.concat(parts)
}

/** Records whose keys count up from 0 are lists. */
function listsIn(value: unknown): unknown {
  if (typeof value !== 'object' || !value || value instanceof File) return value
  const entries = Object.entries(value).map(([key, inner]) => [key, listsIn(inner)] as const)
  const isList = entries.length > 0 && entries.every(([key], index) => key === String(index))
  return isList ? entries.map(([, inner]) => inner) : Object.fromEntries(entries)
}

/** Form fields with nested names: `goods[12][score]=5&pics[0]=a&ids[]=1`. */
export function nest(entries: Iterable<readonly [string, unknown]>): Fields {
  const root: Fields = Object.create(null) as Fields
  for (const [name, value] of entries) {
    const [first = '', ...inner] = name.split('[')
    const keys = [first, ...inner.map(key => key.replace(/\]$/, ''))]
    let record = root
    keys.forEach((key, index) => {
      const own = key === '' && index ? String(Object.keys(record).length) : key
      if (index === keys.length - 1) record[own] = value
      else {
        const next = record[own]
        record = record[own] = typeof next === 'object' && next ? (next as Fields) : (Object.create(null) as Fields)
      }
    })
  }
  return Object.fromEntries(Object.entries(root).map(([key, value]) => [key, listsIn(value)]))
}

/** The fields of a body, whatever form it came in; empty for a body that is none of the known forms. */
export async function readFields(type: string, bytes: Buffer): Promise<Fields> {
  if (!bytes.length) return {}
  if (type.startsWith('multipart/form-data')) {
    const form = await new Response(new Uint8Array(bytes), { headers: { 'content-type': type } }).formData()
    return nest(form)
  }
  const text = bytes.toString()
  if (/^\s*[[{]/.test(text)) {
    const json = JSON.parse(text) as unknown
    return Array.isArray(json) ? { ...json } : (json as Fields)
  }
  return nest(new URLSearchParams(text))
}
