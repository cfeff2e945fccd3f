import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const LOGIN = 'app/authorize/miniLogin'
const ORDER = 'app/mall/page/orderDetail'
const PROFILE = 'app/center/myInfo'
const CODE = 'app/coupon/get-coupon-bycode'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
/** A second tap within half a second counts as the end of a double tap. */
const pause = (page: Page) => page.waitForTimeout(600)

/** What 林小满 leaves in the app: her records, and what she chooses and types on this day. */
const hers = /林小满|13800000001|U1001|花坞|糯米饭团|饼干受潮|CW0101/
const everything = (page: Page) =>
  page.evaluate(() => JSON.stringify([localStorage, sessionStorage, document.body.textContent]))

async function spendDay(app: App, page: Page) {
  await app.signIn('pages/tabs/mall')
  await app.open('/app/local/area/select-area')
  await button(app, /花坞北里/).tap()
  await app.expectRoute('pages/tabs/mall')
  await expect(button(app, /花坞/)).toBeVisible()

  await app.open('/app/search/index/index')
  await app.top.getByRole('textbox').fill('糯米饭团')
  await app.top.getByRole('textbox').press('Enter')

  await app.open('/app/local/shops/index?finance_code=CW0101')
  await button(app, '加入购物车').first().tap()
  await expect(button(app, '去结算')).toBeEnabled()

  await app.open('/app/center/help-center/feedback')
  await app.top.getByRole('textbox', { name: '意见反馈' }).fill('饼干受潮')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800000001')

  await app.open(`/${ORDER}?order_id=5101`)
  await expect(app.top.getByText(/林小满/).first()).toBeVisible()
  expect(await everything(page)).toMatch(hers)
}

async function signInAs(app: App, mobile: string) {
  await app.expectRoute(LOGIN)
  await app.top.getByRole('textbox', { name: '手机号' }).fill(mobile)
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').tap()
}

/** The pages of that day, the latest first. */
const places = [
  ORDER,
  'app/center/help-center/feedback',
  'app/local/shops/index',
  'app/search/index/index',
  'pages/tabs/mall',
]
/** Goes back through them and looks at each. */
async function visitPlaces(app: App, page: Page, look: () => Promise<void>) {
  for (const route of places) {
    if ((await app.top.getAttribute('data-route')) !== route) {
      await pause(page)
      await page.goBack()
    }
    await app.expectRoute(route)
    await page.waitForLoadState('networkidle')
    await look()
  }
}

const departures: Record<string, (app: App, page: Page) => Promise<void>> = {
  'signed out': async (app, page) => {
    await app.open('/app/center/my-setting')
    await button(app, '退出登录').tap()
    await page.getByRole('button', { name: '确定' }).tap()
    await app.expectRoute(ORDER)
    expect(await everything(page)).not.toMatch(hers)
    await button(app, '去登录').tap()
  },
  'been signed out by the server': async (app, page) => {
    await app.sandbox('end-session')
    await app.open(`/${PROFILE}`)
    await app.expectRoute(LOGIN)
    // she may come back herself
    expect(await everything(page)).toMatch(hers)
  },
}

for (const [how, leave] of Object.entries(departures))
  test(`whoever signs in after a user has ${how} finds nothing of theirs`, async ({ app, page }) => {
    // a day takes longer than other journeys
    test.slow()
    await spendDay(app, page)
    await leave(app, page)
    await signInAs(app, '13800000002')
    await expect(app.top).not.toHaveAttribute('data-route', LOGIN)
    expect(await everything(page)).not.toMatch(hers)

    // the pages below are still in their places
    await visitPlaces(app, page, async () =>
      expect((await everything(page)).replaceAll('CW0101', '')).not.toMatch(hers),
    )
  })

test('whoever does not sign in again after the end of a session sees nothing of the user, who finds it later', async ({
  app,
  page,
}) => {
  test.slow()
  await spendDay(app, page)
  await app.sandbox('end-session')
  await app.open(`/${PROFILE}`)
  await app.expectRoute(LOGIN)
  await page.goBack()
  await app.expectRoute(PROFILE)
  await visitPlaces(app, page, async () => expect(await page.locator('body').textContent()).not.toMatch(hers))

  // what is typed before the sign-in is theirs as well
  await app.open(`/${CODE}`)
  const code = app.top.getByRole('textbox')
  await code.fill('TV2026')
  await app.open(`/${LOGIN}`)
  await signInAs(app, '13800000001')
  await app.expectRoute(CODE)
  await expect(code).toHaveValue('TV2026')
  await page.goBack()
  await app.expectRoute('pages/tabs/mall')
  await expect(button(app, /花坞/)).toBeVisible()
})
