import type { Page, Request } from '@playwright/test'
import { routes } from '../src/config/routes'
import { expect, test } from './app'

/*
 * Opens every page by its bare address, as somebody with an old link would, and looks for what no page may do: throw an
 * error, stay blank or wait for ever. New pages are found by themselves.
 */

const pages = Object.keys(routes)

/** How many pages one test opens side by side. */
const AT_ONCE = 4
const parts = Math.ceil(pages.length / 24)

const ways = {
  'signed in': { user: true, fails: false },
  'signed out': { user: false, fails: false },
  'with all services failing': { user: true, fails: true },
}

/** What is wrong with the page on top; nothing once it has settled. */
function faultOnScreen() {
  const top = document.querySelector('.page[data-route]:not(.covered, .page-leave-active)')
  if (!top) return 'no page'
  const inSight = (element: Element) => {
    const { top, bottom, height } = element.getBoundingClientRect()
    return height > 0 && bottom > 0 && top < innerHeight && element.checkVisibility({ visibilityProperty: true })
  }
  const ownText = ({ childNodes }: Element) =>
    [...childNodes].map(node => (node.nodeType === Node.TEXT_NODE ? node.textContent?.trim() : '')).join('')
  // a page that was covered at once loads when somebody comes back to it
  const isCovered = (element: Element) => element.closest('.page[data-route]') && !top.contains(element)
  const seen = [...document.querySelectorAll('#app *')].filter(element => inSight(element) && !isCovered(element))
  const waiting = seen.find(element => element.ariaLabel === '加载中' || /^(加载|上传)中/.test(ownText(element)))
  if (waiting) return `waits for ever: ${waiting.outerHTML.slice(0, 200)}`
  const content = seen.some(
    element =>
      top.contains(element) &&
      !element.closest('header') &&
      (ownText(element) || element.matches('img, canvas, iframe, video, input, textarea')),
  )
  return content ? '' : 'blank'
}

/** How long a page may rest with a fault, in ms, until it counts as its last word. */
const REST = 5000
/** The longest wait for one page, in ms. */
const LONGEST = 60_000

/**
 * Answers what is wrong with the page once it has come to rest. On a busy machine a page is slow, but as long as calls
 * are open or something changes, it does not wait for ever.
 */
function useRest(page: Page) {
  const open = new Set<Request>()
  page.on('request', request => open.add(request))
  for (const end of ['requestfinished', 'requestfailed'] as const)
    page.on(end as 'requestfinished', request => open.delete(request))

  return async function rest() {
    const start = Date.now()
    let since = start
    let last = ''
    while (Date.now() - start < LONGEST) {
      const [fault, size] = await page.evaluate(`[(${faultOnScreen})(), document.querySelectorAll('*').length]`).then(
        found => found as [string, number],
        error => [String(error), 0] as const,
      )
      if (!fault) return ''
      const shown = `${fault} ${size}`
      if (open.size || shown !== last) since = Date.now()
      if (Date.now() - since > REST) return fault
      last = shown
      await page.waitForTimeout(50)
    }
    return 'no rest'
  }
}

/** Opens the pages one after another in one running app, the first one from a cold start. */
async function visitAll(page: Page, origin: string, share: string[]) {
  const faults: string[] = []
  let current = ''
  const report = (fault: string) => faults.push(`${current}: ${fault}`)
  page.on('pageerror', error => report(String(error.stack ?? error)))
  page.on('console', message => {
    // the browser itself reports each call that failed
    if (message.type() === 'error' && !message.text().startsWith('Failed to load resource')) report(message.text())
  })
  const rest = useRest(page)
  for (current of share) {
    await page.goto(`${origin}/#/${current}`, { waitUntil: 'commit' })
    // a page may close itself or lead on at once, but it has been there
    await page.waitForSelector(`[data-route="${current}"]`, { state: 'attached', timeout: 5000 }).catch(() => {})
    const fault = await rest()
    if (fault) report(fault)
  }
  await page.close()
  return faults
}

for (const [way, { user, fails }] of Object.entries(ways))
  for (let part = 0; part < parts; part++)
    test(`every page opens ${way}, part ${part + 1} of ${parts}`, async ({ app, context, origin }) => {
      test.setTimeout(240_000)
      if (user) {
        await app.signIn('dev/none')
        await expect(app.top).toBeVisible()
      }
      if (fails) await app.sandbox('fail', { path: '/' })
      const visits = Array.from({ length: AT_ONCE }, async (_, tab) => {
        const lane = part * AT_ONCE + tab
        const share = pages.filter((_, index) => index % (parts * AT_ONCE) === lane)
        return visitAll(await context.newPage(), origin, share)
      })
      expect((await Promise.all(visits)).flat()).toEqual([])
    })
