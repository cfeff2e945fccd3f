import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const MALL = 'pages/tabs/mall'
const NEWCOMER = '13800000002'

const place = {
  fullname: '望川国际中心',
  location: { lat: 39.9967, lng: 116.4805 },
  ad_info: { adcode: '110105' },
}

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const tab = (app: App, name: string | RegExp) => app.top.getByRole('tab', { name })
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()

async function open(app: App, page: Page, origin: string) {
  await page.addInitScript(value => localStorage.setItem('store.cityInfo.positionCity', value), JSON.stringify(place))
  await page.goto(`${origin}/sandbox/sign-in?mobile=${NEWCOMER}#/${MALL}`)
  await app.expectRoute(MALL)
}

test('a new user takes the vouchers and looks around the mall', async ({ app, page, origin }) => {
  await open(app, page, origin)
  const zone = app.top.locator('.newborn-zone')
  await button(app, '立即领取').tap()
  await says(page, '已成功领取新人礼包!')
  await expect(zone.getByText('已领取').first()).toBeVisible()
  await expect(button(app, '立即使用')).toBeVisible()

  const goods = app.top.locator('.feed .goods')
  await expect(goods).toHaveCount(7)
  await goods.last().scrollIntoViewIfNeeded()
  await expect(goods).toHaveCount(14)
  const seen = goods.nth(9)
  const name = (await seen.getByRole('button').first().textContent())!
  await seen.tap()
  await app.expectRoute(/^app\//)
  await page.goBack()
  await expect(goods.nth(9)).toContainText(name)
  await expect(goods.nth(9)).toBeInViewport()

  await tab(app, '科学养宠').tap()
  await tab(app, /狗狗健康/).tap()
  await expect(app.top.getByRole('button', { name: '狗狗健康' }).first()).toBeVisible()

  await tab(app, /门店服务/).tap()
  await expect(button(app, '搜索门店优惠套餐')).toBeVisible()
  await tab(app, '身体部位').tap()
  await button(app, '耳朵').tap()
  await app.expectRoute('app/mall/category/index')
  await expect(page).toHaveURL(/\?id=1&tagId=838$/)
})

test('goods from a shop nearby go into its cart and on to the checkout', async ({ app, page, origin }) => {
  await open(app, page, origin)
  await tab(app, /同城商品/).tap()
  const shop = app.top.getByRole('heading', { level: 2 }).first()
  const nearest = (await shop.textContent())!
  const shelf = app.top.locator('.column .goods-info')
  const cart = button(app, '购物车')
  const add = (index: number) => shelf.nth(index).getByRole('button', { name: '加入购物车' }).tap()

  await expect(cart).toBeDisabled()
  await button(app, '驱虫药品').tap()
  await button(app, '常备药品').tap()
  await shelf.filter({ hasText: '处方药' }).first().getByRole('button', { name: '加入购物车' }).tap()
  await button(app, /^限时折扣/).tap()
  await expect(app.top.getByRole('heading', { name: '限时折扣' })).toBeVisible()
  await add(0)
  await add(0)
  await expect(cart).toHaveText('3')

  // a service that cannot say which goods need a prescription lets nothing pass
  const check = 'prescribe-check'
  await app.sandbox('fail', { path: check, as: 'refusal', status: 4001, message: '处方服务繁忙', times: 1 })
  await button(app, '去结算').tap()
  await says(page, '处方服务繁忙')
  await page.waitForTimeout(600)
  await button(app, '去结算').tap()
  await app.expectRoute('app/goods/prescription/index')
  await page.goBack()
  // no finger is back at the same button within half a second, which is what a double tap is told by
  await page.waitForTimeout(600)

  await cart.tap()
  const sheet = app.top.getByRole('dialog')
  await sheet.locator('.goods-info').filter({ hasText: '处方药' }).getByRole('button', { name: '减少' }).tap()
  await expect(sheet.locator('.goods-info')).toHaveCount(1)
  await sheet.getByRole('button', { name: '去结算' }).tap()
  await app.expectRoute('app/local/shops/submit')
  await page.goBack()

  await button(app, '切换店铺').tap()
  await button(app, '切换').first().tap()
  await expect(shop).not.toHaveText(nearest)
  await expect(cart).toBeDisabled()
  await button(app, '切换店铺').tap()
  await app.top.getByRole('listitem').filter({ hasText: nearest }).getByRole('button').tap()
  await expect(cart).toHaveText('2')
})

test('without a place and a user the mall offers both', async ({ app, page }) => {
  await app.open(`/${MALL}`)
  await tab(app, /同城商品/).tap()
  await button(app, '打开定位').tap()
  await app.expectRoute('app/local/area/select-area')
  await page.goBack()
  await tab(app, /精选商品/).tap()
  await button(app, '购物车').tap()
  await app.expectRoute('app/authorize/miniLogin')
})

test('the request for a prescription outlives a reload, and is made once when its answer is lost', async ({
  app,
  page,
}) => {
  let requests = 0
  page.on('request', request => (requests += Number(request.url().endsWith('/order-api/order/prescribe'))))
  const ask = async () => {
    // a second tap within half a second counts as the end of a double tap
    await page.waitForTimeout(500)
    await button(app, '开处方').tap()
  }
  await page.addInitScript(value => localStorage.setItem('store.cityInfo.positionCity', value), JSON.stringify(place))
  await app.signIn(MALL)
  await tab(app, /同城商品/).tap()
  await button(app, '驱虫药品').tap()
  await button(app, '常备药品').tap()
  const drug = app.top.locator('.column .goods-info').filter({ hasText: '处方药' }).first()
  await drug.getByRole('button', { name: '加入购物车' }).tap()
  await button(app, '去结算').tap()
  await app.top.getByRole('textbox', { name: '当前体重' }).fill('4.2')
  await button(app, '+其他').first().tap()
  await app.top.getByPlaceholder('请输入线下已确诊的疾病名称').fill('中耳')
  // the word is marked once its list has come, in place of the one that shows first
  await expect(button(app, '中耳炎').locator('mark')).toHaveText('中耳')
  await button(app, '中耳炎').tap()

  await page.reload()
  await expect(app.top.getByRole('textbox', { name: '当前体重' })).toHaveValue('4.2')
  await expect(app.top.getByRole('button', { name: '中耳炎', pressed: true })).toBeVisible()
  await app.top.getByRole('checkbox').tap()
  await app.sandbox('fail', { path: 'POST /order-api/order/prescribe', as: 'lost', times: 1 })
  await ask()
  await page.getByRole('button', { name: '去开处方' }).tap()
  await page.getByRole('button', { name: '留在此页' }).tap()
  // the doctor needs 20 seconds, which must not have passed on a busy machine either
  await app.sandbox('time', { minutes: -5 })
  await ask()
  await page.getByRole('button', { name: '留在此页' }).tap()
  await app.sandbox('time', { minutes: 6 })
  await ask()
  await app.expectRoute('app/goods/prescription/prescribe')
  await expect(app.top.getByText('电子处方')).toBeVisible()
  expect(requests).toBe(1)
})
