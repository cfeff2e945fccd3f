import { expect, test } from './app'

test('pages open by address, cover one another and come back as they were', async ({ app, page }) => {
  await app.open('/app/center/help')
  await expect(app.top.getByRole('heading', { name: '帮助与反馈' })).toBeVisible()
  await app.top.getByRole('button', { name: '回到首页' }).click()
  await app.expectRoute('pages/tabs/index')

  await page.getByRole('button', { name: '我的', exact: true }).click()
  await app.expectRoute('pages/tabs/center')
  await page.reload()
  await app.expectRoute('pages/tabs/center')
})
