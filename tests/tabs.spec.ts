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
  await expect(app.top.getByRole('button', { name: /^离我最近/ })).toBeVisible()
  await tab(app, '会员').tap()
  await expect(app.top.getByText('TV88003001')).toBeVisible()
  await tab(app, '商城').tap()
  await expect(app.top.locator('.feed .goods').first()).toBeVisible()
})
