import { expect, test, vi } from 'vitest'
import { drawPoster } from './canvas'

test('there is no poster without its code', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')))
  const code = { type: 'picture' as const, src: 'https://files.test/code.png', x: 0, y: 0, width: 9, height: 9 }
  await expect(drawPoster({ width: 9, height: 9, nodes: [{ ...code, needed: true }] })).rejects.toEqual({
    errMsg: 'downloadFile:fail offline',
  })
})
