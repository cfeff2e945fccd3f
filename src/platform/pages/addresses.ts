import { tabs } from '../../config/tabs'
import type { Page, PageQuery } from './page'

const decode = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The path of an address and its query text. */
export function splitAddress(address: string): [string, string] {
  const mark = address.indexOf('?')
  return mark < 0 ? [address, ''] : [address.slice(0, mark), address.slice(mark + 1)]
}

/** The fields of a query text, split but not decoded. A repeated name keeps its last value. */
export function parseQueryText(text: string): PageQuery {
  const query: PageQuery = {}
  for (const part of text.split('&')) {
    if (!part) continue
    const equals = part.indexOf('=')
    if (equals < 0) query[part] = ''
    else query[part.slice(0, equals)] = part.slice(equals + 1)
  }
  return query
}

/** The address of a page as the browser shows it. */
export function barAddress({ route, query }: Pick<Page, 'route' | 'query'>) {
  const text = Object.entries(query)
    .map(([name, value = '']) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&')
  return `#/${route}${text && `?${text}`}`
}

/** Reads an address from the browser's bar. */
export function readBar(hash: string) {
  const [path, text] = splitAddress(hash.replace(/^#\/?/, ''))
  const query: PageQuery = {}
  for (const [name, value = ''] of Object.entries(parseQueryText(text))) query[decode(name)] = decode(value)
  return { route: path || tabs[0]!.path, query }
}
