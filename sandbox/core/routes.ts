import type { Handler, subject } from './subject'

type Subject = { default?: ReturnType<typeof subject> }

const exact = new Map<string, Handler>()
const patterns: { method: string; pattern: RegExp; handler: Handler }[] = []
const owners = new Map<string, string>()

function add(route: string, handler: Handler, owner: string) {
  const other = owners.get(route)
  if (other) {
    console.error(`[sandbox] ${route} stands in ${other} and in ${owner}; the first one answers.`)
    return
  }
  owners.set(route, owner)
  if (!route.includes('/:')) exact.set(route, handler)
  else {
    const [path = '', method = ''] = route.split(' ').reverse()
    const pattern = new RegExp(`^${path.replace(/[.?+*()]/g, '\\$&').replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`)
    patterns.push({ method, pattern, handler })
  }
}

// A subject that does not load must not stop the others, since it may be in the middle of an edit.
const files = import.meta.glob<Subject>(['../subjects/*.ts', '!../subjects/*.test.ts'])
for (const [file, load] of Object.entries(files)) {
  const name = file.replace('../', '')
  try {
    const { default: handlers } = await load()
    if (!handlers) throw new Error('It has no default export.')
    for (const [route, handler] of Object.entries(handlers)) if (handler) add(route, handler, name)
  } catch (error) {
    console.error(`[sandbox] ${name} does not load:`, error)
  }
}

export function findHandler(method: string, path: string, mall = '') {
  const handler = (mall && exact.get(`mall ${mall}`)) || exact.get(`${method} ${path}`) || exact.get(path)
  if (handler) return { handler, params: {} }
  for (const { method: own, pattern, handler } of patterns) {
    const match = (!own || own === method) && pattern.exec(path)
    if (match) return { handler, params: { ...match.groups } }
  }
  return undefined
}
