import type { Page, Request } from '@playwright/test'
import { type App, expect, test } from './app'

const GOODS = 'app/mall/page/goodsDetail'
const CHECKOUT = 'app/mall/page/buyStep1'
const SERVICE_CHECKOUT = 'app/mall/page/buyStepVr1'
const CASHIER = 'app/center/payment/payment-list'
const LIN = '13800000001'
const NEWCOMER = '13800000002'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const sheet = (app: App) => app.top.getByRole('dialog')
const confirm = (app: App) => sheet(app).getByRole('button', { name: '确定' })
const total = (app: App, amount: string) => expect(app.top.getByText(`合计总金额：￥${amount}`)).toBeVisible()
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()

async function open(app: App, page: Page, origin: string, id: string, mobile = LIN) {
  await page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${GOODS}?goods_id=${id}`)
  await app.expectRoute(GOODS)
}
/** Opens another page of the running app, which remembers what was before. */
const goOn = (page: Page, address: string) => page.evaluate(hash => void (location.hash = hash), `#/${address}`)

/** What the page sends when it makes orders. */
function listen(page: Page, path: string) {
  const calls: Request[] = []
  page.on('request', request => request.url().includes(path) && request.method() === 'POST' && calls.push(request))
  return calls
}
const sent = (call: Request | undefined) => Object.fromEntries(new URLSearchParams(call?.postData() ?? ''))

/** The mall, asked as somebody. */
async function mallOf(app: App, page: Page, origin: string, mobile: string) {
  const { token } = await app.sandbox<{ token: string }>('sign-in', { mobile })
  return async (act: string, op: string, data = {}) => {
    const options = { headers: { token }, data }
    return (await (await page.request.post(`${origin}/mobile/index.php?act=${act}&op=${op}`, options)).json()).datas
  }
}

/** Opens the checkout of a flash sale. */
async function openFlashCheckout(app: App, page: Page, origin: string) {
  await open(app, page, origin, '200601|8800')
  await button(app, '立即购买').dblclick()
  await expect(sheet(app)).toContainText('限购：2件')
  await app.expectRoute(GOODS)
  await confirm(app).dblclick()
  await app.expectRoute(CHECKOUT)
  await total(app, '69')
}

test('who is refused in a flash sale buys the same goods as everybody does', async ({ app, page, origin }) => {
  const [flash, ordinary] = [listen(page, 'docommit'), listen(page, 'op=buy_step2')]
  await openFlashCheckout(app, page, origin)
  await app.sandbox('fail', { path: 'docommit', as: 'refusal', message: '秒杀活动已结束', times: 1 })
  await button(app, '提交订单').tap()
  await expect(page.getByRole('alertdialog')).toContainText('秒杀活动已结束')
  await page.getByRole('button', { name: '原价购买' }).tap()
  await total(app, '89')
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  expect([flash.length, ordinary.length]).toEqual([1, 1])
  expect(sent(ordinary[0])).toMatchObject({ cart_id: '200601|1', activity_type: '', pintuan: '0' })
})

test('a flash sale goes on at another address when the first one was deleted meanwhile', async ({
  app,
  page,
  origin,
}) => {
  await openFlashCheckout(app, page, origin)
  await page.reload()
  await total(app, '69')
  await expect(button(app, /花坞北里/)).toBeVisible()
  await (
    await mallOf(app, page, origin, LIN)
  )('member_address', 'address_del', { address_id: '4001' })
  await button(app, '提交订单').tap()
  await says(page, '请先添加收货地址')
  await expect(button(app, /花坞北里/)).toBeHidden()
  await total(app, '69')
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
})

test('several deliveries cost members what they cost everybody', async ({ app, page, origin }) => {
  await open(app, page, origin, '242801')
  const hint = app.top.getByText('会员为您精打细算')
  await expect(hint).toBeVisible()
  await button(app, '多期购买').tap()
  await expect(button(app, /订购3期，￥21.9/)).not.toContainText('节省')
  await expect(hint).toBeHidden()
  await button(app, '立即购买').tap()
  await expect(sheet(app)).toContainText('￥21.9')
  await expect(sheet(app)).not.toContainText('会员价')
})

test('a group that was left is no part of the next order', async ({ app, page, origin }) => {
  const created = listen(page, 'op=buy_step2')
  await open(app, page, origin, '220201')
  await app.top.getByRole('button', { name: '去拼单' }).first().tap()
  await expect(sheet(app)).toContainText('￥68.6')
  await sheet(app).getByRole('button', { name: '关闭' }).tap()
  await expect(sheet(app)).toBeHidden()

  await button(app, /直接购买/).tap()
  await expect(sheet(app)).not.toContainText('￥68.6')
  await confirm(app).dblclick()
  await total(app, '90.1')
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  expect(sent(created[0])).toMatchObject({ pintuan: '0', pin_type: '0', pin_head_order_sn: '' })

  await goOn(page, `${GOODS}?goods_id=220201`)
  await app.top.getByRole('button', { name: '去拼单' }).first().tap()
  await confirm(app).dblclick()
  await total(app, '68.6')
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  expect(sent(created[1])).toMatchObject({ pintuan: '1', pin_type: '1', pin_head_order_sn: '7000000070010' })
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付/).tap()
  await app.expectRoute('app/spellgroup/spellDetails')
})

test('friends help to a lower price', async ({ app, page, origin }) => {
  await open(app, page, origin, '244701', NEWCOMER)
  await button(app, /￥59 助力成功/).tap()
  await expect(sheet(app)).toContainText('再邀 3 人助力')
  await expect(sheet(app).getByRole('timer')).toContainText(/剩余 23 : 59/)
  // a poster whose code does not load leaves nobody waiting
  await page.route(/HelpPoster-.*js$/, route => route.abort(), { times: 1 })
  await button(app, '生成图片').tap()
  await says(page, '没有加载出来')
  await button(app, /￥59 助力成功/).tap()
  await button(app, '生成图片').tap()
  await expect(app.top.getByRole('img', { name: '海报' })).toBeVisible()
  const saved = page.waitForEvent('download')
  await button(app, '保存图片').tap()
  await saved
  await says(page, '保存成功')

  const asked = await (await mallOf(app, page, origin, NEWCOMER))('power', 'powerGoodsAdd', { goods_id: 244701 })
  // while the mall does not say who the user is, they are not taken for one of the friends
  await app.sandbox('fail', { path: 'getTavroLoginInfoNew' })
  await app.signIn(`app/mall/page/saleBuyhelp?goods_id=244701&power_id=${asked.power_id}`, NEWCOMER)
  await expect(button(app, '重新加载').first()).toBeVisible()
  await app.sandbox('fail', {})
  await button(app, '重新加载').first().tap()
  await expect(button(app, '邀请好友助力')).toBeVisible()
  await expect(sheet(app)).toHaveCount(0)

  for (const mobile of ['13800000011', '13800000012', '13800000013']) {
    const mall = await mallOf(app, page, origin, mobile)
    expect(await mall('power', 'powerShareAdd', asked)).toEqual({ data: '助力成功' })
  }
  const created = listen(page, 'op=buy_step2')
  await open(app, page, origin, '244701', NEWCOMER)
  await button(app, /立即下单/).dblclick()
  await app.expectRoute(CHECKOUT)
  await total(app, '59')
  expect(created).toHaveLength(0)
})

test('an offer that is over is told, and only who says so buys without it', async ({ app, page, origin }) => {
  await open(app, page, origin, '244801')
  await expect(button(app, /定金￥50.00 立即付定金/)).toBeVisible()
  await app.sandbox('time', { days: 7 })
  await button(app, /立即付定金/).tap()
  await expect(sheet(app)).toContainText('预售已结束')
  await button(app, '刷新商品').tap()
  await expect(button(app, '立即购买')).toBeVisible()
  await app.sandbox('time')

  // the new user's price is used up elsewhere while the page is open
  await open(app, page, origin, '252501', NEWCOMER)
  await expect(button(app, '立即购买')).toBeVisible()
  await (
    await mallOf(app, page, origin, NEWCOMER)
  )('member_vr_buy', 'buy_step3', { goods_id: 252001 })
  const ask = async () => {
    await button(app, '立即购买').tap()
    await expect(page.getByText('您已享受过新人专享价')).toBeVisible()
  }
  await ask()
  await page.goBack()
  await expect(page.getByText('您已享受过新人专享价')).toBeHidden()
  await page.waitForTimeout(500)
  await ask()
  await page.getByRole('button', { name: '重新选择' }).tap()
  await page.waitForTimeout(500)
  await app.expectRoute(GOODS)
  await ask()
  await page.getByRole('button', { name: '原价购买' }).tap()
  await app.expectRoute(SERVICE_CHECKOUT)
  expect(page.url()).toContain('original_buy=1')
})

test('who turns out to be no newcomer reads their own price before they order', async ({ app, page }) => {
  await app.open(`/${GOODS}?goods_id=201001`)
  await expect(app.top.getByText('新人专享').first()).toBeVisible()
  await button(app, '立即购买').tap()
  await app.top.getByRole('textbox', { name: '手机号' }).fill(LIN)
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  // nobody signs in within half a second, in which a second call counts as a double tap
  await page.waitForTimeout(500)
  await button(app, '登录').last().tap()
  await expect(sheet(app)).toContainText('83.6')
  await app.expectRoute(GOODS)
})

test('goods are kept for later, by who is signed in', async ({ app, page, origin }) => {
  await app.open(`/${GOODS}?goods_id=200101`)
  await button(app, '收藏').tap()
  await app.expectRoute('app/authorize/miniLogin')

  await open(app, page, origin, '200101')
  const favourite = button(app, '收藏')
  const before = await favourite.getAttribute('aria-pressed')
  await page.waitForTimeout(300)
  await favourite.dblclick()
  await says(page, before === 'true' ? '取消收藏' : '收藏成功')
  await expect(favourite).toHaveAttribute('aria-pressed', String(before !== 'true'))

  const cart = button(app, /购物车 *\d+$/)
  const count = Number((await cart.textContent())!.match(/\d+/)![0])
  await button(app, '加入购物车').tap()
  await sheet(app).getByRole('button', { name: '增加' }).tap()
  await app.sandbox('fail', { path: 'cart_add', as: 'html', times: 1 })
  await confirm(app).dblclick()
  await says(page, '发送请求失败')
  await page.waitForTimeout(500)
  await confirm(app).dblclick()
  await says(page, '加入购物车成功')
  await expect(cart).toContainText(String(count + 2))
})

test('a plan for a year is ordered once, and another one anew', async ({ app, page, origin }) => {
  const created = listen(page, 'op=buy_step3')
  const subscribe = async () => {
    // taps that follow one another too fast are one
    await page.waitForTimeout(500)
    await button(app, /立即订阅/).dblclick()
    await app.expectRoute(CASHIER)
  }
  await open(app, page, origin, '254101')
  await subscribe()
  await expect(button(app, /储值卡支付 .599/)).toBeVisible()
  await page.goBack()
  await subscribe()
  await page.goBack()
  expect(created).toHaveLength(1)

  await button(app, '成年猫').tap()
  await expect(app.top.getByRole('heading', { name: /成年猫/ })).toBeVisible()
  await subscribe()
  await expect(button(app, /储值卡支付 .699/)).toBeVisible()
  expect(created.map(call => sent(call).goods_id)).toEqual(['254101', '254102'])
})

test('a plan whose price has changed is not ordered before the buyer has seen it', async ({ app, page, origin }) => {
  const created = listen(page, 'op=buy_step3')
  await open(app, page, origin, '254101')
  await expect(button(app, /599.*立即订阅/)).toBeVisible()
  await page.route(/op=goods_detail/, async route => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('599.00', '650.00') })
  })
  await button(app, /立即订阅/).tap()
  await says(page, '订单金额有更新，请确认后再提交')
  await expect(button(app, /650.*立即订阅/)).toBeVisible()
  expect(created).toEqual([])
})
