import { expect, it } from 'vitest'
import { webFrame } from './webFrame'

const own = window.location.origin

it.each([
  ['https://a.cn/b?c=%E4%BD%A0#/d', 'https://a.cn/b?c=%E4%BD%A0#/d'],
  ['http://a.cn', 'http://a.cn/'],
  [`${own}/#/pages/tabs/index`, undefined],
  [`${own.toUpperCase()}/x`, undefined],
  [`${own.replace('//', '//user@')}/x`, undefined],
  [`blob:${own}/1`, undefined],
  ['javascript:alert(1)', undefined],
  [' java\nscript:alert(1)', undefined],
  ['data:text/html,<script>1</script>', undefined],
  ['file:///etc/passwd', undefined],
  ['//a.cn', undefined],
  ['', undefined],
])('%j', (address, src) => expect(webFrame(address)?.src).toBe(src))

it('cuts the pages of the sandbox off from the app', () => {
  const { src, rights } = webFrame('/im_client/?a=b&c')!
  expect(src).toBe('/sandbox/web-page?address=%2Fim_client%2F%3Fa%3Db%26c')
  expect(rights).not.toContain('same-origin')
})
