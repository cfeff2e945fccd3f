import { expect, test } from 'vitest'
import { type CanvasNode, posterOf } from './poster'

const box = { left: 1, top: 2, width: 30, height: 40 }

test('a poster keeps the order of its nodes, over its background', () => {
  const { nodes, ...size } = posterOf({
    width: 343,
    height: 462,
    bg: '/bg.png',
    children: [
      { type: 'img', src: '', style: box },
      { type: 'unknown' } as unknown as CanvasNode,
      { type: 'roundedImg', src: '/a.png', style: { ...box, borderRadius: 13 } },
      { type: 'bg', style: { ...box, color: 'red', borderRadius: 9 } },
    ],
  })
  expect(size).toEqual({ width: 343, height: 462 })
  expect(nodes).toEqual([
    { type: 'picture', src: '/bg.png', x: 0, y: 0, width: 343, height: 462 },
    { type: 'picture', src: '', x: 1, y: 2, width: 30, height: 40 },
    { type: 'picture', src: '/a.png', x: 1, y: 2, width: 26, height: 26, radius: 13 },
    { type: 'box', x: 1, y: 2, width: 30, height: 40, radius: 0, color: 'red' },
  ])
})

test('a text without a size or colour takes the last ones', () => {
  const { nodes } = posterOf({
    width: 1,
    height: 1,
    children: [
      { type: 'text', text: 'a', style: { fontSize: 20, color: 'red' } },
      { type: 'text', text: 0 },
      { type: 'radiusBg', style: { color: 'blue' } },
      { type: 'moreColorText', children: [{ text: 'b' }, { text: 'c', style: { color: 'green' } }] },
    ],
  })
  const texts = nodes.flatMap(node => (node.type === 'text' ? [[node.text, node.size, node.color]] : []))
  expect(texts).toEqual([
    ['a', 20, 'red'],
    ['0', 20, 'red'],
    ['b', 20, 'blue'],
    ['c', 20, 'green'],
  ])
})
