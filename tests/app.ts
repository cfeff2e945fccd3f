import { expect, type Page, test as base } from '@playwright/test'
import { preview } from 'vite'

/** What a journey does with the running app. */
export interface App {
  /** the page on top; covered pages are out of its reach */
  top: ReturnType<Page['locator']>
  open(address?: string): Promise<void>
  /** Signs in, 林小满 by default, and opens a page. What greets users on the tabs stays away. */
  signIn(address?: string, mobile?: string): Promise<void>
  /** the route of the page on top */
  expectRoute(route: string | RegExp): Promise<void>
  sandbox<T = unknown>(path: string, body?: unknown): Promise<T>
}

const TOP = '.page[data-route]:not(.covered, .page-leave-active)'

/** Calls that bring vouchers, goods for newcomers and other popups to the tabs. */
const greetings = [/op=getVoucher\b/, /newpeople\/goodslist\?from=index&page=1&page_size=4$/, /user\/userPopup$/]
const noGreeting = { code: 200, statusCode: 200, success: true, data: [], datas: {}, result: [] }

/**
 * Journeys tap at a person's pace. The app takes a tap that follows faster on another page for the second half of a double
 * tap, and drops it. So a page that has come to the front moves a little at first: no tap begins before all stands still.
 */
const atAPersonsPace = () => {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(`
    @keyframes settling { from { translate: 0 0.5px } }
    .page:not(.covered) { animation: settling 0.3s linear }`)
  document.adoptedStyleSheets.push(sheet)
}

const firstPort = Number(process.env.PORT) || 5400

/** The built app with a sandbox of its own for every worker, put back to its seed before each journey. */
export const test = base.extend<{ app: App }, { origin: string }>({
  origin: [
    async ({}, use, { parallelIndex }) => {
      const server = await preview({
        logLevel: 'error',
        build: { outDir: process.env.DIST || 'dist' },
        preview: { port: firstPort + parallelIndex, host: '127.0.0.1' },
      })
      await use(`http://127.0.0.1:${firstPort + parallelIndex}`)
      await server.close()
    },
    { scope: 'worker' },
  ],
  app: async ({ page, origin, request }, use) => {
    const sandbox = async <T>(path: string, body: unknown = {}) => {
      const reply = await request.post(`${origin}/sandbox/${path}`, { data: body })
      expect(reply.ok(), `sandbox/${path}`).toBe(true)
      return (await reply.json()) as T
    }
    const faults: string[] = []
    page.on('pageerror', error => faults.push(String(error.stack ?? error)))
    await sandbox('reset')
    await page.addInitScript(atAPersonsPace)
    await use({
      top: page.locator(TOP),
      open: async (address = '') => void (await page.goto(`${origin}/${address && `#${address}`}`)),
      async signIn(address = 'pages/tabs/index', mobile = '13800000001') {
        for (const path of greetings) await page.route(path, route => route.fulfill({ json: noGreeting }))
        await page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${address}`)
      },
      async expectRoute(route) {
        await expect(page.locator(TOP)).toHaveAttribute('data-route', route)
        // the browser's history follows a moment later, and a back key that came before would leave the app
        await page.waitForFunction(
          top => location.hash.includes(document.querySelector<HTMLElement>(top)?.dataset.route ?? ''),
          TOP,
        )
      },
      sandbox,
    })
    expect(faults, 'errors that reached the window').toEqual([])
  },
})

export { expect }
