import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const tab = (app: App, name: string) => app.top.locator('.tab-bar').getByRole('button', { name })

test('without its services every tab still stands, and what is missing comes with the next visit', async ({
  app,
  page,
  origin,
}) => {
  await page.goto(`${origin}/sandbox/sign-in#/pages/tabs/center`)
  await expect(app.top.getByRole('button', { name: 'V3会员' })).toBeVisible()
  for (const path of ['-api/', 'mall ', '/mall/']) await app.sandbox('fail', { path, as: 'html' })

  await tab(app, '健康').tap()
  await expect(app.top.getByText('附近的医院没有加载出来')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '专家门诊' })).toBeVisible()
  await tab(app, '会员').tap()
  // the level is known from elsewhere
  await expect(app.top.getByText('我的等级 V3')).toBeVisible()
  await tab(app, '商城').tap()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await tab(app, '首页').tap()

  await app.sandbox('fail')
  await tab(app, '健康').tap()
  await expect(app.top.getByRole('button', { name: /Tavro七里屯分院/ })).toBeVisible()
  await tab(app, '会员').tap()
  await expect(app.top.getByText('TV88003001')).toBeVisible()
  await tab(app, '商城').tap()
  await expect(app.top.locator('.feed .goods').first()).toBeVisible()
})

async function openLocalGoods(app: App, page: Page) {
  const place = { fullname: '望川国际中心', location: { lat: 39.9967, lng: 116.4805 } }
  await page.addInitScript(value => localStorage.setItem('store.cityInfo.positionCity', value), JSON.stringify(place))
  await app.signIn('pages/tabs/mall')
  await app.top.getByRole('tab', { name: /同城商品/ }).tap()
}

test('the chosen shop stays until another tab is opened', async ({ app, page }) => {
  await openLocalGoods(app, page)
  const shop = app.top.getByRole('heading', { level: 2 }).first()
  const nearest = (await shop.textContent())!
  await app.top.getByRole('button', { name: '切换店铺' }).tap()
  await app.top.getByRole('button', { name: '切换', exact: true }).first().tap()
  await expect(shop).not.toHaveText(nearest)

  const searched = () => page.waitForResponse(/shop\/search/)
  await app.top.getByRole('button', { name: /^搜索/ }).tap()
  await app.expectRoute('app/search/index/index')
  let search = searched()
  await page.goBack()
  await search
  await page.waitForTimeout(300)
  await expect(shop).not.toHaveText(nearest)

  await tab(app, '会员').tap()
  search = searched()
  await tab(app, '商城').tap()
  await search
  await expect(shop).toHaveText(nearest)
})

test('goods of a shop are for sale only as long as the shop shows, and delivers to the user', async ({ app, page }) => {
  await openLocalGoods(app, page)
  const goods = app.top.locator('.goods-info')
  await expect(goods.first()).toBeVisible()
  await app.sandbox('slow', { path: 'category', times: 1, wait: 1500 })
  await app.top.getByRole('button', { name: '切换店铺' }).tap()
  await app.top.getByRole('button', { name: '切换', exact: true }).first().tap()
  await expect(goods).toHaveCount(0, { timeout: 1000 })
  await expect(goods.first()).toBeVisible()

  await app.top.getByRole('button', { name: '望川国际中心' }).tap()
  await app.top.getByRole('button', { name: /河湾里/ }).tap()
  await expect(app.top.getByText('附近暂无可配送门店')).toBeVisible()
  await expect(goods).toHaveCount(0)
})

test('a new sorting shows its first goods, also to a user who has scrolled to the end', async ({ app }) => {
  await app.signIn('pages/tabs/mall')
  await app.top.getByRole('button', { name: '健康主粮' }).tap()
  const goods = app.top.locator('.goods-pane article')
  await expect(goods).toHaveCount(10)
  await app.top.locator('.page-scroll').evaluate(box => (box.scrollTop = box.scrollHeight))
  await expect(goods).not.toHaveCount(10)
  await app.top.locator('.page-scroll').evaluate(box => (box.scrollTop = box.scrollHeight))
  await app.top.getByRole('tab', { name: '销量' }).tap()
  await expect(goods).toHaveCount(10)
  await expect(goods.first()).toBeInViewport()
})
