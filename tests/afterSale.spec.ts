import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const inSheet = (page: Page, name: string | RegExp) => page.getByRole('dialog').getByRole('button', { name })
const confirm = (page: Page, name = '确定') => page.getByRole('alertdialog').getByRole('button', { name }).tap()
const choose = (page: Page, name: string) => page.getByRole('radio', { name }).tap()
/** A second tap within half a second counts as the end of a double tap. */
const pause = (page: Page) => page.waitForTimeout(500)

const picture = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAoAAAAKCAIAAAACUFjqAAAAFUlEQVR42mP8v8+GATdgYsALRqo0AG3HAg0I2BUdAAAAAElFTkSuQmCC',
  'base64',
)

/** The first time the app explains what it needs the camera for. */
async function addPicture(app: App, page: Page, isFirst: boolean) {
  const chooser = page.waitForEvent('filechooser')
  await button(app, /上传凭证/).tap()
  if (isFirst) await page.getByRole('button', { name: '去设置' }).tap()
  await (await chooser).setFiles({ name: 'goods.png', mimeType: 'image/png', buffer: picture })
  await expect(button(app, '删除图片')).toBeVisible()
}

test('goods of a shop nearby cost the same from the cart to the order, and come to the door', async ({ app, page }) => {
  await app.signIn('app/local/shops/index?finance_code=CW0101')
  for (const name of ['鸭肉干缠红薯', '白肉主食猫罐', '猫用体外滴剂'])
    await app.top.getByRole('article').filter({ hasText: name }).getByRole('button', { name: '加入购物车' }).tap()
  await button(app, '去结算').tap()
  await button(app, /选择收货地址/).tap()
  await expect(button(app, /花坞北里/)).toBeVisible()
  await pause(page)
  await button(app, /花坞北里/).tap()

  // what is sold out is told before there is an order, and the rest of the cart stays
  await button(app, '提交订单').tap()
  await expect(page.getByRole('dialog', { name: '以下商品无法结算' })).toContainText('猫用体外滴剂')
  await inSheet(page, '移除失效商品').tap()
  await expect(app.top.getByText('猫用体外滴剂')).toBeHidden()
  const sum = app.top.locator('.sum .price-text')
  await expect(app.top.getByText('免配送费')).toBeHidden()
  const payable = (await sum.textContent())!.replace('￥', '')
  await pause(page)
  await button(app, '提交订单').dblclick()
  await app.expectRoute('app/center/payment/payment-list')
  await expect(button(app, new RegExp(`储值卡支付.*${Number(payable).toFixed(2)}`))).toBeVisible()

  await app.top.getByText('其它支付', { exact: true }).first().tap()
  await button(app, /其它支付 ￥/).tap()
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await button(app, '查看订单详情').tap()

  await app.top
    .getByRole('article')
    .first()
    .getByRole('button', { name: /鸭肉干缠红薯/ })
    .tap()
  const order = parseInt((await app.top.getByText(/^\s*\d+\s*复制$/).textContent())!)
  for (const state of [23, 34, 24, 25]) expect(await app.sandbox('next-local-state', { order })).toEqual({ state })
  await page.reload()
  await expect(app.top.getByRole('heading', { name: '骑手配送中' })).toBeVisible()
  await expect(app.top.getByText('骑手正在配送中')).toBeVisible()
  await button(app, '确认收货').tap()
  await confirm(page)
  await expect(app.top.getByRole('heading', { name: '订单已完成' })).toBeVisible()
  await button(app, '再次购买').tap()
  await app.expectRoute('app/local/shops/index')
  await expect(page.getByRole('dialog').getByText('鸭肉干缠红薯')).toBeVisible()
})

test('goods go back to the mall with their parcel, until the money is there', async ({ app, page }) => {
  await app.signIn('app/mall/refund/send-refund?orderId=5103&goodsId=51030')
  await button(app, '退货退款').tap()
  await button(app, '提交').tap()
  await expect(page.getByText('请选择退货原因')).toBeVisible()
  await button(app, /退款原因/).tap()
  await choose(page, '质量问题')
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('袋子破了')
  await pause(page)
  await button(app, '提交').tap()
  await expect(page.getByText('申请已提交')).toBeVisible()

  await page.goto(page.url().replace(/#.*/, '#/app/mall/refund/list'))
  await app.top.getByRole('tab', { name: '退货退款' }).tap()
  await app.sandbox('approve-refund', { refund: '6000000000005103' })
  await app.top.getByRole('article').first().getByRole('button').first().tap()
  await expect(app.top.getByRole('heading', { name: '请寄回商品' })).toBeVisible()
  await button(app, '上传退货信息').tap()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /快递公司/ })
    .tap()
  await choose(page, '云雀快递')
  await page.getByRole('textbox', { name: '快递单号' }).fill('YX2600018')
  await page.reload()
  await button(app, '上传退货信息').tap()
  await expect(page.getByRole('textbox', { name: '快递单号' })).toHaveValue('YX2600018')
  await inSheet(page, '提交').tap()
  await expect(app.top.getByRole('heading', { name: '等待商家确认收货' })).toBeVisible()
  await expect(app.top.getByText('YX2600018')).toBeVisible()
})

test('a request whose change was not answered stands as it was changed', async ({ app, page }) => {
  await app.signIn('app/mall/refund/return-detail?returnid=8101')
  await button(app, '修改申请').tap()
  const message = app.top.getByRole('textbox').first()
  await message.fill('尺寸不合适')
  await page.reload()
  await expect(message).toHaveValue('尺寸不合适')
  await app.sandbox('fail', { path: 'member_refund/refund_edit', as: 'lost', times: 1 })
  await button(app, '提交').tap()
  await expect(page.getByText('申请已修改')).toBeVisible()
  await app.expectRoute('app/mall/refund/return-detail')
  await page.waitForTimeout(500)
  await button(app, '修改申请').tap()
  await expect(message).toHaveValue('尺寸不合适')
})

test('some pieces of a local order are given back, the request withdrawn and made again', async ({ app, page }) => {
  await app.signIn('app/local/after-sale/apply?order_sn=9910009')
  const amount = app.top.locator('.sum b')
  await expect(amount).toHaveText('¥90.40')
  await app.top.getByRole('checkbox', { name: /鸭脖圈冻干/ }).tap()
  await expect(amount).toHaveText('¥47.76')

  for (const again of [false, true]) {
    if (again) {
      await page.goto(page.url().replace(/#.*/, '#/app/local/after-sale/apply?order_sn=9910009'))
      await expect(amount).toHaveText('¥90.40')
    }
    await button(app, /退款类型/).tap()
    await choose(page, '仅退款')
    await button(app, /退款原因/).tap()
    await choose(page, '商家错送、漏送')
    await app.top.getByRole('textbox', { name: '退款说明' }).fill('少了一份')
    await addPicture(app, page, !again)
    await pause(page)
    await button(app, '提交').tap()
    await app.expectRoute('app/local/after-sale/detail')
    await expect(app.top.getByRole('heading', { name: '等待商家审核' })).toBeVisible()
    if (again) continue
    await button(app, '撤销申请退款').tap()
    await confirm(page)
    await expect(page.getByText('已撤销')).toBeVisible()
  }
})

test('the money for a service is asked for once, and comes back with the agreement', async ({ app, page }) => {
  await app.signIn('app/mall/page/orderDetailVr?order_id=4101')
  for (const again of [false, true]) {
    await pause(page)
    await button(app, '申请退款').tap()
    await expect(app.top.getByText('最多可退198.00元')).toBeVisible()
    await pause(page)
    await button(app, '提交').dblclick()
    await expect(page.getByText('申请已提交')).toBeVisible()
    await button(app, '退款中').tap()
    await expect(app.top.getByRole('heading', { name: '待审核' })).toBeVisible()
    if (again) continue
    await button(app, '取消申请').tap()
    await confirm(page, '取消退款')
    await expect(app.top.getByRole('heading', { name: '取消', exact: true })).toBeVisible()
    await page.goBack()
  }
  await app.sandbox('approve-refund', { refund: '90000000004101' })
  await page.goto(page.url().replace(/#.*/, '#/app/mall/refund/vr/vr-list'))
  await expect(app.top.getByRole('article').first()).toContainText('审核通过')
  await expect(app.top.getByRole('article').filter({ hasText: '猫咪基础体检' })).toHaveCount(3)
})

test('what value cards paid comes back to them when the order is given back', async ({ app, page }) => {
  const open = (route: string) => page.goto(page.url().replace(/#.*/, `#/${route}`))
  await app.signIn('app/mall/page/orderDetail?order_id=5105')
  await button(app, '付款').tap()
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付 ￥/).tap()
  await app.expectRoute('app/goods/pay-success')

  // the store sorts out the parcels first
  await app.sandbox('time', { minutes: 2 })
  await open('app/mall/page/orderDetail?order_id=5105')
  const paid = (await app.top.getByText('实付款').locator('..').getByText('¥').textContent())!.trim().replace('¥', '')
  await button(app, '申请退款').tap()
  await expect(app.top.getByText(`最多可退 ${paid} 元`)).toBeVisible()
  await app.top.getByRole('textbox', { name: '退款说明' }).fill('不需要了')
  await pause(page)
  await button(app, '提交').tap()
  await expect(page.getByText('申请已提交')).toBeVisible()
  for (const state of [20, 30])
    expect(await app.sandbox('approve-refund', { refund: '6000000000005105' })).toEqual({ state })
  await open('app/mall/page/orderDetail?order_id=5105')
  await expect(app.top.getByText('已取消').first()).toBeVisible()

  await open('app/center/value-card/card-detail?card_id=7001')
  await expect(app.top.getByText('￥860.50')).toBeVisible()
  for (const sign of ['+', '-'])
    await expect(app.top.getByText(`${sign}￥${Number(paid)}/￥0`, { exact: true })).toBeVisible()
})
