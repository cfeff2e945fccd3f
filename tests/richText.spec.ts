import { expect, type Page, test } from '@playwright/test'
import { build } from 'vite'

/* Only a browser's own parser tells what a text of tags turns into. */

type Sanitiser = { sanitise: (html: string) => string }

let code = ''
test.beforeAll(async () => {
  const entry = 'src/components/control/richText/sanitise.ts'
  const lib = { entry, name: 'richText', formats: ['iife' as const] }
  const built = await build({ configFile: false, logLevel: 'error', build: { lib, write: false } })
  code = (built as { output: { code: string }[] }[])[0]!.output[0]!.code
})
test.beforeEach(({ page }) => page.addScriptTag({ content: `${code};window.richText=richText` }).then(() => {}))

const sanitise = (page: Page, html: string) =>
  page.evaluate(text => (window as unknown as { richText: Sanitiser }).richText.sanitise(text), html)

const threats: [threat: string, html: string, clean: string][] = [
  ['a script', '<p>好<script>steal()</script></p>', '<p>好</p>'],
  ['a handler', '<p onclick="steal()">好</p>', '<p>好</p>'],
  ['a picture with a handler', '<img src="x" onerror="steal()">', '<img src="x" loading="lazy" alt="图片">'],
  ['a script in a picture', '<svg onload="steal()"><circle/></svg>', ''],
  ['a frame', '<iframe src="https://evil.example"></iframe>好', '好'],
  ['a form that asks for a password', '<form action="https://evil.example"><input type="password"></form>', ''],
  ['a style sheet', '<style>.page { display: none }</style>好', '好'],
  ['a script link', '<a href="javascript:steal()">领取</a>', '<a>领取</a>'],
  ['a hidden script link', '<a href="java&#10;script:steal()">领取</a>', '<a>领取</a>'],
  ['a link into the app', '<a href="#/app/center/my-setting">领取</a>', '<a>领取</a>'],
  ['the classes and ids of the app', '<p class="page" id="app">好</p>', '<p>好</p>'],
  [
    'a style that covers the page',
    '<p style="position: fixed; inset: 0; z-index: 9; color: red; margin-top: -900px">好</p>',
    '<p style="color: red;">好</p>',
  ],
  ['a picture behind a text', '<p style="background-image: url(https://evil.example/seen)">好</p>', '<p>好</p>'],
]

test('rich text runs nothing, asks for nothing and covers nothing', async ({ page }) => {
  for (const [threat, html, clean] of threats) {
    expect.soft((await sanitise(page, html)).replaceAll(' style=""', ''), threat).toBe(clean)
  }
})

test('rich text keeps what shapes it, and links to web pages', async ({ page }) => {
  const html =
    '<p style="text-align: center;"><b>注意</b><br>宽度 width <a href="https://example.com/?a=1&amp;b=width">详情</a></p>'
  expect(await sanitise(page, html)).toBe(html)
})

test('pictures in rich text have no size of their own', async ({ page }) => {
  const html = '<img src="https://example.com/width.png?width=900" width="900" style="width: 900px; height: 20px">'
  const clean = await sanitise(page, html)
  expect(clean).toContain('src="https://example.com/width.png?width=900"')
  expect(clean).not.toMatch(/900px|20px|width="900"/)
})
