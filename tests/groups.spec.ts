import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const NEWCOMER = '13800000002'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const dialog = (app: App) => app.top.getByRole('dialog').last()
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()
/** The service does what the next such call asks for, but its answer does not arrive. */
const lose = (app: App, path: string) => app.sandbox('fail', { path, as: 'lost', times: 1 })
const confirm = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()

test('one search finds goods and doctors, and a late answer replaces no newer one', async ({ app, page }) => {
  await app.signIn('app/search/index/index')
  const field = app.top.getByRole('textbox')
  await app.sandbox('slow', { path: 'index/search', times: 1, wait: 2500 })
  const late = page.waitForResponse(reply => reply.url().includes('%E7%8C%AB%E7%A0%82'))
  await field.fill('猫砂')
  await app.top.getByRole('button', { name: '搜索', exact: true }).tap()
  await field.fill('牵引绳')
  await field.press('Enter')
  await expect(app.top.getByText(/牵引/).first()).toBeVisible()
  await late
  await expect(app.top.getByText('猫砂')).toHaveCount(0)

  await app.sandbox('slow', { path: 'index/search', times: 1, wait: 1500 })
  const mall = page.waitForResponse(reply => reply.url().includes('is_product_type=1'))
  await app.top.getByRole('tab', { name: '商城' }).tap()
  await app.top.getByRole('tab', { name: '到店服务' }).tap()
  await mall
  await expect(app.top.getByText(/牵引/)).toHaveCount(0)

  await app.top.getByRole('tab', { name: '医生' }).tap()
  await expect(app.top.getByText('没有搜到哟，换个词试试')).toBeVisible()
  await button(app, '清空').tap()
  // the newest word comes first
  await expect(app.top.locator('.chips button').first()).toHaveText('牵引绳')
  await button(app, '清空搜索记录').tap()
  await expect(app.top.getByText('搜索记录')).toHaveCount(0)
})

/** Pays an order with the phone's payment app. */
async function payOutside(page: Page) {
  await page.getByText('其它支付', { exact: true }).first().tap()
  await page.getByRole('button', { name: /其它支付 ￥/ }).tap()
  await page.getByRole('button', { name: '立即支付' }).tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
}

test('a friend completes a group, and the money for one that nobody joins comes back', async ({
  app,
  page,
  browser,
}) => {
  const group = app.top.locator('.group')
  async function open() {
    await app.signIn('app/mall/page/buyStep1?goods_id=220201&buynum=1&isSpell=true&gid=7001')
    await button(app, '提交订单').tap()
    await app.top.getByLabel('支付密码').fill('123456')
    await button(app, /^储值卡支付/).tap()
    await app.expectRoute('app/spellgroup/spellDetails')
    await expect(group).toContainText('还差1人')
  }
  await open()
  const { origin, hash } = new URL(page.url())
  const order = /pin_order_sn=(\d+)/.exec(hash)![1]!

  const friend = await browser.newPage()
  const { token } = await app.sandbox<{ token: string }>('sign-in', { mobile: NEWCOMER })
  const address = { true_name: '周晚晚', mob_phone: NEWCOMER, area_info: '北京市 北京市 朝阳区', address: '花坞街9号' }
  const place = { tx_lat: '39.92', tx_lng: '116.44', adcode: '110105', is_default: '1' }
  await friend.request.post(`${origin}/mobile/index.php?act=member_address&op=address_add`, {
    form: { key: token, ...address, ...place },
  })
  const link = `#/app/spellgroup/spellDetails?pin_order_sn=${order}&is_share=1`
  await friend.goto(`${origin}/sandbox/sign-in?mobile=${NEWCOMER}${link}`)
  await friend.getByRole('button', { name: '立即参团' }).tap()
  await friend.getByRole('button', { name: '立即购买' }).tap()
  await friend.getByRole('button', { name: '提交订单' }).tap()
  await payOutside(friend)
  await expect(friend.getByText('支付成功')).toBeVisible()
  await friend.close()
  await page.reload()
  await expect(group).toContainText('拼团成功')

  await open()
  await app.sandbox('time', { days: 1, minutes: 1 })
  await page.reload()
  await expect(group).toContainText('已付的款项会原路退回')
  await app.signIn('app/mall/refund/list')
  await expect(app.top.getByText(/合计退款：¥68\.60/)).toBeVisible()
})

test('the last member completes a group, and one that runs out is over', async ({ app, page }) => {
  await app.signIn('app/spellgroup/spellDetails?pin_order_sn=7000000070010&is_share=1')
  await button(app, '立即参团').tap()
  await dialog(app).getByRole('button', { name: '立即购买' }).tap()
  await button(app, '提交订单').tap()
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付/).tap()
  await app.expectRoute('app/spellgroup/spellDetails')
  await expect(app.top.getByText('拼团成功').first()).toBeVisible()
  await lose(app, 'voucher_freeex_list')
  await dialog(app).getByRole('button', { name: '立即领取' }).tap()
  await expect(dialog(app)).toContainText('红包已放入您的优惠券')

  const mine = app.top.locator('article').filter({ hasText: '太空舱猫背包' })
  await app.signIn('app/spellgroup/spellList')
  await expect(mine).toContainText('还需2人')
  await app.sandbox('time', { days: 1 })
  await page.reload()
  await expect(mine).toContainText('拼团失败')
  await mine.getByRole('button', { name: '拼团详情' }).tap()
  await expect(app.top.getByText('拼团失败').first()).toBeVisible()
})

test('an unpaid place in a group is paid from the list', async ({ app }) => {
  await app.signIn('app/spellgroup/spellList')
  await button(app, '立即支付').tap()
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付/).tap()
  await app.expectRoute('app/spellgroup/spellDetails')
})

test('a neighbour opens a group in a shop and orders in it', async ({ app, page }) => {
  await app.signIn('app/local/shops/index?finance_code=CW0103')
  await button(app, '我要开团').tap()
  await page.getByRole('button', { name: '允许' }).tap()
  await button(app, '立即开团').tap()
  await says(page, '请选择收货地址')
  await button(app, /收货地址/).tap()
  await app.top.getByText('望川国际中心').tap()
  await expect(button(app, /收货地址/)).toContainText('望川国际中心')
  await page.reload()
  await expect(button(app, /收货地址/)).toContainText('望川国际中心')
  // a page that has just come back takes no taps that were meant for the other one
  await page.waitForTimeout(600)
  await button(app, '立即开团').tap()
  await app.expectRoute('app/communityGroup/communityDetail')
  await expect(app.top.getByText('还差100.00元')).toBeVisible()

  await button(app, '我要参团').tap()
  await app.expectRoute('app/local/shops/index')
  const more = button(app, /^加|增加/)
  await more.first().tap()
  await more.nth(1).tap()
  await button(app, '去结算').tap()
  await button(app, '提交订单').tap()
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付/).tap()
  await expect(app.top.getByText('支付成功')).toBeVisible()
  await app.signIn('app/center/my-community-group/order-list/index')
  await expect(app.top.locator('article').first()).toContainText(/已拼[1-9][\d.]*元/)
})

test('no group is opened for an address that was deleted on another phone', async ({ app, page, origin }) => {
  await app.signIn('app/communityGroup/createGroupon?finance_code=CW0103&takeType=1')
  await button(app, /收货地址/).tap()
  await app.top.getByText('望川国际中心').tap()
  await expect(button(app, /收货地址/)).toContainText('望川国际中心')
  const { token } = await app.sandbox<{ token: string }>('sign-in', { mobile: '13800000001' })
  const address_del = `${origin}/mobile/index.php?act=member_address&op=address_del`
  await page.request.post(address_del, { form: { key: token, address_id: '4002' } })
  await app.sandbox('fail', { path: 'address_list', as: 'error', times: 1 })
  await page.waitForTimeout(500)
  await button(app, '立即开团').tap()
  await says(page, '收货地址没有核对成功')
  await page.waitForTimeout(500)
  await button(app, '立即开团').tap()
  await says(page, '收货地址有更新')
  await expect(button(app, /收货地址/)).toContainText('请选择收货地址')
})

test('a leader hands goods out and withdraws the commission once', async ({ app, page }) => {
  await app.signIn('app/center/my-community-group/order-list/index')
  await button(app, '团员订单').first().tap()
  const orders = app.top.getByRole('button', { name: '确认完成' })
  await expect(orders).toHaveCount(3)
  await orders.first().tap()
  await confirm(page)
  await expect(orders).toHaveCount(2)

  await page.goBack()
  await button(app, '申请提现').tap()
  await expect(app.top.getByText('￥156.00')).toBeVisible()
  await button(app, '申请提现').tap()
  await dialog(app).getByLabel('提现金额').fill('50.129')
  await dialog(app).getByRole('button', { name: '确定' }).dblclick()
  await says(page, '已提交申请')
  await expect(app.top.getByText('￥105.88', { exact: true })).toBeVisible()
  await expect(app.top.getByText('50.12元')).toHaveCount(1)

  // an application whose answer is lost may have been made: it cannot simply be sent again
  await button(app, '申请提现').tap()
  await page.route(/commission-cashout$/, async route => {
    await route.fetch()
    await route.abort()
  })
  await dialog(app).getByLabel('提现金额').fill('60')
  // a tap right after another one is dropped
  await page.waitForTimeout(600)
  await dialog(app).getByRole('button', { name: '确定' }).tap()
  await says(page, '请先查看提现记录')
  await expect(app.top.getByText('￥45.88', { exact: true })).toBeVisible()
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
})

test('love coins go to a project and are seen in the own account', async ({ app, page }) => {
  await app.signIn('app/center/public-welfare/details?id=1', NEWCOMER)
  await dialog(app).getByRole('button', { name: '关闭' }).tap()
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
  // who closes the offer gets it again another time
  await page.reload()
  await lose(app, 'first-access-get-coin')
  await dialog(app).getByRole('button', { name: '收下' }).tap()
  await dialog(app).getByRole('button', { name: '投币献爱心' }).tap()
  await app.top.locator('footer').getByRole('button', { name: '投币献爱心' }).first().tap()
  await expect(dialog(app)).toContainText('我的爱心币：20')
  await app.sandbox('fail', { path: 'vote-coin', as: 'refusal', message: '活动太火爆了', times: 1 })
  await dialog(app).getByRole('button', { name: '投币献爱心' }).tap()
  await says(page, '活动太火爆了')
  await expect(app.top.getByText('成功献爱心')).toHaveCount(0)
  // a tap right after another one is dropped
  await page.waitForTimeout(600)
  await dialog(app).getByRole('button', { name: '投币献爱心' }).tap()
  await expect(app.top.getByText('成功献爱心')).toBeVisible()

  await app.signIn('app/center/public-welfare/my-benefit/index', NEWCOMER)
  await expect(app.top.getByText('我贡献了')).toContainText('1 个爱心币')
  await button(app, /我的爱心币/).tap()
  await app.top.getByRole('tab', { name: '消耗' }).tap()
  await expect(app.top.locator('article')).toContainText('-1')
})

test('the wheel rests when a draw fails, and its prize gets an address once', async ({ app, page }) => {
  await app.signIn('app/activity/lottery/index?activity_id=1')
  await app.sandbox('fail', { path: 'luckyDraw/start', as: 'refusal', message: '奖池正在补货', times: 1 })
  await button(app, /^抽奖/).tap()
  await says(page, '奖池正在补货')
  await expect(app.top.locator('.cell.lit')).toHaveCount(0)
  await page.waitForTimeout(600)
  await button(app, /^抽奖/).tap()
  await expect(dialog(app)).toContainText('恭喜中奖')
  await expect(app.top.locator('.cell.lit')).toHaveText('猫抓板')

  await dialog(app).getByRole('button', { name: '填写收货地址' }).tap()
  await expect(button(app, '确认提交')).toBeDisabled()
  await button(app, '选择收货地址').tap()
  await app.expectRoute('app/mall/page/addressList')
  await app.top.getByText('望川国际中心').tap()
  await lose(app, 'luckyDraw/address')
  await button(app, '确认提交').tap()
  await expect(app.top.getByText('提交成功')).toBeVisible()
  await page.goBack()
  await button(app, '中奖记录').tap()
  await dialog(app).getByRole('button', { name: '已填写收货地址' }).tap()
  await expect(app.top.getByText('提交成功')).toBeVisible()
})

test('nobody pays for a draw before they know its price', async ({ app, page }) => {
  await app.sandbox('fail', { path: 'luckyDraw/info', as: 'error' })
  await app.signIn('app/activity/lottery/index?activity_id=2')
  await button(app, /^抽奖/).tap()
  await says(page, '没有加载出来')
  await app.sandbox('fail', {})
  await page.waitForTimeout(600)
  await button(app, /^抽奖/).tap()
  await expect(page.getByRole('alertdialog')).toContainText('每次抽奖将消耗100积分')
})

for (const [what, address, tap, call, shown] of [
  [
    'a voucher of a live room',
    'live/good-detail/index?goods_id=200101&coupon_id=902',
    '领取',
    'voucher_freeex',
    '去使用',
  ],
  ['a collectible', 'nft/details?series_id=S1', '立即领取', 'nft_pick', '已领取'],
  ['a place among the supporters', 'poster/index?id=1', '我支持，生成海报', 'poster-fission/join', '分享给更多人'],
] as const)
  test(`${what} is there although the answer was lost`, async ({ app }) => {
    await app.signIn(`app/activity/${address}`)
    await lose(app, call)
    await button(app, tap).first().tap()
    await expect(button(app, shown)).toBeVisible()
  })

async function signInHere(app: App, page: Page, mobile: string) {
  await app.expectRoute('app/authorize/miniLogin')
  await app.top.getByRole('textbox', { name: '手机号' }).fill(mobile)
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  // nobody signs in within half a second, in which a second call counts as a double tap
  await page.waitForTimeout(500)
  await button(app, '登录').last().tap()
}

test('whoever signs in to join a campaign gets their poster', async ({ app, page }) => {
  await app.open('/app/activity/poster/index?id=1')
  await button(app, '我支持，生成海报').tap()
  await signInHere(app, page, NEWCOMER)
  await expect(app.top.getByRole('img', { name: '海报' })).toBeVisible()
})

test('whoever signs in to join a group that they have opened can invite others to it', async ({ app, page }) => {
  await app.open('/app/spellgroup/spellDetails?pin_order_sn=5000000000005132&is_share=1')
  await button(app, '立即参团').tap()
  await signInHere(app, page, '13800000001')
  await expect(button(app, '邀请好友拼团')).toBeVisible()
  await expect(dialog(app)).toBeHidden()
})

test('whoever claims their first collectible says who they are, and goes on', async ({ app, page }) => {
  await app.signIn('app/activity/nft/details?series_id=S1', NEWCOMER)
  await button(app, '立即领取').tap()
  await app.expectRoute('app/activity/nft/login')
  await app.top.getByLabel('姓名').fill('周晚晚')
  await app.top.getByLabel('手机号').fill(NEWCOMER)
  await app.top.getByLabel('身份证').fill('11010519940520001x')
  await button(app, '点击验证').tap()
  await app.expectRoute('app/activity/nft/details')
  await page.waitForTimeout(600)
  await button(app, '立即领取').tap()
  await says(page, '领取成功')
  await button(app, '已领取').tap()
  await expect(app.top.getByText('太空喵一号')).toBeVisible()

  // whoever is no longer signed in is refused with the same code, and signs in instead of showing their papers
  await app.signIn('app/activity/nft/details?series_id=S2', NEWCOMER)
  await expect(button(app, '立即领取')).toBeVisible()
  await app.sandbox('end-session')
  await button(app, '立即领取').tap()
  await app.expectRoute('app/authorize/miniLogin')
})
