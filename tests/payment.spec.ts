import type { Page, Request } from '@playwright/test'
import { type App, expect, test } from './app'

const CASHIER = 'app/center/payment/payment-list'
const CHECKSTAND = 'app/goods/checkstand'
const SUCCESS = 'app/goods/pay-success'
const ORDERS = 'app/mall/page/orderList'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()

/** Opens a page as 林小满, whose pay password is 123456. */
async function open(page: Page, origin: string, route: string, query: Record<string, string | number> = {}) {
  const text = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))
  await page.goto(`${origin}/sandbox/sign-in#/${route}?${text}`)
}

const goods = {
  orderType: 'mall',
  pay_sn: '9900001',
  order_sn: '9900001',
  order_amount: '8990',
  recommendPayType: '8',
}

/** Notes what the page asks of a path. */
function listen(page: Page, path: string) {
  const calls: Request[] = []
  page.on('request', request => request.url().endsWith(path) && calls.push(request))
  return calls
}

async function payWith(app: App, password: string) {
  await app.top.getByLabel('支付密码').fill(password)
  await button(app, /^储值卡支付/).dblclick()
}
async function expectBalance(page: Page, origin: string, app: App, balance: string) {
  await open(page, origin, 'app/center/value-card/total-balance')
  await expect(app.top.getByText(balance).first()).toBeVisible()
}

test('value cards pay an order once, after a wrong password', async ({ app, page, origin }) => {
  const payments = listen(page, '/pay/card/pay')
  await open(page, origin, CASHIER, goods)
  await payWith(app, '12345')
  await says(page, '请输入6位数字的密码')
  await page.waitForTimeout(500)
  await payWith(app, '654321')
  await says(page, '支付密码错误')
  await expect(app.top.getByLabel('支付密码')).toHaveValue('')

  await page.waitForTimeout(500)
  await payWith(app, '123456')
  await app.expectRoute(SUCCESS)
  await expect(app.top.getByText('￥89.9', { exact: true })).toBeVisible()
  expect(payments).toHaveLength(2)
  const kept = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage, location.href, history.state]))
  for (const text of [kept, ...payments.map(request => request.postData())]) expect(text).not.toMatch(/654321|123456/)

  await button(app, '查看订单详情').tap()
  await app.expectRoute(ORDERS)
  // whoever goes on from an old page is led to the order
  await open(page, origin, CASHIER, goods)
  await payWith(app, '123456')
  await says(page, '订单已支付')
  await app.expectRoute(ORDERS)
  await expectBalance(page, origin, app, '1190.60')
})

test('who leaves the cashier while it pays goes on in the app, and reads that the order is paid', async ({
  app,
  page,
}) => {
  await app.signIn('pages/tabs/center')
  await app.open(`/${CASHIER}?${new URLSearchParams(goods)}`)
  await app.sandbox('slow', { path: 'pay/card/pay', wait: 1500, times: 1 })
  const isCharged = page.waitForRequest(/pay\/card\/pay$/)
  await payWith(app, '123456')
  await isCharged
  await page.goBack()
  await app.expectRoute('pages/tabs/center')
  await says(page, '订单已支付成功')
  await button(app, '商城').tap()
  await app.expectRoute('pages/tabs/mall')
})

test('who leaves the cashier before it charges the cards pays nothing', async ({ app, page }) => {
  const payments = listen(page, '/pay/card/pay')
  await app.signIn('pages/tabs/center')
  await app.open(`/${CASHIER}?${new URLSearchParams(goods)}`)
  await app.sandbox('slow', { path: 'wx_xcx_pay', wait: 1000, times: 1 })
  const isPreparing = page.waitForRequest(/wx_xcx_pay/)
  const isPrepared = page.waitForResponse(/wx_xcx_pay/)
  await payWith(app, '123456')
  await isPreparing
  await page.goBack()
  await isPrepared
  await button(app, '商城').tap()
  await app.expectRoute('pages/tabs/mall')
  expect(payments).toEqual([])
})

test('cards pay nothing but what the cashier shows', async ({ app, page, origin }) => {
  await open(page, origin, CASHIER, { ...goods, order_amount: 1 })
  await expect(button(app, '储值卡支付 ￥0.01')).toBeVisible()
  await payWith(app, '123456')
  await says(page, '支付金额与订单金额不一致')
  await app.expectRoute(CASHIER)
  await expectBalance(page, origin, app, '1280.50')
})

test('an order is charged once though the answer was lost and the order’s service is down', async ({
  app,
  page,
  origin,
}) => {
  await open(page, origin, CASHIER, {
    orderType: 'shop',
    order_sn: 9900004,
    order_amount: 4650,
    finance_code: 'CW0101',
    recommendPayType: 8,
  })
  await page.route(
    /pay\/card\/pay$/,
    async route => {
      await route.fetch()
      await route.abort()
    },
    { times: 1 },
  )
  await app.sandbox('fail', { path: 'QueryMirtDjOrderDetail' })
  await payWith(app, '123456')
  await says(page, '没有收到支付结果，请重试')
  await page.waitForTimeout(500)
  await button(app, /^储值卡支付/).tap()
  await app.expectRoute(SUCCESS)
  await expectBalance(page, origin, app, '1234.00')
})

test('a forgotten password is set anew on the way to a payment with two cards', async ({ app, page, origin }) => {
  await open(page, origin, CASHIER, { ...goods, isVrProduct: 'true', pay_sn: 9900002, order_amount: 99800 })
  await button(app, '此单使用2张卡组合支付').tap()
  await expect(app.top.getByText('本单使用', { exact: true })).toHaveCount(2)
  await button(app, '返回').tap()

  await button(app, '忘记密码').tap()
  await app.top.getByLabel('手机号').fill('13800000002')
  await button(app, '下一步').tap()
  await says(page, '请输入当前绑定的手机号')
  await app.top.getByLabel('手机号').fill('13800000001')
  await button(app, '下一步').tap()

  await button(app, '获取验证码').tap()
  await says(page, '已发送')
  await expect(button(app, /获取验证码\([56]\d\)/)).toBeDisabled()
  await app.top.getByLabel('验证码').fill('111111')
  await button(app, '提交').tap()
  await says(page, '验证码错误')
  await page.waitForTimeout(500)
  await app.top.getByLabel('验证码').fill('123456')
  await button(app, '提交').tap()

  await app.expectRoute('app/center/pay-password/set-password')
  expect(page.url()).not.toContain('123456')
  await app.top.getByLabel('设置新支付密码').fill('246810')
  await app.top.getByLabel('再次输入密码').fill('246810')
  await button(app, '保存').dblclick()
  await says(page, '修改成功')

  await app.expectRoute(CASHIER)
  await payWith(app, '246810')
  await app.expectRoute(SUCCESS)
  await expectBalance(page, origin, app, '282.50')
})

test('whoever has no pay password yet sets one on the way', async ({ app, page, origin }) => {
  const order = new URLSearchParams({ ...goods, pay_sn: '9900005', order_sn: '9900005', order_amount: '2590' })
  await page.goto(`${origin}/sandbox/sign-in?mobile=13800000002#/${CASHIER}?${order}`)
  await button(app, '未设置支付密码').tap()
  await app.top.getByLabel('设置支付密码').fill('12345')
  await app.top.getByLabel('再次输入密码').fill('123456')
  await button(app, '保存').tap()
  await says(page, '两次输入的密码不一致')
  await app.top.getByLabel('设置支付密码').fill('123456')
  await page.waitForTimeout(500)
  await button(app, '保存').tap()
  await app.expectRoute(CASHIER)
  await payWith(app, '123456')
  await app.expectRoute(SUCCESS)
})

test('an order that was given up in Alipay is paid later with WeChat Pay', async ({ app, page, origin }) => {
  const order = { ...goods, pay_sn: 9900003, order_sn: 9900003, order_amount: 159900, recommendPayType: 1 }
  await open(page, origin, CASHIER, order)
  await expect(app.top.getByLabel('储值卡支付')).toBeDisabled()
  await button(app, '其它支付 ￥1599.00').tap()

  await app.expectRoute(CHECKSTAND)
  const launches = listen(page, '/pay/pay-api/pay')
  await button(app, '立即支付').dblclick()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  // an answer that fails says nothing about the payment: another one would be a second one
  await app.sandbox('fail', { path: 'pay-query', times: 2 })
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await says(page, '正在查询付款状态...')
  await page.waitForResponse(/pay-query/)
  await expect(button(app, '正在查询付款状态')).toBeDisabled()
  await expect(app.top).toHaveAttribute('data-route', ORDERS, { timeout: 15_000 })
  expect(launches).toHaveLength(1)

  const query = { price: 159900, pageType: 'mall', paySn: 9900003, orderSn: 9900003 }
  await open(page, origin, CHECKSTAND, query)
  await app.top.getByText('微信支付').tap()
  const empty = { json: { code: 200, data: null } }
  await page.route(/pay-api\/pay$/, route => route.fulfill(empty), { times: 1 })
  await button(app, '立即支付').tap()
  await says(page, '发送请求失败，请稍后重试')
  await page.waitForTimeout(500)
  await button(app, '立即支付').tap()
  const wechat = page.getByRole('dialog', { name: '微信支付' })
  await wechat.getByRole('button', { name: '确认付款' }).tap()
  await expect(wechat.getByRole('button', { name: '付款成功' })).toBeVisible()
  // the first answer about the payment gets lost
  await app.sandbox('fail', { path: 'pay-query', times: 1 })
  await wechat.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await app.expectRoute(SUCCESS)

  // whoever goes on from an old page cannot pay again
  await open(page, origin, CHECKSTAND, query)
  await button(app, '立即支付').tap()
  await says(page, '订单已支付，请勿重复支付')
  await app.expectRoute(ORDERS)
})

test('a payment whose result cannot be read is asked about before another one', async ({ app, page, origin }) => {
  await open(page, origin, ORDERS, { isvr: 0 })
  await button(app, /^付款$/)
    .first()
    .tap()
  await app.top.getByText('其它支付', { exact: true }).tap()
  await button(app, /^其它支付/).tap()
  await app.expectRoute(CHECKSTAND)
  const checkstand = page.url()
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await expect(alipay.getByRole('button', { name: '付款成功' })).toBeVisible()
  await app.sandbox('fail', { path: 'pay-query', times: 5 })
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await expect(page.getByText('还没有查到付款结果，请勿重复付款')).toBeVisible({ timeout: 15_000 })
  await app.expectRoute(ORDERS)
  await expect(page.locator('.page[data-route]')).toHaveCount(1)

  await page.goto(checkstand)
  await app.expectRoute(SUCCESS)
})

test('a payment counts also when the phone has thrown the app away meanwhile', async ({ app, page, origin }) => {
  await open(page, origin, CHECKSTAND, { price: 8990, pageType: 'mall', paySn: 9900001, orderSn: 9900001 })
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await expect(alipay.getByRole('button', { name: '付款成功' })).toBeVisible()
  await page.reload()
  await app.expectRoute(SUCCESS)
})

test('a payment that the service has never heard of stands in nobody’s way', async ({ app, page, origin }) => {
  const query = { price: 8990, pageType: 'mall', paySn: 9900001, orderSn: 9900001 }
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  for (const message of ['', '系统繁忙', '支付单不存在']) {
    await app.sandbox('fail')
    if (message) await app.sandbox('fail', { path: 'pay-query', as: 'error', status: 400, message })
    await open(page, origin, CHECKSTAND, query)
    if (message === '系统繁忙') {
      // it may have been paid
      await expect(page.getByText('还没有查到付款结果，请勿重复付款')).toBeVisible({ timeout: 15_000 })
      continue
    }
    await button(app, '立即支付').tap()
    await expect(alipay).toBeVisible()
  }
})

test('a balance is paid although nobody has read what became of the deposit', async ({ app, page }) => {
  await app.signIn('app/mall/page/buyStep1?goods_id=244801&buynum=1')
  await app.top.getByRole('checkbox', { name: /预售定金/ }).tap()
  await button(app, '支付定金').tap()
  await app.top.getByText('其它支付', { exact: true }).tap()
  await button(app, /^其它支付/).tap()
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await expect(alipay.getByRole('button', { name: '付款成功' })).toBeVisible()

  // the phone ends the app, and the user comes back when the balance is due
  await app.sandbox('time', { days: 8 })
  await page.clock.setSystemTime(Date.now() + 8 * 24 * 3600_000)
  await app.signIn(`${ORDERS}?isvr=0`)
  const order = app.top.getByRole('article').filter({ hasText: '定金已支付￥50.00' })
  await order.getByRole('button', { name: '付尾款' }).tap()
  await button(app, '支付尾款').tap()
  await app.expectRoute(CASHIER)
  await app.top.getByText('其它支付', { exact: true }).tap()
  await button(app, /^其它支付/).tap()
  await app.expectRoute(CHECKSTAND)
  await button(app, '立即支付').tap()
  await expect(alipay).toContainText('199')
})
