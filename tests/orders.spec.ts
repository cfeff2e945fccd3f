import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const NEWCOMER = '13800000002'
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const confirm = (page: Page, name = '确定') => page.getByRole('alertdialog').getByRole('button', { name }).tap()

async function payByAlipay(app: App, page: Page) {
  await app.top
    .getByRole('radio', { name: '其它支付' })
    .or(app.top.getByText('其它支付', { exact: true }))
    .first()
    .tap()
  await button(app, /其它支付 ￥/).tap()
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
}

test('an order is followed from the parcel to its evaluation', async ({ app, page }) => {
  await app.sandbox('ship-order', { order: '6000000000005101' })
  await app.signIn('app/mall/page/orderDetail?order_id=5101')
  await button(app, '查看物流').tap()
  // it went out in two parcels
  await button(app, /云雀快递/)
    .last()
    .tap()
  await expect(app.top.getByText('等待快递揽收')).toBeVisible()
  await page.goBack()
  await page.waitForTimeout(500)
  await page.goBack()
  // a second tap within half a second counts as the end of a double tap
  await page.waitForTimeout(500)

  await button(app, '确认收货').tap()
  await confirm(page)
  await expect(app.top.getByRole('heading', { name: '交易完成' })).toBeVisible()

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderEvaluate?order_id=5101'))
  await app.top.getByRole('textbox', { name: '评价内容' }).first().fill('糯米很喜欢')
  await button(app, '提交').tap()
  await app.expectRoute('app/mall/page/orderDetail')
  // once is enough
  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderEvaluate?order_id=5101'))
  await expect(app.top.getByText('您已经评价过了')).toBeVisible()
})

test('one payment settles the orders of two stores, wherever the user comes back to it from', async ({ app, page }) => {
  await app.signIn('app/mall/page/buyCar')
  await app.top.getByRole('listitem').filter({ hasText: '犬用咀嚼驱虫片' }).getByRole('checkbox').tap()
  await button(app, '去结算').tap()
  const total = app.top.getByText(/^合计总金额/)
  await expect(total).toContainText('￥')
  const sum = (await total.textContent())!.replace(/[^\d.]/g, '')
  await button(app, '提交订单').tap()
  const pay = button(app, `储值卡支付 ￥${sum}`)
  await expect(pay).toBeVisible()

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?orderType=state_new'))
  const card = app.top.getByRole('article').first()
  await expect(card).not.toContainText(sum)
  await card.getByRole('button', { name: '付款' }).tap()
  await expect(page.getByRole('alertdialog')).toContainText(`一起支付，共￥${sum}`)
  await confirm(page, '去支付')
  await expect(pay).toBeVisible()
  await page.goBack()
  await card.getByRole('button').first().tap()
  await app.expectRoute('app/mall/page/orderDetail')
  await button(app, '付款').tap()
  await confirm(page, '去支付')
  await expect(pay).toBeVisible()
})

test('the list shows at once what was done on the page of an order', async ({ app, page }) => {
  await app.signIn('app/mall/page/orderList?orderType=state_new')
  const card = app.top.getByRole('article').filter({ hasText: '鸡汤补水汤罐' })
  await card.getByRole('button', { name: /鸡汤补水汤罐/ }).tap()
  await button(app, '取消订单').tap()
  await confirm(page, '取消订单')
  await expect(app.top.getByRole('heading', { name: '已取消' })).toBeVisible()
  await page.goBack()
  await expect(card).toBeHidden()

  // also when the answer comes after the user has gone back
  const other = app.top.getByRole('article').filter({ hasText: '矿石低尘猫砂' })
  await other.getByRole('button', { name: /矿石低尘猫砂/ }).tap()
  await app.sandbox('slow', { path: 'order_cancel', wait: 1500, times: 1 })
  await button(app, '取消订单').tap()
  await confirm(page, '取消订单')
  await page.goBack()
  await expect(other).toBeVisible()
  await expect(other).toBeHidden()
  await expect(app.top.getByRole('article').first()).toBeVisible()
})

test('a presale takes its deposit first and its balance later, each once though an answer is lost', async ({
  app,
  page,
}) => {
  const pay = async (sum: string) => {
    const again = button(app, `储值卡支付 ￥${sum}`)
    await app.top.getByLabel('支付密码').fill('123456')
    await app.sandbox('fail', { path: 'pay/card/pay', as: 'lost', times: 1 })
    await again.tap()
    await expect(page.getByText('没有收到支付结果，请重试')).toBeVisible()
    await page.waitForTimeout(500)
    await again.tap()
    await app.expectRoute('app/goods/pay-success')
    await button(app, '查看订单详情').tap()
  }
  const card = (text: string) => app.top.getByRole('article').filter({ hasText: text })

  await app.signIn('app/mall/page/goodsDetail?goods_id=244801')
  await button(app, /立即付定金/).tap()
  await page.waitForTimeout(500)
  await app.top.getByRole('button', { name: '立即付定金', exact: true }).tap()
  await app.top.getByRole('checkbox', { name: /预售定金/ }).tap()
  await button(app, '支付定金').tap()
  await pay('50.00')
  const early = card('定金已支付￥50.00')
  await expect(early).toContainText('尾款待支付￥199.00')
  await expect(early.getByRole('button', { name: '付尾款' })).toBeDisabled()

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?orderType=state_new'))
  await card('定金已支付￥20.00').getByRole('button', { name: '付尾款' }).tap()
  await expect(app.top.getByText('尾款应付：')).toContainText('￥199.00')
  await button(app, '支付尾款').tap()
  await pay('199.00')
  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderDetail?order_id=5106'))
  await expect(app.top.getByText('¥219.00')).toHaveCount(2)
  await page.goto(page.url().replace(/#.*/, '#/app/center/value-card/total-balance'))
  await expect(app.top.getByText('1031.50').first()).toBeVisible()
})

test('a service is bought once however often one taps, and its code can be shown', async ({ app, page }) => {
  await app.signIn('app/mall/page/buyStepVr1?goods_id=252501&buynum=1', NEWCOMER)
  let orders = 0
  page.on('request', request => (orders += Number(request.url().endsWith('act=member_vr_buy&op=buy_step3'))))
  await button(app, '提交订单').dblclick()
  await payByAlipay(app, page)
  expect(orders).toBe(1)

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?isvr=1'))
  await app.top
    .getByRole('article')
    .getByRole('button', { name: /猫咪洗澡/ })
    .tap()
  await button(app, '出示兑换码').tap()
  await expect(page.getByRole('dialog', { name: '到店兑换码' })).toContainText('6608')
})

test('an insured service is used up code by code, and then judged', async ({ app, page }) => {
  await app.signIn('app/mall/page/buyStepVr1?goods_id=251601&buynum=2')
  await button(app, '提交订单').tap()
  await expect(page.getByText('请填写宠物信息')).toBeVisible()
  await button(app, /宠物.*请选择宠物/).tap()
  await app.top.getByRole('dialog').getByText('糯米').tap()
  await button(app, /联系人.*请填写联系人/).tap()
  await app.expectRoute('app/mall/page/insureList')
  await page.reload()
  await app.top.getByLabel('证件号码').fill('11010119900307001x')
  await app.top.getByLabel('姓名').fill('林小满')
  await app.top.getByText('女', { exact: true }).tap()
  await app.top.getByLabel('手机号码').fill('13800000001')
  await button(app, '提交').tap()
  await expect(button(app, /联系人.*林小满/)).toBeVisible()
  await page.reload()
  await expect(button(app, /宠物.*糯米/)).toBeVisible()
  await expect(button(app, /联系人.*林小满/)).toBeVisible()
  await button(app, '提交订单').tap()
  await payByAlipay(app, page)

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?isvr=1&orderType=state_pay'))
  const card = app.top.getByRole('article').filter({ hasText: '共2件商品' })
  await card.getByRole('button', { name: /猫咪基础体检/ }).tap()
  const codes = button(app, '出示兑换码')
  await expect(codes).toHaveCount(2)
  await button(app, '赠险领取').tap()
  await expect(page.getByText('到店核销后,方可领取赠险')).toBeVisible()

  const number = page.url().match(/order_id=(\d+)/)![1]
  await app.sandbox('redeem-code', { code: `6608${number}` })
  await page.reload()
  await expect(codes).toHaveCount(1)
  await button(app, '赠险领取').tap()
  await app.expectRoute('app/mall/page/insuranceList')
  await app.sandbox('redeem-code', { code: `6609${number}` })
  await page.waitForTimeout(500)
  await page.goBack()
  await expect(app.top.getByRole('heading', { name: '交易成功' })).toBeVisible()
  await expect(codes).toHaveCount(0)

  await page.goto(page.url().replace(/#.*/, '#/app/mall/page/orderList?isvr=1&orderType=state_noeval'))
  await card.getByRole('button', { name: '评价订单' }).tap()
  await button(app, '提交').dblclick()
  await app.expectRoute('app/mall/page/orderList')
  await expect(app.top.getByRole('article').first()).toBeVisible()
  await expect(card).toBeHidden()
})

test('what was done without an answer is shown, and not asked for twice', async ({ app, page }) => {
  const loseAnswer = (path: string) => app.sandbox('fail', { path, as: 'lost', times: 1 })
  const mayBeDone = page.getByText('操作可能已经成功').first()

  await app.signIn('app/mall/page/orderList?orderType=state_new')
  await app.top
    .getByRole('article')
    .filter({ hasText: '鸡汤补水汤罐' })
    .getByRole('button', { name: /鸡汤补水汤罐/ })
    .tap()
  await loseAnswer('member_order/order_cancel')
  await button(app, '取消订单').tap()
  await confirm(page, '取消订单')
  await expect(mayBeDone).toBeVisible()
  await expect(app.top.getByRole('heading', { name: '已取消' })).toBeVisible()

  await app.signIn('app/mall/refund/refund-all-vr?orderId=4101')
  await loseAnswer('member_vr_refund/refund_all_post')
  await button(app, '提交').tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '查看申请' }).tap()
  await app.expectRoute('app/mall/refund/vr/vr-list')
  await expect(app.top.getByRole('article').first()).toContainText('待审核')

  await app.signIn('app/mall/refund/express?returnid=8102')
  await button(app, /选择物流/).tap()
  await page.getByRole('radio', { name: '云雀快递' }).tap()
  await app.top.getByRole('textbox', { name: '填写单号' }).fill('YX2600018')
  await loseAnswer('member_return/ship_post')
  await button(app, '保存').tap()
  await expect(mayBeDone).toBeVisible()
  await app.open('/app/mall/refund/return-detail?returnid=8102')
  await expect(app.top.getByText('YX2600018')).toBeVisible()
})
