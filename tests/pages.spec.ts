import { expect, test } from './app'

const SETTINGS = 'app/center/my-setting'

test('pages open by address, cover one another and come back as they were', async ({ app, page }) => {
  await app.signIn('app/center/help')
  await expect(app.top.getByRole('heading', { name: '帮助与反馈' })).toBeVisible()
  await app.top.getByRole('button', { name: '回到首页' }).click()
  await app.expectRoute('pages/tabs/index')

  await page.getByRole('button', { name: '我的', exact: true }).click()
  await app.expectRoute('pages/tabs/center')
  await page.reload()
  await app.expectRoute('pages/tabs/center')
})

test('the browser’s keys follow the pages, also over a reload', async ({ app, page, origin }) => {
  const write = (address: string) => page.evaluate(hash => void (location.hash = hash), address)
  const go = (steps: number) => page.evaluate(count => history.go(count), steps)

  await page.goto(`${origin}/sandbox/sign-in#/pages/tabs/center`)
  await app.expectRoute('pages/tabs/center')
  await write(`/${SETTINGS}`)
  await write('/app/center/help?from=100%25')
  await app.expectRoute('app/center/help')
  await page.reload()
  await app.expectRoute('app/center/help')
  await page.goBack()
  await app.expectRoute(SETTINGS)

  await go(-1)
  await app.expectRoute('pages/tabs/center')
  await go(2)
  await app.expectRoute('app/center/help')
  await expect(page).toHaveURL(/help\?from=100%25$/)
  // the step forward has left this page out
  await go(-1)
  await app.expectRoute(SETTINGS)

  // the key closes what is open before it leaves the page
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await app.expectRoute(SETTINGS)
})

test('the way back in a sheet leaves a page that was opened by a link or reloaded', async ({ app, page }) => {
  const refusal = { error: '尾款支付时间已过', action: 1, action_text: '返回' }
  await page.route(/op=wx_xcx_pay/, route => route.fulfill({ json: { code: 400, datas: refusal } }))
  const leave = async () => {
    await app.top.getByRole('button', { name: '支付尾款' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '返回', exact: true }).tap()
  }
  const balance = 'app/mall/page/depositRestPay?order_id=5106&pay_sn=6100000000005106'
  await app.signIn(balance)
  await leave()
  await app.expectRoute('pages/tabs/index')

  await app.open(`/${SETTINGS}`)
  await app.expectRoute(SETTINGS)
  await app.open(`/${balance}`)
  await expect(app.top.getByRole('button', { name: '支付尾款' })).toBeVisible()
  await page.reload()
  await leave()
  await app.expectRoute(SETTINGS)
})

test('after a reload one tap leads back to the page below, also where a dialog was open', async ({ app, page }) => {
  await app.signIn('pages/tabs/center')
  await app.open(`/${SETTINGS}`)
  await app.expectRoute(SETTINGS)
  await page.reload()
  await app.top.getByRole('button', { name: '退出登录' }).tap()
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await page.reload()
  await app.top.getByRole('button', { name: '返回' }).tap()
  await app.expectRoute('pages/tabs/center')
})

test('who reloads the sign-in page still comes back to where they wanted to sign in', async ({ app, page }) => {
  await app.open(`/${SETTINGS}`)
  await app.top.getByRole('button', { name: '储值卡支付密码' }).click()
  await app.expectRoute('app/authorize/miniLogin')
  await page.reload()
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800000001')
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').click()
  await app.top.getByRole('button', { name: '登录', exact: true }).click()
  await app.expectRoute(SETTINGS)
})

test('broken addresses and a browser that stores nothing end in a page', async ({ app, page }) => {
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('denied', 'SecurityError')
      },
    }),
  )
  for (const [address, route] of [
    ['/views/topic/index?id=%E0%A4%A', 'views/topic/index'],
    ['/app/nowhere', 'pages/tabs/index'],
    ['/constructor?__proto__=1', 'pages/tabs/index'],
    ['/pages/tabs/mall?scene=%E0%A4%A', 'pages/tabs/mall'],
  ] as const) {
    await page.goto('about:blank')
    await app.open(address)
    await app.expectRoute(route)
  }
})

test('without the list of pages an address and a link keep their aim until it is there', async ({ app, page }) => {
  const table = /assets\/pageTable.*js/
  const failure = app.top.getByText('页面没有加载出来')
  const retry = app.top.getByRole('button', { name: '重新加载' })
  await page.route(table, route => route.abort())
  await app.open(`/${SETTINGS}`)
  await expect(failure).toBeVisible()
  await page.evaluate(() => void (location.hash = '/app/center/help'))
  await app.expectRoute('app/center/help')
  await expect(failure).toBeVisible()
  await page.unroute(table)
  await retry.click()
  await expect(app.top.getByRole('heading', { name: '帮助与反馈' })).toBeVisible()
  await page.goBack()
  await app.expectRoute(SETTINGS)
  // a second tap on the same spot would count as the other half of a double tap
  await retry.press('Enter')
  await expect(app.top.getByRole('button', { name: '储值卡支付密码' })).toBeVisible()
})

test('a page whose code is gone from the server opens with the newer app', async ({ app, page }) => {
  let deployed = false
  await page.route(/assets\/addressList.*js/, route => (deployed ? route.continue() : route.fulfill({ status: 404 })))
  await app.open('/app/mall/page/addressList')
  await expect(app.top.getByText('页面没有加载出来')).toBeVisible()
  page.once('framenavigated', () => (deployed = true))
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByText('登录后查看收货地址')).toBeVisible()
})

test('a sheet that could not be loaded says so and opens at the next tap', async ({ app, page }) => {
  const code = /assets\/GoodsTips/
  await page.route(code, route => route.abort())
  await app.open('/app/mall/page/goodsDetail?goods_id=200201')
  const promises = app.top.getByRole('button', { name: '放心购商城' })
  await promises.click()
  await expect(page.getByText('没有加载出来，请检查网络后再试')).toBeVisible()
  await page.unroute(code)
  // a second tap on the same spot would count as the other half of a double tap
  await promises.press('Enter')
  await expect(app.top.getByRole('dialog', { name: '放心购商城' })).toBeVisible()
})

test('an answer opens nothing for a user who has gone back', async ({ app, page }) => {
  const lookups: [route: string, tapped: RegExp, path: string][] = [
    ['app/center/my-setting', /支付密码/, 'pwd/query'],
    ['app/mall/page/orderDetail?order_id=5105', /^付款|支付$/, 'member_order/order_list'],
  ]
  for (const [route, tapped, path] of lookups) {
    await app.signIn('pages/tabs/center')
    await app.open(`/${route}`)
    await app.sandbox('slow', { path, wait: 700, times: 1 })
    const answered = page.waitForResponse(response => response.url().includes(path.split('/').at(-1)!))
    await app.top.getByRole('button', { name: tapped }).last().tap()
    await page.goBack()
    await answered
    await page.waitForTimeout(300)
    await app.expectRoute('pages/tabs/center')
  }
})

test.describe('with moving pages', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('a tab is there with the next frame, and only the one in sight can be reached', async ({ app, page }) => {
    const tabPage = (name: string) => page.locator(`[data-route="pages/tabs/${name}"]`)
    const change = (name: string) =>
      app.top.getByRole('button', { name, exact: true }).evaluate(async (tab: HTMLElement) => {
        tab.click()
        await new Promise(requestAnimationFrame)
        return document.elementFromPoint(180, 400)?.closest<HTMLElement>('.page')?.dataset.route
      })

    await app.open('/pages/tabs/center')
    await app.expectRoute('pages/tabs/center')
    expect(await change('首页')).toBe('pages/tabs/index')
    await expect(tabPage('center')).toHaveAttribute('inert')
    await change('我的')
    await expect(tabPage('center')).not.toHaveAttribute('inert')
    await expect(tabPage('index')).toHaveAttribute('inert')
  })
})
