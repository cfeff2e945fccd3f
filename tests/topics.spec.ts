import { expect, test } from './app'

const TOPIC = 'views/topic/index'

test('a topic that cannot be loaded says so and comes with the next try', async ({ app }) => {
  await app.sandbox('fail', { path: 'wepage/getContent', as: 'error', times: 1 })
  await app.open(`/${TOPIC}?id=1201`)
  await expect(app.top.getByText('没有加载出来')).toBeVisible()
  await app.top.getByRole('button', { name: '重新加载' }).tap()
  await expect(app.top.getByRole('heading', { name: '夏季驱虫指南' })).toBeVisible()
  await expect(app.top.getByText('多久驱一次')).toBeVisible()
})

test('every kind of widget stands on its page, links lead on and tabs begin at their top', async ({ app, page }) => {
  await app.open(`/${TOPIC}?id=1002`)
  await app.top.getByText('一段文字，点它打开购物车。').tap()
  await app.expectRoute('app/mall/page/buyCar')
  await page.goBack()

  // the left half of the picture leads elsewhere than the right one
  const halves = app.top.locator('.MpImage .spot')
  await halves.nth(1).tap()
  await expect(app.top.getByRole('heading', { name: '新手养猫第一周' })).toBeVisible()
  await page.goBack()

  await app.top.getByRole('button', { name: '直播', exact: true }).tap()
  await expect(page.getByText('App暂不支持此功能。可前往微信小程序体验')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).tap()

  // widgets are made as the reader comes near them
  const tab = (name: string) => app.top.getByRole('tab', { name, exact: true })
  await expect(async () => {
    await app.top.locator('.page-scroll').evaluate(box => box.scrollBy(0, 900))
    await expect(tab('隐私')).toBeVisible({ timeout: 100 })
  }).toPass()
  await expect(app.top.getByText('近！阜安东大街12号，24小时急诊')).toHaveCount(1)
  // names that the operator has switched off
  await expect(app.top.locator('.MpSpike .name span').first()).toHaveCSS('font-size', '0px')
  await expect(app.top.getByText(/只有新用户看得见|一小时后才出现|一直隐藏|不该出现/)).toHaveCount(0)

  await tab('隐私').tap()
  await expect(app.top.getByText('六、联系我们')).toBeAttached()
  await app.top.locator('.page-scroll').evaluate(box => box.scrollTo(0, box.scrollHeight))
  await tab('养猫').tap()
  await expect(app.top.getByText('到家之前')).toBeInViewport()
  // the search box and the tabs stay under the bar
  const search = app.top.getByPlaceholder('搜索商品')
  await expect(search).toBeInViewport()
  const cancel = app.top.getByRole('button', { name: '取消' })
  await search.tap()
  await expect(cancel).toBeVisible()
  await page.goBack()
  await expect(cancel).toBeHidden()
  // the field has kept the focus
  await search.tap()
  await expect(cancel).toBeVisible()
})
