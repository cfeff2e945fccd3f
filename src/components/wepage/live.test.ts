import { expect, it } from 'vitest'
import { readEntry } from '@/views/topic/index/entry'
import { liveQuery } from './live'

it('offers to open the same topic and room in WeChat', () => {
  const scene = decodeURIComponent(liveQuery({ id: 12, dis_id: 3 }, 9).replace('?scene=', ''))
  expect(readEntry({ scene }).entry).toEqual({ id: '12', dis_id: '3', roomid: '9' })
  expect(liveQuery({ id: 12 })).toBe('?id=12')
})
