import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const BOOK = 'app/mall/page/addressList'
const EDITOR = 'app/local/area/operating-area'
const PICKER = 'app/local/area/select-position-city'
const CITIES = 'app/local/area/select-city'

const field = (app: App, name: string) => app.top.getByRole('textbox', { name })
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })
/** The places that the picker lists, by name. */
const places = (app: App) => app.top.locator('.place-row b')

/** A message shows; the next tap then is no double tap. */
async function says(page: Page, text: string) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.waitForTimeout(500)
}

async function signIn(app: App, page: Page, origin: string, address: string, mobile = '13800000001') {
  await page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${address}`)
  await app.expectRoute(address.split('?')[0]!)
}

/** Searches a place on the map and takes it. */
async function pick(app: App, word: string, place: string) {
  await button(app, /^收货地址/).tap()
  await app.expectRoute(PICKER)
  await field(app, '请输入您的收货地址').fill(word)
  await button(app, new RegExp(place)).tap()
  await app.expectRoute(EDITOR)
}

test('a new user adds an address on the way and finds it where they came from', async ({ app, page, origin }) => {
  await signIn(app, page, origin, `${BOOK}?type=true`, '13800000002')
  await expect(app.top.getByText('暂无地址')).toBeVisible()
  await button(app, '新增地址').tap()
  await app.expectRoute(EDITOR)
  // both buttons stand at the same place: any sooner this would be a double tap
  await page.waitForTimeout(300)
  await button(app, '保存').tap()
  await says(page, '请选择地址')
  await pick(app, '方禾', '方禾广场')
  await expect(app.top.getByText('北京市朝阳区阜安东大街6号')).toBeVisible()
  // nobody who looks over a shoulder or into the history reads where the user lives
  expect(page.url()).toMatch(/operating-area$/)

  await field(app, '门牌号').fill('2座1204')
  await field(app, '姓名').fill('王新')
  await field(app, '手机号').fill('+86 138 0000 0002')
  await app.sandbox('fail', { path: 'address_add', as: 'refusal', message: '地址超出上限', times: 1 })
  await button(app, '保存').tap()
  await says(page, '地址超出上限')
  await expect(field(app, '姓名')).toHaveValue('王新')

  let saved = 0
  page.on('request', request => (saved += Number(request.url().includes('address_add'))))
  await app.sandbox('slow', { path: 'address_add', times: 1, wait: 400 })
  await button(app, '保存').dblclick()
  await says(page, '保存成功')
  await app.expectRoute(BOOK)
  await expect(button(app, /方禾广场2座1204.*王新.*13800000002/s)).toBeVisible()
  expect(saved).toBe(1)
})

test('the list follows the pin, whatever answers come late', async ({ app, page, origin }) => {
  await signIn(app, page, origin, `${EDITOR}?addrId=4001`)
  await button(app, /^收货地址/).tap()
  await expect(places(app).first()).toHaveText('花坞北里')

  // a drag goes nowhere as long as the new page cannot be tapped
  await app.top.getByRole('application', { name: '地图' }).hover()
  const drag = async (x: number, y: number) => {
    await app.top.locator('.map').hover({ position: { x: 180, y: 150 } })
    await page.mouse.down()
    await page.mouse.move(180 + x, 250 + y, { steps: 4 })
    await page.mouse.up()
  }
  await app.sandbox('slow', { path: '/ws/geocoder', times: 1, wait: 1200 })
  await drag(150, 0)
  await drag(-150, 90)
  await drag(0, -90)
  await expect(places(app).first()).toHaveText('花坞北里')
  await page.waitForTimeout(1300)
  await expect(places(app).first()).toHaveText('花坞北里')

  await app.sandbox('fail', { path: '/ws/geocoder', as: 'error', times: 1 })
  await drag(-160, 0)
  await button(app, '重试').tap()
  await expect(places(app).first()).not.toHaveText('花坞北里')
  await button(app, '回到我的位置').tap()
  await expect(places(app).first()).toHaveText('望川国际中心')
  await places(app).first().tap()
  await expect(button(app, /^收货地址/)).toContainText('望川国际中心')
})

test('the search looks in the chosen city', async ({ app, page }) => {
  await app.open(`/${PICKER}`)
  await field(app, '请输入您的收货地址').fill('zzz')
  await expect(app.top.getByText('没有找到“zzz”')).toBeVisible()
  await button(app, '北京市').tap()
  await app.expectRoute(CITIES)
  await app.top.getByRole('textbox').fill('广州')
  await page.keyboard.press('Enter')
  await expect(app.top.getByText('热门城市')).toHaveCount(0)
  await button(app, '清空').tap()
  await expect(app.top.getByText('热门城市')).toBeVisible()
  await app.top.getByRole('textbox').fill('上海')
  await page.keyboard.press('Enter')
  await app.top.getByRole('listitem').getByText('上海').tap()
  await app.expectRoute(PICKER)
  await expect(button(app, '上海')).toBeVisible()
  await expect(field(app, '请输入您的收货地址')).toHaveValue('')
  await field(app, '请输入您的收货地址').fill('银杏')
  await expect(button(app, /银杏.*上海市/s).first()).toBeVisible()
})

test('an address is edited and deleted by its owner only, after the sign-in', async ({ app, page, origin }) => {
  await app.open(`/${EDITOR}?addrId=4002`)
  await expect(app.top.getByText('登录后查看收货地址')).toBeVisible()
  await signIn(app, page, origin, `${EDITOR}?addrId=4002`, '13800000002')
  await expect(button(app, '重新加载')).toBeVisible()

  await signIn(app, page, origin, BOOK)
  await app.top.getByRole('listitem').filter({ hasText: '1808' }).getByRole('button', { name: '编辑' }).tap()
  await field(app, '门牌号').fill('B座1001')
  await button(app, '保存').tap()
  await app.expectRoute(BOOK)
  const entry = app.top.getByRole('listitem').filter({ hasText: 'B座1001' })
  await entry.getByRole('button', { name: '编辑' }).tap()

  await button(app, '删除地址').tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await app.sandbox('fail', { path: 'address_del', as: 'error', times: 1 })
  await page.waitForTimeout(500)
  await button(app, '删除地址').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await says(page, '删除失败')
  await button(app, '删除地址').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await app.expectRoute(BOOK)
  await expect(app.top.getByRole('listitem').first()).toBeVisible()
  await expect(entry).toHaveCount(0)
})

test('an address that two phones correct keeps both corrections', async ({ app, page, origin, context }) => {
  await signIn(app, page, origin, `${EDITOR}?addrId=4002`)
  await expect(field(app, '门牌号')).toHaveValue('A座1808')
  const other = await context.newPage()
  await other.goto(`${origin}/#/${EDITOR}?addrId=4002`)
  await other.getByRole('textbox', { name: '手机号' }).fill('13900000000')
  await other.getByRole('button', { name: '保存' }).tap()
  await says(other, '保存成功')
  await other.close()

  await field(app, '门牌号').fill('B座1001')
  await app.sandbox('fail', { path: 'address_info', times: 1, as: 'error' })
  await button(app, '保存').tap()
  await says(page, '服务开小差了')
  await page.waitForTimeout(500)
  await button(app, '保存').tap()
  await says(page, '保存成功')
  await app.open(`/${BOOK}`)
  await expect(app.top.getByRole('listitem').filter({ hasText: 'B座1001' })).toContainText('13900000000')
})

test('what a signed-out user has written waits for the sign-in', async ({ app, page }) => {
  await app.open(`/${EDITOR}`)
  await pick(app, '方禾', '方禾广场')
  await field(app, '门牌号').fill('2座')
  await field(app, '姓名').fill('王新')
  await field(app, '手机号').fill('13800000002')
  await button(app, '保存').tap()
  await app.expectRoute('app/authorize/miniLogin')
  await field(app, '手机号').fill('13800000002')
  await field(app, '验证码').fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').tap()
  await app.expectRoute(EDITOR)
  await page.waitForTimeout(500)
  await button(app, '保存').tap()
  await says(page, '保存成功')
})

test('an address whose answer was lost is there once, and gone after it was deleted', async ({ app, page, origin }) => {
  await signIn(app, page, origin, BOOK)
  await button(app, '新增地址').tap()
  await field(app, '门牌号').fill('2座1204')
  await field(app, '姓名').fill('王新')
  await field(app, '手机号').fill('13800000002')
  await button(app, /^收货地址/).tap()
  await app.expectRoute(PICKER)
  await expect(places(app).first()).toBeVisible()

  // the form waits below the map, also after a reload
  await page.reload()
  await field(app, '请输入您的收货地址').fill('方禾')
  await button(app, /方禾广场/).tap()
  await app.expectRoute(EDITOR)
  await expect(button(app, /^收货地址/)).toContainText('方禾广场')

  await app.sandbox('fail', { path: 'address_add', as: 'lost', times: 1 })
  await page.waitForTimeout(500)
  await button(app, '保存').tap()
  await app.expectRoute(BOOK)
  const entry = app.top.getByRole('listitem').filter({ hasText: '2座1204' })
  await expect(entry).toHaveCount(1)

  await entry.getByRole('button', { name: '编辑' }).tap()
  await app.sandbox('fail', { path: 'address_del', as: 'lost', times: 1 })
  await button(app, '删除地址').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await app.expectRoute(BOOK)
  await expect(entry).toHaveCount(0)
})
