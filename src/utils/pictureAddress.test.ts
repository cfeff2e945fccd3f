import { expect, test } from 'vitest'
import { sizedPicture } from './pictureAddress'

const hosts = { views: new Set(['file.test']), processes: new Set(['mall.test', 'oss.test']) }
const view = '?imageView2/0/w/200/q/80'
const resize = 'x-oss-process=image/resize,w_200'

test.each([
  ['https://file.test/a.png', `https://file.test/a.png${view}`],
  ['//file.test/a.png', `//file.test/a.png${view}`],
  ['https://file.test/a.png?v=1', 'https://file.test/a.png?v=1'],
  ['https://file.test/a.png|thumb', `https://file.test/a.png${view}`],
  ['https://file.test/a.png?imageView2/0/w/9/q/9|watermark/2', `https://file.test/a.png${view}`],
  ['https://file.test/a.png?watermark/2/text/x', `https://file.test/a.png${view}|watermark/2/text/x`],
  ['https://mall.test/a.png', `https://mall.test/a.png?${resize}`],
  ['https://oss.test/a.png?x-oss-process=style/small', `https://oss.test/a.png?${resize}`],
  [
    'https://oss.test/a.png?x-oss-process=image/quality,q_80',
    'https://oss.test/a.png?x-oss-process=image/quality,q_80/resize,w_200',
  ],
  ['https://oss.test/a.png?t=1', `https://oss.test/a.png?t=1&${resize}`],
  ['https://other.test/file.test/a.png', 'https://other.test/file.test/a.png'],
  ['/tavro/a.png', '/tavro/a.png'],
  ['', ''],
])('asks the host of %s for a copy of the right size', (src, expected) => {
  expect(sizedPicture(src, 200, 80, hosts)).toBe(expected)
})

test('a picture without a width is asked for as it is', () => {
  expect(sizedPicture('https://mall.test/a.png', 0, 80, hosts)).toBe('https://mall.test/a.png')
})
