import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const HOME = 'pages/tabs/index'
const NEWCOMER = '13800000002'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
const dialog = (app: App) => app.top.getByRole('dialog').filter({ visible: true })
const toEnd = (app: App) => app.top.locator('.page-scroll').evaluate(box => box.scrollTo(0, box.scrollHeight))

async function signIn(page: Page, origin: string, mobile = '13800000001') {
  await page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${HOME}`)
}

test('an owner looks after one pet and then the other', async ({ app, page, origin }) => {
  await app.sandbox('change-agreement')
  await signIn(page, origin)

  // what has to be settled comes first, and never two at once
  await expect(dialog(app)).toHaveCount(1)
  await app.sandbox('fail', { path: 'protocol/signed', as: 'refusal', message: '协议正在更新', times: 1 })
  await button(app, '我同意').tap()
  await expect(page.getByText('协议正在更新')).toBeVisible()
  await page.waitForTimeout(600)
  await expect(dialog(app)).toContainText('协议变更通知')
  await button(app, '我同意').tap()
  await button(app, '立即打开').tap()
  await expect(dialog(app)).toContainText('3 张优惠券')
  await button(app, '关闭').tap()
  await expect(dialog(app)).toHaveCount(0)

  const card = app.top.getByRole('region', { name: '我的宠物' })
  await expect(card).toContainText('糯米')
  await expect(card).toContainText('青年期')
  await button(app, '可乐').tap()
  await expect(card).toContainText('威尔士柯基犬')
  await expect(card).toContainText('完善绝育信息')
  // what is due is told from its beginning for each pet
  await button(app, '糯米').tap()
  await card.getByRole('button', { name: '需要打疫苗了' }).tap()
  await app.expectRoute('app/mall/category/index')
  await button(app, '返回').tap()
  await button(app, '可乐').tap()
  await card.getByRole('button', { name: /^青年期|^可乐.*犬/ }).tap()
  await app.expectRoute('app/pet/preventive/health-manage')
  await page.goBack()
  await expect(card).toContainText('威尔士柯基犬')

  await page.reload()
  await expect(card).toContainText('糯米')
  await page.waitForTimeout(1500)
  await expect(dialog(app)).toHaveCount(0)
})

test('a new user is greeted, one offer after another', async ({ app, page, origin }) => {
  // offers show in the order in which they come
  await app.sandbox('slow', { path: 'newpeople/goodslist', times: 1, wait: 1000 })
  await signIn(page, origin, NEWCOMER)
  await expect(dialog(app)).toContainText('全场满99减10')
  await button(app, '关闭').tap()
  await expect(dialog(app)).toContainText('日常价')
  await button(app, '购买').first().tap()
  await app.expectRoute('app/mall/page/buyStep1')
  // the price that was offered is the one that holds
  await expect(app.top.getByText('49.90').first()).toBeVisible()
  await page.goBack()
  await button(app, '关闭').tap()
  await expect(dialog(app)).toHaveCount(0)
  await expect(app.top.locator('.newborn-zone')).toBeVisible()
})

/** Pulls the page down as on an iPhone, which draws it along beyond its top. */
async function pull(app: App) {
  const box = app.top.locator('.page-scroll')
  const touch = (type: string, ...heights: number[]) =>
    box.dispatchEvent(type, { touches: heights.map(clientY => ({ identifier: 1, clientX: 100, clientY })) })
  await box.evaluate(element => Object.defineProperty(element, 'scrollTop', { value: -9, configurable: true }))
  await touch('touchstart', 100)
  await touch('touchmove', 300)
  await touch('touchend')
  await box.evaluate(element => Reflect.deleteProperty(element, 'scrollTop'))
}

test('a stranger looks around, is located and finds no end of goods', async ({ app, page }) => {
  await app.sandbox('fail', { path: 'wepage/getContent', as: 'error', times: 1 })
  await app.sandbox('fail', { path: 'navigation-bar', as: 'error', times: 1 })
  await app.open()
  await expect(dialog(app)).toContainText('日常价')
  // a finger on the dialog does not pull the page under it
  await pull(app)
  await button(app, '关闭').tap()
  await expect(app.top.locator('.newborn-zone')).toBeVisible()
  const shortcut = button(app, '附近医院')
  const goods = app.top.locator('.feed .goods')
  await expect(goods).toHaveCount(7)
  await expect(shortcut).toHaveCount(0)

  await pull(app)
  await expect(shortcut).toBeVisible()
  await expect(app.top.getByText('限时秒杀').first()).toBeVisible()

  await button(app, '去开启').tap()
  await expect(button(app, /望川/)).toBeVisible()
  await expect(button(app, '去开启')).toHaveCount(0)
  await expect(page.getByRole('note')).toHaveCount(0)
  // the page moves up when its refresh ends, which must not happen under the finger
  await expect(app.top.locator('.page-refresh')).toHaveCSS('height', '0px')

  await button(app, '积分商城').tap()
  await app.expectRoute('app/authorize/miniLogin')
  await button(app, '返回').tap()
  await button(app, '搜索').tap()
  await app.expectRoute('app/search/index/index')
  await button(app, '返回').tap()

  await expect(async () => {
    await toEnd(app)
    await expect(goods.nth(21)).toBeAttached({ timeout: 300 })
  }).toPass()
  await button(app, '回到顶部').tap()
  await expect(app.top.getByText('欢迎进入宠物家园！')).toBeInViewport()
})
