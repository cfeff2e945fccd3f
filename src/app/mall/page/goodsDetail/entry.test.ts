import { expect, test } from 'vitest'
import type { PageQuery } from '@/platform/pages'
import { readEntry } from './entry'

const twice = (text: string) => encodeURIComponent(encodeURIComponent(text))

test.each<[PageQuery, object, scene?: number]>([
  [{ goods_id: '1001|88' }, { goods_id: '1001', cid: '88', dis_id: '' }],
  [
    { goods_id: '1001', cid: '88', dis_id: '5' },
    { goods_id: '1001', cid: '88', dis_id: '5' },
  ],
  [{ scene: twice('1001&77') }, { goods_id: '1001', dis_id: '77' }],
  [{ scene: twice('g_id=1001&d_id=77') }, { goods_id: '1001', dis_id: '77' }],
  [{ scene: twice('goods_id=1001&x=5') }, { goods_id: '1001', dis_id: '' }],
  [
    { goods_id: '1001', scene: '2002&77' },
    { goods_id: '1001', dis_id: '' },
  ],
  // a live room's word counts more than the link's, and where the link's does not count
  [{ goods_id: '1', dis_id: '5', custom_params: '%7B%22dis_id%22%3A6%7D' }, { dis_id: '6' }, 1177],
  [{ goods_id: '1', dis_id: '5' }, { dis_id: '' }, 1177],
  // what cannot be read counts as absent
  [
    { goods_id: '1', dis_id: '5', custom_params: '%7B%22dis' },
    { goods_id: '1', dis_id: '5' },
  ],
  [
    { goods_id: '1', dis_id: '5', custom_params: '%E4%A' },
    { goods_id: '1', dis_id: '5' },
  ],
  [
    { goods_id: '1', dis_id: '5', custom_params: 'null' },
    { goods_id: '1', dis_id: '5' },
  ],
  [{ scene: '%E4%A' }, { goods_id: '', dis_id: '' }],
])('%j opens %j', (query, entry, scene) => {
  expect(readEntry(query, scene)).toMatchObject(entry)
})
