/*
 * Runs the tab at CENTER through sign-in and sign-out, failing services, a scanned link and an
 * iPhone with features switched off. The tests start either through app.open as a visitor or
 * through the sandbox's sign-in address as a known user. Figures are found by counter, which
 * builds on button. Sandbox faults and mocked routes are set before the page loads, so that its
 * first calls already meet them.
 */
import { type App, expect, test } from './app'

const CENTER = 'pages/tabs/center'
const LOGIN = 'app/authorize/miniLogin'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
/**
 * The value is regex source, hence '1280\\.5' and '1w\\+' with escapes. The anchors keep '0' from
 * matching a button named '10积分'.
 */
const counter = (app: App, label: string, value: string) => button(app, new RegExp(`^${value} ?${label}$`))

test('the tab follows its user from the sign-in to the sign-out', async ({ app, page }) => {
  await app.open(`/${CENTER}`)
  await expect(counter(app, '积分', '0')).toBeVisible()
  await expect(app.top.getByText('最新消息')).toHaveCount(0)

  await counter(app, '积分', '0').tap()
  await app.expectRoute(LOGIN)
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800000001')
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').last().tap()
  // what was tapped goes on
  await app.expectRoute('app/points/mall/index')
  await page.goBack()
  await app.expectRoute(CENTER)

  await expect(button(app, '林小满')).toBeVisible()
  await expect(button(app, 'V3会员')).toBeVisible()
  await expect(counter(app, '积分', '1w\\+')).toBeVisible()
  await expect(counter(app, '储值', '1280\\.5')).toBeVisible()
  await expect(app.top.getByRole('img', { name: '有待使用的服务' })).toBeVisible()
  await button(app, '查看门店账单').tap()
  await expect(page).toHaveURL(/shop-consume-detail\/index\?orderNumber=XF2026001&rmaNumber=XF2026001&status=payed$/)
  await page.goBack()

  await button(app, '设置').tap()
  await button(app, '退出登录').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await app.expectRoute(CENTER)
  await expect(button(app, '登录查看会员特权')).toBeVisible()
  await expect(counter(app, '储值', '0')).toBeVisible()
  await expect(app.top.getByText('最新消息')).toHaveCount(0)
  await expect(app.top.getByRole('img', { name: '有待使用的服务' })).toHaveCount(0)
})

test('services that fail cost their own figures only, and can be tried again', async ({ app, page, origin }) => {
  for (const path of ['is-group', 'equity/index', 'get-member-integral', 'insure/list'])
    await app.sandbox('fail', { path, as: 'error', message: '服务开小差了', times: 1 })
  await page.goto(`${origin}/sandbox/sign-in#/${CENTER}`)
  await expect(counter(app, '储值', '1280\\.5')).toBeVisible()
  // A figure that could not be loaded shows a dash, not 0, which would read as a real balance.
  await expect(counter(app, '积分', '–')).toBeVisible()

  const insurance = button(app, '我的医保')
  await insurance.tap()
  await expect(page.getByRole('status').filter({ hasText: '服务开小差了' })).toBeVisible()
  await app.expectRoute(CENTER)
  await page.waitForTimeout(500)
  // The failure was set for one call and the first tap used it up, so this tap gets through.
  await insurance.tap()
  await expect(page).toHaveURL(/insurance-detail\/index\?id=PI202600018$/)

  await page.goBack()
  // Coming back has to ask for the points again, as their first call failed.
  await expect(counter(app, '积分', '1w\\+')).toBeVisible()
  await expect(button(app, '团长的团')).toBeAttached()
})

test('a scanned store coupon opens its page once', async ({ app, page }) => {
  // %26 is an encoded &, so scene arrives whole as 'D&1' instead of being cut off after 'D'.
  await app.open(`/${CENTER}?scene=D%261`)
  await app.expectRoute('app/coupon/getCoupon')
  await page.goBack()
  await app.expectRoute(CENTER)
  await button(app, '首页').tap()
  // a visitor is greeted as a new user
  await button(app, '关闭').tap()
  await button(app, '我的').last().tap()
  await app.expectRoute(CENTER)
})

test.describe('on an iPhone whose paid features are switched off', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148' })

  test('nothing speaks of them', async ({ app, page, origin }) => {
    await page.route('**/global-switch/get', route => route.fulfill({ json: { code: 200, message: '0' } }))
    await page.goto(`${origin}/sandbox/sign-in#/${CENTER}`)
    // Wait for a loaded figure first: the absence checks below would pass at once on a page that
    // is still empty.
    await expect(counter(app, '储值', '1280\\.5')).toBeVisible()
    for (const name of ['同城订单', '套餐/卡', 'Tavro福利官', '开通健康卡'])
      await expect(app.top.getByText(name), name).toHaveCount(0)
  })
})
