import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const LOGIN = 'app/authorize/miniLogin'
const SETTINGS = 'app/center/my-setting'
const PASSWORD = 'app/center/pay-password/set-password'

const field = (app: App, name: '手机号' | '验证码') => app.top.getByRole('textbox', { name })
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
const row = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
/** A message shows; the next tap then is no double tap. */
async function says(page: Page, text: string) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.waitForTimeout(500)
}

/** The settings ask for a sign-in when a signed-out user opens what is theirs. */
async function openLogin(app: App) {
  await app.open(`/${SETTINGS}`)
  await row(app, '储值卡支付密码').tap()
  await app.expectRoute(LOGIN)
}

async function fill(app: App, phone: string, code = '123456') {
  await field(app, '手机号').fill(phone)
  await field(app, '验证码').fill(code)
  await app.top.getByText('我已阅读并同意').tap()
}

test('a new phone signs in, finds its user again after a restart, and signs out', async ({ app, page }) => {
  await openLogin(app)
  await button(app, '登录').tap()
  await says(page, '请勾选同意用户协议与隐私协议')

  await field(app, '手机号').fill('1380000000')
  await button(app, '获取验证码').tap()
  await says(page, '请填写正确的手机号码')
  await field(app, '手机号').fill('+86 138 0000 0001')
  await button(app, '获取验证码').tap()
  await says(page, '验证码发送成功')
  await expect(row(app, /重新获取5\ds/)).toBeDisabled()

  await fill(app, '13800000001')
  await button(app, '登录').tap()
  // what the user tapped before the sign-in goes on
  await app.expectRoute(PASSWORD)
  await page.goBack()
  await app.expectRoute(SETTINGS)

  // the browser's address follows a moment later
  await expect(page).toHaveURL(/my-setting$/)
  await page.reload()
  await row(app, '储值卡支付密码').tap()
  await app.expectRoute(PASSWORD)
  await page.goBack()

  await button(app, '退出登录').tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await button(app, '退出登录').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await says(page, '退出成功')
  await app.expectRoute('pages/tabs/index')
  await page.reload()
  await openLogin(app)
})

test('an unknown number gets an account, at the second attempt if need be', async ({ app, page }) => {
  await openLogin(app)
  await fill(app, '13912345678')
  await app.sandbox('fail', { path: '/customer-api/user/create', as: 'refusal', message: '账号创建失败', times: 1 })
  await button(app, '登录').tap()
  await says(page, '账号创建失败')
  await app.expectRoute(LOGIN)
  await button(app, '登录').tap()
  await expect(page).toHaveURL(/setType=setPwd/)
})

test('what goes wrong is said, and the form stays as it is', async ({ app, page }) => {
  const path = '/customer-api/user/login'
  let attempts = 0
  page.on('request', request => (attempts += Number(request.url().endsWith(path))))
  await openLogin(app)
  await fill(app, '13800000001', '654321')
  await button(app, '登录').tap()
  await says(page, '验证码错误或已过期')
  const kept = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage, location.href, history.state]))
  expect(kept).not.toContain('654321')

  await field(app, '验证码').fill('123456')
  for (const [as, text] of [
    ['error', '服务开小差了'],
    ['html', '发送请求失败，请稍后重试'],
  ] as const) {
    await app.sandbox('fail', { path, as, message: '服务开小差了', times: 1 })
    await button(app, '登录').tap()
    await says(page, text)
    await expect(field(app, '手机号')).toHaveValue('13800000001')
  }

  attempts = 0
  await app.sandbox('slow', { path, times: 1, wait: 1500 })
  await button(app, '登录').dblclick()
  // whoever reads the terms meanwhile goes on when they come back
  await app.top.getByRole('link', { name: '隐私政策' }).tap()
  await page.waitForTimeout(1600)
  await app.expectRoute('views/topic/index')
  await page.goBack()
  await app.expectRoute(PASSWORD)
  expect(attempts).toBe(1)
})

test('a session that the server has ended opens the login page once', async ({ app, page }) => {
  const ended = { success: false, code: 1, statusCode: 4003, message: '登录已过期，请重新登录' }
  await page.route(/findCityList/, route =>
    route.request().headers().token ? route.fulfill({ json: ended }) : route.continue(),
  )
  await app.signIn(SETTINGS)
  await expect(button(app, '退出登录')).toBeVisible()
  await app.open('/app/location/area-list')
  await app.expectRoute(LOGIN)
  await button(app, '返回').tap()
  await app.expectRoute('app/location/area-list')
  await page.goBack()
  await app.expectRoute(SETTINGS)
  await button(app, '退出登录').tap()
  await says(page, '请登录后继续操作！')
})

/** The offers that greet newcomers on the home tab cover what they want to tap. */
const hideOffers = (page: Page) =>
  page.route(/newpeople\/goodslist\?from=index&page=1&page_size=4$/, route =>
    route.fulfill({ json: { code: 200, data: [] } }),
  )

for (const [who, mobile, address, tap, landsOn] of [
  [
    'a new user who wants to book',
    '13912340001',
    'app/hospital/hospital-info?hoscode=SH002',
    '挂号(可约)',
    'app/appointment/appointment',
  ],
  ['a new user who wants to buy', '13912340002', 'app/mall/page/newUserZone', '购买', 'app/mall/page/buyStep1'],
  ['a new user who adds a pet', '13912340003', 'pages/tabs/index', '添加宠物', 'app/pet/petInfo/edit'],
  ['an owner whose pets are known already', '13800000001', 'pages/tabs/index', '添加宠物', 'pages/tabs/index'],
] as const)
  test(`${who} signs in on the way and lands where they wanted to go`, async ({ app, page }) => {
    await hideOffers(page)
    await app.open(`/${address}`)
    await button(app, tap).first().tap()
    const offer = page.getByRole('alertdialog').getByRole('button', { name: '确定' })
    await expect(offer.or(field(app, '手机号'))).toBeVisible()
    if (await offer.isVisible()) await offer.tap()
    await fill(app, mobile)
    await button(app, '登录').tap()
    if (landsOn === 'pages/tabs/index') await expect(app.top.getByText('糯米').first()).toBeVisible()
    await app.expectRoute(landsOn)
  })

test('the vouchers that a visitor claims are theirs after the sign-in', async ({ app, page }) => {
  await hideOffers(page)
  await app.open('/pages/tabs/index')
  await button(app, '立即领取').first().tap()
  await fill(app, '13912340004')
  await button(app, '登录').tap()
  await expect(button(app, '立即使用')).toBeVisible()
})

test('after a sign-in from a list its goods have the prices of the user who has come', async ({ app }) => {
  await app.open(`/app/mall/page/searchReasult?keyword=${encodeURIComponent('磨甲器')}`)
  const goods = app.top.locator('.goods')
  await expect(goods).toContainText('￥79.00')
  await row(app, /加入购物车/).tap()
  await app.expectRoute(LOGIN)
  await fill(app, '13800000001')
  await button(app, '登录').tap()
  // a member reads her own price first
  await expect(goods).toContainText(/￥75.*￥79/s)
  await app.open(`/app/mall/page/searchReasult?keyword=${encodeURIComponent('鲜肉猫条')}`)
  await expect(goods).toContainText('￥29.90')
})
