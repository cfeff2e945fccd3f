import { type App, expect, test } from './app'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const putIntoCart = (app: App, name: string) =>
  app.top.getByRole('article').filter({ hasText: name }).getByRole('button', { name: '加入购物车' }).tap()

test('prescribed medicines go to the address of the prescription', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/onlinePrescription?order_sn=300000000101')
  await button(app, '药品配送').tap()
  await app.expectRoute('app/local/shops/submit')
  await expect(app.top.getByText('13800000001')).toBeVisible()
  expect(decodeURIComponent(page.url()), 'where somebody lives stands in no address bar').not.toContain('花坞')
  await button(app, '提交订单').tap()
  await app.expectRoute('app/center/payment/payment-list')
})

test('an order is fetched in the shop, without a fee for the way', async ({ app, page }) => {
  await app.signIn('app/local/shops/index?finance_code=CW0101')
  await putIntoCart(app, '鸭肉干缠红薯')
  await button(app, '去结算').tap()
  await app.top.getByText('到店自提', { exact: true }).tap()
  const phone = app.top.getByRole('textbox').first()
  await phone.fill('123')
  await button(app, '提交订单').tap()
  await expect(page.getByText('请输入有效的手机号')).toBeVisible()
  await phone.fill('13800000001')
  const payable = (await app.top.locator('.sum .price-text').textContent())!.replace(/[^\d.]/g, '')
  await page.waitForTimeout(500)
  await button(app, '提交订单').tap()
  await app.expectRoute('app/center/payment/payment-list')
  await expect(button(app, new RegExp(`储值卡支付.*${Number(payable).toFixed(2)}`))).toBeVisible()
})

test('a shop with stations brings an order to the one that the buyer chooses', async ({ app, page }) => {
  await app.signIn('app/local/shops/index?finance_code=CW0109')
  await putIntoCart(app, '鸭肉干缠红薯')
  await button(app, '去结算').tap()
  await expect(button(app, /选择配送站/)).toContainText('请先选择收货地址')
  await button(app, /^选择收货地址/).tap()
  await page.waitForTimeout(500)
  await button(app, /花坞北里/).tap()
  // the nearest one comes with the address
  await expect(button(app, /选择配送站/)).toContainText('花坞北里配送站')
  await button(app, /选择配送站/).tap()
  await page.waitForTimeout(500)
  await button(app, /阜安地铁站配送站/).tap()
  await expect(button(app, /选择配送站/)).toContainText('阜安地铁站配送站')
  await page.waitForTimeout(500)
  await button(app, '提交订单').tap()
  await app.expectRoute('app/center/payment/payment-list')
  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?isvr=2'))
  await app.top.getByRole('article').first().getByText('鸭肉干缠红薯').tap()
  await expect(app.top.getByText('阜安地铁站配送站')).toBeVisible()
})
