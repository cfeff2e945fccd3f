import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const GOODS = 'app/mall/page/goodsDetail'
const LIN = '13800000001'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const name = (app: App) => app.top.getByRole('heading', { level: 1 })
const price = (app: App) => app.top.locator('.goods-content .price')
const sheet = (app: App) => app.top.getByRole('dialog')
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()

async function open(app: App, page: Page, origin: string, id: string, mobile = LIN) {
  await page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${GOODS}?goods_id=${id}`)
  await app.expectRoute(GOODS)
}

test('goods are looked at from their pictures to what else there is', async ({ app, page }) => {
  await app.open(`/${GOODS}?goods_id=244701`)
  await expect(name(app)).toHaveText(/静音循环饮水机/)
  await expect(app.top.getByText('1/4')).toBeVisible()
  await button(app, '分享').tap()
  await expect(page.getByRole('dialog', { name: '分享' })).toContainText('静音循环饮水机')
  await page.getByRole('button', { name: '取消' }).tap()
  await button(app, '播放视频').tap()
  await expect(app.top.locator('video')).toBeVisible()
  await button(app, '商品图片2').scrollIntoViewIfNeeded()
  await expect(app.top.getByText('3/4')).toBeVisible()

  const tabs = app.top.getByRole('tab')
  await expect(tabs.first()).toBeHidden()
  await app.top.locator('.page-scroll').evaluate(box => box.scrollTo(0, 600))
  await tabs.filter({ hasText: '详情' }).tap()
  await expect(app.top.getByText('保质期')).toBeAttached()
  await expect(tabs.filter({ hasText: '详情' })).toHaveAttribute('aria-selected', 'true')
  await tabs.filter({ hasText: '推荐' }).tap()
  await expect(tabs.filter({ hasText: '推荐' })).toHaveAttribute('aria-selected', 'true')

  const other = app.top.locator('.two-columns .goods').first()
  await expect(other).toBeInViewport()
  const otherName = await other.locator('.name').innerText()
  await app.sandbox('slow', { path: 'goods/goods_detail', times: 1, wait: 1000 })
  await other.tap()
  // the list has said what they are; only the mall knows their price
  await expect(name(app)).toHaveText(otherName)
  await expect(price(app)).toBeHidden()
  await expect(price(app)).toBeVisible()
  await expect(name(app)).not.toHaveText(/静音循环饮水机/)
  await page.goBack()
  await expect(name(app)).toHaveText(/静音循环饮水机/)
  await expect(other).toBeInViewport()
})

test('each variant has its own price, whatever comes late', async ({ app, page, origin }) => {
  await open(app, page, origin, '200601|8800')
  await expect(price(app)).toContainText('69')
  await expect(app.top.getByText('限时秒杀')).toBeVisible()
  await button(app, /^已选/).tap()
  await expect(sheet(app)).toContainText('￥69')
  await expect(sheet(app)).toContainText('限购：2件')
  await button(app, '3kg').tap()
  await expect(sheet(app)).toContainText('￥238')
  await expect(sheet(app)).not.toContainText('限购')
  await button(app, '关闭').tap()
  await expect(name(app)).toHaveText(/3kg/)
  await expect(price(app)).toContainText('238')
  await expect(app.top.getByText('限时秒杀')).toBeHidden()

  await open(app, page, origin, '211001')
  await button(app, /^已选/).tap()
  await app.sandbox('slow', { path: 'goods/goods_detail', times: 1, wait: 800 })
  const late = page.waitForResponse(reply => reply.url().includes('goods_id=211005'))
  await button(app, '三文鱼').tap()
  await button(app, '14g×60').tap()
  await expect(sheet(app)).toContainText('已选：三文鱼，14g×60')
  await late
  await page.waitForTimeout(100)
  await expect(sheet(app)).toContainText('已选：三文鱼，14g×60')
})

test('a voucher is claimed, after a refusal too', async ({ app, page, origin }) => {
  await open(app, page, origin, '200101')
  await button(app, /^领券/).tap()
  const voucher = sheet(app).getByRole('listitem').filter({ hasText: '全场满199减25' })
  await app.sandbox('fail', { path: 'voucher_freeex', as: 'refusal', message: '领取太频繁', times: 1 })
  await voucher.getByRole('button', { name: '领取' }).tap()
  await says(page, '领取太频繁')
  await page.waitForTimeout(500)
  await voucher.getByRole('button', { name: '领取' }).tap()
  await expect(voucher.getByRole('button', { name: '去使用' })).toBeVisible()
  await button(app, '确认').tap()
})

test('a gift of the health card is taken without paying', async ({ app, page, origin }) => {
  const gift = 'type=vipOpenCard&activity_type=19&cardGiftId=1&consult_order_sn=8000000000003002'
  await open(app, page, origin, `130001&${gift}`)
  await button(app, '立即领取').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await app.expectRoute('app/mall/page/buyStep1')
  await expect(app.top.getByText('合计总金额：￥0.00')).toBeVisible()
})

test('what cannot be bought says so and shows a way on', async ({ app, page, origin }) => {
  await open(app, page, origin, '211201')
  const similar = app.top.getByRole('region', { name: '相似商品' })
  await expect(similar.getByText('相似商品推荐')).toBeInViewport()
  await similar.getByRole('button', { name: /商品被抢光啦/ }).tap()
  await expect(similar.getByText('相似商品推荐')).not.toBeInViewport()

  await open(app, page, origin, '212301')
  await expect(app.top.getByRole('button', { name: '已售罄' })).toBeDisabled()

  await open(app, page, origin, '999999')
  await expect(page.getByText('商品不存在').first()).toBeVisible()
  await page.getByRole('button', { name: '去首页' }).tap()
  await app.expectRoute('pages/tabs/index')

  await app.sandbox('fail', { path: 'goods/goods_detail', as: 'error', times: 1 })
  await open(app, page, origin, '200101')
  await button(app, '重新加载').tap()
  await expect(name(app)).toHaveText(/成猫粮/)
})

test('goods cost the same in a live room as on their page', async ({ app }) => {
  // a health card pays a part of this service, for its holder alone
  await app.signIn('app/activity/live/good-detail/index?goods_id=251601', '13800000002')
  await expect(app.top.getByText('￥244')).toBeVisible()
  await app.top.getByRole('button', { name: '前往购买' }).tap()
  await app.expectRoute('app/mall/page/goodsDetail')
  await expect(app.top.getByText('￥244')).toBeVisible()
})
