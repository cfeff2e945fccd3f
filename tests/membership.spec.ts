import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const NEWCOMER = '13800000002'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })

/** A message shows; the next tap then is no double tap. */
async function says(page: Page, text: string) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.waitForTimeout(500)
}
const confirm = (page: Page, name = '确定') => page.getByRole('alertdialog').getByRole('button', { name }).tap()

test('a health card is bought, and its gift taken once', async ({ app, page }) => {
  await app.signIn('app/vip/checkstand', NEWCOMER)
  await button(app, '增加').tap()
  await expect(app.top.getByText('￥198')).toBeVisible()
  await button(app, '减少').tap()
  await app.sandbox('fail', { path: 'vip/card/info', as: 'error', times: 1 })
  await button(app, '提交订单').tap()
  await says(page, '价格没有加载出来')
  await button(app, '提交订单').dblclick()
  await app.top.getByText('其它支付').tap()
  await button(app, '其它支付 ￥99.00').tap()
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await app.expectRoute('pages/tabs/member')

  await button(app, /开卡礼包.*待领取/).tap()
  await app.expectRoute('app/vip/gift-bag-list')
  await button(app, '立即领取').first().tap()
  await confirm(page)
  await app.expectRoute('app/mall/page/buyStep1')
})

test('a code becomes a card, once', async ({ app, page }) => {
  await app.signIn('app/vip/vip-purchase-record', NEWCOMER)
  await expect(app.top.getByText('还没有买过健康卡')).toBeVisible()
  await page.goto(page.url().replace(/#.*/, '#/app/vip/vip-activation'))
  await app.top.getByLabel('兑换码').fill('TAVRO2025X')
  await button(app, '立即兑换').tap()
  await says(page, '请阅读付费会员用户协议')
  await app.top.getByRole('checkbox').tap()
  await button(app, '立即兑换').tap()
  await says(page, '兑换码已被使用')
  await app.top.getByLabel('兑换码').fill('TAVRO2026A')
  await button(app, '立即兑换').tap()
  await says(page, '兑换成功')
  await page.goto(page.url().replace(/#.*/, '#/app/vip/vip-purchase-record'))
  await expect(app.top.getByText('生效中')).toBeVisible()
})

test('welfare is claimed for the chosen card', async ({ app, page }) => {
  await app.signIn('app/vip/vip-welfare')
  await app.top.getByRole('tab', { name: '卡2' }).tap()
  await expect(app.top.getByText('TV88003002')).toBeVisible()
  const claims = page.waitForRequest(/equity-receive$/)
  await app.top.getByRole('listitem').filter({ hasText: '到店礼券' }).getByRole('button').tap()
  const sheet = page.getByRole('dialog', { name: '领券' })
  await sheet.getByRole('button', { name: '领取' }).first().tap()
  expect((await claims).postDataJSON()).toMatchObject({ order_sn: '8000000000003002' })
  await says(page, '领取成功')
  await expect(sheet.getByRole('button', { name: '查看' })).toHaveCount(1)

  // the first card has its own
  await page.goBack()
  await app.top.getByRole('tab', { name: '卡1' }).tap()
  await app.top.getByRole('listitem').filter({ hasText: '到店礼券' }).getByRole('button').tap()
  await expect(sheet.getByRole('button', { name: '领取' })).toHaveCount(3)
})

test('points buy goods once, and the order is followed to the parcel', async ({ app, page }) => {
  let exchanges = 0
  page.on('request', call => (exchanges += Number(call.method() === 'POST' && /store\/orders$/.test(call.url()))))
  await app.signIn('app/points/mall/index')
  await expect(app.top.getByText('12680')).toBeVisible()
  await button(app, /橘子岛 羊奶布丁/)
    .last()
    .tap()
  await button(app, '立即兑换').tap()
  await confirm(page)
  await app.expectRoute('app/points/center/order-confirm')
  // an address that is corrected in the book is the one that the parcel goes to
  await button(app, /林小满/).tap()
  await button(app, /编辑/).first().tap()
  await app.top.getByRole('textbox', { name: '姓名' }).fill('林大满')
  await button(app, /保存/).tap()
  await app.expectRoute('app/mall/page/addressList')
  await page.goBack()
  await expect(button(app, /林大满/)).toBeVisible()
  await app.sandbox('slow', { path: 'integral-store/orders', times: 1, wait: 400 })
  await button(app, '立即兑换').dblclick()
  await app.expectRoute('app/points/mall/exchange-success')
  expect(exchanges).toBe(1)
  await button(app, '查看订单').tap()

  const order = app.top.getByRole('button', { name: /订单编号/ }).first()
  await expect(order).toContainText('待发货')
  const [number] = /\d{10,}/.exec((await order.textContent())!)!
  await app.sandbox('ship-points-order', { order: number })
  await order.tap()
  await button(app, /待收货.*正在安排派送/).tap()
  await expect(app.top.getByText('商家已发货')).toBeVisible()
  await page.goBack()
  await button(app, '确认收货').tap()
  await confirm(page)
  await expect(app.top.getByText('货物已凭取件码签收')).toBeVisible()
  await page.goBack()
  await expect(order).toContainText('已完成')
})

test('who leaves an exchange on its way makes no second one until they have read what became of it', async ({
  app,
  page,
}) => {
  let exchanges = 0
  page.on('request', call => (exchanges += Number(call.method() === 'POST' && /store\/orders$/.test(call.url()))))
  await app.signIn('app/points/mall/index')
  await button(app, /橘子岛 羊奶布丁/)
    .last()
    .tap()
  const exchange = async () => {
    await app.expectRoute('app/points/mall/goods-detail')
    await button(app, '立即兑换').tap()
    await confirm(page)
    await app.expectRoute('app/points/center/order-confirm')
    await expect(button(app, /林小满/)).toBeVisible()
    await button(app, '立即兑换').tap()
  }
  let answer = () => {}
  const isAnswered = new Promise<void>(done => (answer = done))
  await page.route(/store\/orders$/, route => isAnswered.then(() => route.continue()), { times: 1 })
  await Promise.all([page.waitForRequest(/store\/orders$/), exchange()])
  await page.goBack()
  await exchange()
  await says(page, '上一次兑换正在提交，请稍候')
  answer()
  await says(page, '兑换成功，请在“积分兑换订单”中查看')
  expect(exchanges).toBe(1)
  await button(app, '立即兑换').tap()
  await app.expectRoute('app/points/mall/exchange-success')
  expect(exchanges).toBe(2)
})

test('whoever loads the app anew while an exchange is on its way is asked before a second one', async ({
  app,
  page,
}) => {
  await app.signIn('app/points/mall/goods-detail?goods_id=7004')
  await button(app, '立即兑换').tap()
  await confirm(page)
  await expect(button(app, /林小满/)).toBeVisible()
  await app.sandbox('slow', { path: 'integral-store/orders', times: 1, wait: 1000 })
  await Promise.all([page.waitForRequest(/store\/orders$/), button(app, '立即兑换').tap()])
  await page.reload()
  await expect(button(app, /林小满/)).toBeVisible()
  await button(app, '立即兑换').tap()
  await expect(page.getByRole('alertdialog')).toContainText('兑换可能已经成功')
})

test('an exchange costs the points that its user has seen', async ({ app, page }) => {
  await app.signIn('app/points/mall/goods-detail?goods_id=7004')
  await button(app, '立即兑换').tap()
  await confirm(page)
  await expect(button(app, /林小满/)).toBeVisible()
  await page.route(/store\/goods\/detail/, async route => {
    const body = await (await route.fetch()).json()
    await route.fulfill({ json: { ...body, data: { ...body.data, points: 980 } } })
  })
  await button(app, '立即兑换').tap()
  await says(page, '所需积分有更新')
  await expect(app.top.getByText('应付：980 积分')).toBeVisible()
  await button(app, '立即兑换').tap()
  await app.expectRoute('app/points/mall/exchange-success')
})

test('whose session has ended signs in before an exchange', async ({ app, page }) => {
  await app.signIn('app/points/mall/goods-list?is_love_coin=1')
  await button(app, /^10枚爱心币/).tap()
  await expect(button(app, '立即兑换')).toBeVisible()
  await page.route(/store\/goods\/detail/, route => route.fulfill({ status: 401, json: { code: 401 } }))
  await button(app, '立即兑换').tap()
  await confirm(page)
  await app.expectRoute('app/authorize/miniLogin')
})

test('a visitor who signs in for an exchange has too few points, and is asked for nothing more', async ({
  app,
  page,
}) => {
  await app.open('app/points/mall/index')
  await button(app, /橘子岛 羊奶布丁/)
    .last()
    .tap()
  await button(app, '立即兑换').tap()
  await app.expectRoute('app/authorize/miniLogin')
  await app.top.getByRole('textbox', { name: '手机号' }).fill(NEWCOMER)
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').tap()
  await says(page, '积分不足')
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await expect(button(app, '积分不足')).toBeDisabled()
})

test('points become love coins, and the balance follows', async ({ app, page }) => {
  await app.signIn('app/points/mall/goods-list?is_love_coin=1')
  await button(app, /^10枚爱心币/).tap()
  await button(app, '立即兑换').tap()
  await confirm(page)
  await app.expectRoute('app/points/mall/exchange-success')
  await button(app, '积分商城').tap()
  await expect(app.top.getByText('12580')).toBeVisible()
  await button(app, '积分明细').tap()
  await app.top.getByRole('tab', { name: '消耗' }).tap()
  await expect(app.top.getByText('兑换10枚爱心币')).toBeVisible()
})

test('coupons come by a link and by a code; after a refusal the wallet shows what the user has', async ({
  app,
  page,
}) => {
  await app.signIn('app/coupon/getCoupon?deliveryNo=DL2026003')
  await button(app, '立即领取').tap()
  await says(page, '优惠券已领完')
  await expect(button(app, '立即查看')).toBeVisible()

  await page.goto(page.url().replace(/#.*/, '#/app/coupon/getCoupon?deliveryNo=DL2026001'))
  await button(app, '立即领取').tap()
  await says(page, '领取成功!')
  await button(app, '立即查看').tap()
  await expect(app.top.getByText('新朋友洗护券')).toBeVisible()

  await button(app, '兑换门店可用优惠券').tap()
  await app.top.getByLabel('兑换码').fill('tavro2026bath00001')
  await button(app, '立即兑换').tap()
  await app.expectRoute('app/coupon/index')
  await expect(app.top.getByText('洗澡25元券')).toBeVisible()
  await app.top
    .locator('.coupon-info')
    .filter({ hasText: '洗澡25元券' })
    .getByRole('button', { name: '立即使用' })
    .tap()
  await button(app, '查看适用门店').tap()
  await expect(app.top.getByText('望川中心医院')).toBeVisible()
})

test('a daily task is done on its page and rewarded on return', async ({ app, page }) => {
  await app.signIn('app/center/member-center/daily-task/index')
  const task = app.top.getByRole('listitem').filter({ hasText: '逛一逛会员中心' })
  await expect(app.top.getByText('2680')).toBeVisible()
  await task.getByRole('button', { name: '去完成' }).tap()
  await app.expectRoute('pages/tabs/member')
  await button(app, '去升级').tap()
  await task.getByRole('button', { name: '待领取' }).tap()
  await says(page, '已领取')
  await expect(app.top.getByText('2682')).toBeVisible()
  await button(app, '健康值明细').tap()
  await expect(app.top.getByText('逛一逛会员中心')).toBeVisible()
})

test('the gift of a card is ordered for nothing, and then there is its order to see', async ({ app, page }) => {
  await app.signIn('app/vip/gift-bag-list?orderSn=8000000000003001')
  await button(app, '立即领取').first().tap()
  await confirm(page)
  await app.expectRoute('app/mall/page/buyStep1')
  await button(app, '提交订单').tap()
  await app.expectRoute('app/mall/page/orderList')

  await page.goto(page.url().replace(/#.*/, '#/app/vip/gift-bag-list?orderSn=8000000000003001'))
  await expect(button(app, '查看订单')).toBeVisible()
  await expect(button(app, '立即领取')).toHaveCount(0)
})

test('the insurance of a card is taken out with the insurer, and then shows what it still pays', async ({
  app,
  page,
}) => {
  const card = '8000000000003002'
  await app.signIn(`app/vip/vip-welfare?orderSn=${card}`)
  const insurance = app.top.getByRole('listitem').filter({ hasText: '宠物医保' }).getByRole('button')
  await insurance.tap()
  const agreement = page.getByRole('dialog', { name: '宠物医保' })
  await agreement.getByRole('button', { name: '领取宠物医保' }).tap()
  await says(page, '请阅读并同意相关协议')
  await agreement.getByRole('checkbox').tap()
  await agreement.getByRole('button', { name: '领取宠物医保' }).tap()
  const insurer = page.getByRole('dialog', { name: '微信小程序' })
  await insurer.getByRole('button', { name: '为可乐投保' }).tap()
  await insurer.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await expect(insurance).toHaveText('投保中')

  await app.sandbox('other-app', { path: `pages/insure/index?card=${card}`, action: '审核通过' })
  await page.reload()
  await expect(insurance).toHaveText('去看看')
  await insurance.tap()
  await expect(app.top.getByText('30000.00')).toBeVisible()
  await expect(app.top.getByText('可乐')).toBeVisible()
})

test('an order under way takes no page from a user who has left it', async ({ app, page }) => {
  await app.signIn('app/points/mall/goods-detail?goods_id=7003')
  await button(app, '立即兑换').tap()
  await confirm(page)
  await app.expectRoute('app/points/center/order-confirm')
  await expect(app.top.getByText('林小满')).toBeVisible()
  await app.sandbox('slow', { path: 'integral-store/orders', times: 1, wait: 1000 })
  await Promise.all([page.waitForRequest(/store\/orders$/), button(app, '立即兑换').tap()])
  await page.goBack()
  await says(page, '兑换成功，请在“积分兑换订单”中查看')
  await app.expectRoute('app/points/mall/goods-detail')

  await page.goto(page.url().replace(/#.*/, '#/app/vip/checkstand'))
  await app.sandbox('slow', { path: 'op=buy_step3', times: 1, wait: 1000 })
  const ordered = page.waitForResponse(/op=buy_step3/)
  const isSent = page.waitForRequest(/op=buy_step3/)
  await button(app, '提交订单').tap()
  await isSent
  await page.goBack()
  await ordered
  await page.waitForTimeout(500)
  await app.expectRoute('app/points/mall/goods-detail')
})
