import { now, table, timeText } from '../../core/state'
import { articles } from './articles'
import { demo } from './demo'
import { events, EVENTS } from './events'
import { home } from './home'
import { modules } from './modules'
import { pages } from './pages'
import { ACCENT, line } from './widgets'

/** A topic as the gateway keeps it: the published text and the one that its operators work on. */
export interface StoredTopic {
  id: number
  alias: string
  content: string
  draft: string
  updateTime: string
}

function stored(name: number | string, document: object, id = Number(name) || 1): StoredTopic {
  const { title, children } = document as { title: string; children: object[] }
  const hint = line('草稿，尚未发布', { fontSize: 24, color: ACCENT }, { padding: 16, textAlign: 'center' })
  return {
    id,
    alias: typeof name === 'string' ? name : '',
    content: JSON.stringify(document),
    draft: JSON.stringify({ ...document, title: `${title}（草稿）`, children: [hint, ...children] }),
    updateTime: timeText(),
  }
}

export const topics = table<StoredTopic>('topics', () => [
  stored('index', home, 1001),
  stored('demo', demo(now()), 1002),
  stored(EVENTS, events),
  ...[...articles, ...pages].map(([id, document]) => stored(id, document)),
  ...[...modules].map(([name, children], index) =>
    stored(name, { title: '模块', children }, Number(name) || 9000 + index),
  ),
])
