import { type App, expect, test } from './app'

const MEMBER = 'pages/tabs/member'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const offer = (app: App) => button(app, /开通立享/)

test('a visitor gets to know the health card and comes through the sign-in to its checkout', async ({ app, page }) => {
  await app.open(`/${MEMBER}`)
  await expect(app.top.getByText('登录查看会员特权')).toBeVisible()
  await expect(button(app, '会员码')).toHaveCount(0)
  await expect(button(app, '猫咪主食礼包')).toBeVisible()
  await button(app, '体检检查').first().tap()
  await expect(button(app, '基础体检').last()).toBeVisible()

  await offer(app).tap()
  await app.expectRoute('app/authorize/miniLogin')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800000002')
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').last().tap()
  await app.expectRoute('app/vip/checkstand')
  await page.goBack()
  await expect(button(app, '健康值：0')).toBeVisible()
  await expect(offer(app)).toBeVisible()
})

test('what a card gives follows the card in view, until it runs out', async ({ app, page, origin }) => {
  await page.goto(`${origin}/sandbox/sign-in#/${MEMBER}`)
  await expect(app.top.getByText('还需820健康值可升级到V4')).toBeVisible()
  await expect(button(app, /宠物医保.*去看看/)).toBeAttached()
  await app.top.getByText('TV88003002').scrollIntoViewIfNeeded()
  await expect(button(app, /宠物医保.*去领取/)).toBeAttached()

  const sheet = page.getByRole('dialog', { name: '领券' })
  await button(app, /月月返券/).tap()
  await sheet.getByRole('button', { name: '领取' }).first().tap()
  await expect(sheet.getByRole('button', { name: '查看' })).toBeVisible()
  await sheet.getByRole('button', { name: '领取' }).tap()
  await expect(sheet.getByRole('button', { name: '查看' })).toHaveCount(2)
  await page.goBack()
  await expect(button(app, /月月返券.*查看/)).toBeVisible()

  await app.sandbox('time', { days: 400 })
  await button(app, '首页').tap()
  await button(app, '会员').last().tap()
  await expect(offer(app)).toBeVisible()
  await expect(app.top.getByText('我的福利')).toHaveCount(0)
})

test('without the card service the rest of the page works, and the card can be asked for again', async ({ app }) => {
  await app.sandbox('fail', { path: 'vip/card/info' })
  await app.open(`/${MEMBER}`)
  await expect(button(app, '健康主粮')).toBeVisible()
  await app.sandbox('fail')
  await button(app, '重试').tap()
  await expect(offer(app)).toBeVisible()
})
