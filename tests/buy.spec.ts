import type { Page, Request } from '@playwright/test'
import { type App, expect, test } from './app'

const CART = 'app/mall/page/buyCar'
const CHECKOUT = 'app/mall/page/buyStep1'
const BOOK = 'app/mall/page/addressList'
const CASHIER = 'app/center/payment/payment-list'
const LIN = '13800000001'
const NEWCOMER = '13800000002'
/** of what the sandbox makes on demand */
const FIRST_ID = 900000

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()
const open = (page: Page, origin: string, address: string, mobile = LIN) =>
  page.goto(`${origin}/sandbox/sign-in?mobile=${mobile}#/${address}`)

/** Notes what the page asks of the mall. */
function listen(page: Page, op: string) {
  const calls: Request[] = []
  page.on('request', request => request.url().endsWith(`op=${op}`) && calls.push(request))
  return calls
}

/** Signs in on the page that has opened for it, and comes back to the checkout. */
async function signInAgain(app: App) {
  await app.expectRoute('app/authorize/miniLogin')
  await app.top.getByRole('textbox', { name: '手机号' }).fill(LIN)
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').tap()
  await app.expectRoute(CHECKOUT)
}

interface Order {
  order_id: number
  order_amount: string
  state_desc: string
  order_message: string
  voucher_price: string
  reciver_addr: string
  goods_list: { goods_num: number }[]
}
/** The mall itself, asked as somebody. */
async function mallOf(app: App, page: Page, origin: string, mobile = LIN) {
  const { token } = await app.sandbox<{ token: string }>('sign-in', { mobile })
  const ask = async (act: string, op: string, data = {}) => {
    const reply = await page.request.post(`${origin}/mobile/index.php?act=${act}&op=${op}`, {
      headers: { token },
      data,
    })
    return (await reply.json()).datas
  }
  return {
    ask,
    /** unpaid orders that the journey has made, by what is paid together */
    orders: async (): Promise<Order[][]> => {
      const { order_group_list } = await ask('member_order', 'order_list', { state_type: 'state_new' })
      return order_group_list
        .map(({ order_list }: { order_list: Order[] }) => order_list)
        .filter(([first]: Order[]) => first!.order_id > FIRST_ID)
    },
  }
}

test('a new user buys something, with an address that they add on the way', async ({ app, page, origin }) => {
  const created = listen(page, 'buy_step2')
  await open(page, origin, 'app/mall/page/goodsDetail?goods_id=242601', NEWCOMER)
  await button(app, '立即购买').tap()
  await page.getByRole('button', { name: '增加' }).tap()
  await page.waitForTimeout(500)
  await page.getByRole('button', { name: '确定' }).dblclick()
  await app.expectRoute(CHECKOUT)
  await expect(app.top.getByText('合计总金额：￥65.80')).toBeVisible()
  await button(app, '提交订单').tap()
  await says(page, '请先添加收货地址')

  await button(app, /收货地址/).tap()
  await app.expectRoute(BOOK)
  await button(app, '新增地址').tap()
  await button(app, /^收货地址/).tap()
  await app.top.getByRole('textbox', { name: '请输入您的收货地址' }).fill('方禾')
  await button(app, /方禾广场/).tap()
  await app.top.getByRole('textbox', { name: '门牌号' }).fill('2座1204')
  await app.top.getByRole('textbox', { name: '姓名' }).fill('王新')
  await app.top.getByRole('textbox', { name: '手机号' }).fill(NEWCOMER)
  await button(app, '保存').tap()
  // nobody has to choose the only address that they have
  await app.expectRoute(CHECKOUT)
  await expect(button(app, /王新.*方禾广场2座1204/s)).toBeVisible()

  await app.sandbox('slow', { path: 'buy_step2', times: 1, wait: 400 })
  await button(app, '提交订单').dblclick()
  await app.expectRoute(CASHIER)
  await expect(button(app, /^储值卡支付 .65\.80$/)).toBeVisible()
  expect(created).toHaveLength(1)
  const orders = await (await mallOf(app, page, origin, NEWCOMER)).orders()
  expect(orders).toMatchObject([[{ order_amount: '65.80', reciver_addr: expect.stringContaining('方禾广场2座1204') }]])
})

test('a cart with two stores is ordered as it is shown, with the vouchers that are chosen', async ({
  app,
  page,
  origin,
}) => {
  const mall = await mallOf(app, page, origin)
  await mall.ask('member_voucher', 'voucher_freeex', { tid: 906 })
  await open(page, origin, CART)
  await expect(app.top.getByText('合计总金额：￥200.40')).toBeVisible()
  await app.top.getByRole('checkbox', { name: '选择喵日记 鲜肉猫条' }).tap()
  const tablets = app.top.getByRole('listitem').filter({ hasText: '犬用咀嚼驱虫片' })
  await tablets.getByRole('checkbox').tap()
  await tablets.getByRole('button', { name: '增加' }).tap()
  await expect(app.top.getByText('合计总金额：￥376.60')).toBeVisible()

  // another one, and on to the checkout before the cart has told the mall
  await tablets.getByRole('button', { name: '增加' }).tap()
  await button(app, '去结算').dblclick()
  await app.expectRoute(CHECKOUT)
  // 140.60 − 10, and 354.00 − 20 by the store's rule − 20
  await expect(app.top.getByText('合计总金额：￥444.60')).toBeVisible()

  const vouchers = button(app, /优惠券/)
  await vouchers.first().tap()
  await page.getByRole('button', { name: /全场满99减10/ }).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(app.top.getByText('不使用')).toHaveCount(2)
  await expect(app.top.getByText('合计总金额：￥474.60')).toBeVisible()
  await vouchers.last().tap()
  await page.getByRole('button', { name: /驱虫药品满120减20/ }).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(app.top.getByText('合计总金额：￥444.60')).toBeVisible()

  await button(app, /订单备注/)
    .first()
    .tap()
  await page.getByRole('textbox', { name: '订单备注' }).fill('放门口|谢谢,别按铃')
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(app.top.getByText('放门口|谢谢,别按铃')).toHaveCount(2)
  await button(app, '提交订单').dblclick()
  await app.expectRoute(CASHIER)

  const order_message = '放门口｜谢谢，别按铃'
  expect(await mall.orders()).toMatchObject([
    [
      { order_amount: '130.60', voucher_price: '10.00', order_message },
      { order_amount: '314.00', voucher_price: '20.00', order_message, goods_list: [{ goods_num: 3 }] },
    ],
  ])
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付 .444\.60$/).dblclick()
  await app.expectRoute('app/goods/pay-success')
  expect(await mall.orders()).toEqual([])
  await page.goBack()
  await app.expectRoute(CART)
  await expect(tablets).toHaveCount(0)
})

test('the cart shows how things are after a refusal, and changes variants', async ({ app, page, origin }) => {
  await open(page, origin, CART)
  const sticks = app.top.getByRole('listitem').filter({ hasText: '鲜肉猫条' })
  const count = sticks.getByRole('textbox', { name: '数量' })
  await app.sandbox('fail', { path: 'cart_edit_quantity', as: 'refusal', message: '库存不足', times: 1 })
  await sticks.getByRole('button', { name: '增加' }).tap()
  await expect(count).toHaveValue('3')
  await button(app, '去结算').tap()
  await says(page, '库存不足')
  await app.expectRoute(CART)
  await expect(count).toHaveValue('2')

  await sticks.getByRole('button', { name: /修改规格/ }).tap()
  await page.getByRole('button', { name: '三文鱼' }).tap()
  await page.getByRole('button', { name: '14g×60' }).tap()
  await expect(page.getByText('已选：三文鱼，14g×60')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(sticks.getByRole('button', { name: '修改规格 三文鱼 14g×60' })).toBeVisible()
  await expect(count).toHaveValue('2')

  await sticks.getByRole('button', { name: '清除' }).tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await expect(sticks).toHaveCount(1)
  await page.waitForTimeout(500)
  await sticks.getByRole('button', { name: '清除' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(sticks).toHaveCount(0)
})

test('goods that are gone leave the order, and a refusal leaves it to be sent again', async ({ app, page, origin }) => {
  const created = listen(page, 'buy_step2')
  // 多春鱼冻干 is sold out
  await open(page, origin, `${CHECKOUT}?cart_id=12|2,14|1&ifcart=1`)
  const gone = page.getByRole('dialog', { name: '以下商品无法结算' })
  await expect(gone.getByText('冻小鲜 多春鱼冻干')).toBeVisible()
  await gone.getByRole('button', { name: '移除这些商品' }).dblclick()
  await expect(gone).toBeHidden()
  await expect(app.top.getByText('合计总金额：￥67.80')).toBeVisible()

  await app.sandbox('fail', { path: 'buy_step2', as: 'refusal', message: '系统繁忙，请重试', times: 1 })
  await button(app, '提交订单').dblclick()
  await says(page, '系统繁忙，请重试')
  await app.expectRoute(CHECKOUT)
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  expect(created).toHaveLength(2)
  expect(await (await mallOf(app, page, origin)).orders()).toMatchObject([[{ order_amount: '67.80' }]])
})

test('no other address takes the place of a deleted one before the buyer has seen it', async ({
  app,
  page,
  origin,
}) => {
  await open(page, origin, `${CHECKOUT}?goods_id=242601&buynum=1`)
  await expect(button(app, /花坞北里/)).toBeVisible()
  const mall = await mallOf(app, page, origin)
  await mall.ask('member_address', 'address_del', { address_id: '4001' })
  await app.sandbox('slow', { path: 'buy_step1', times: 1, wait: 2000 })
  await button(app, '提交订单').tap()
  await says(page, '请先添加收货地址')
  await page.waitForTimeout(500)
  await button(app, '提交订单').tap()
  await says(page, '收货地址有更新')
  await expect(button(app, /望川国际中心/)).toBeVisible()
  expect(await mall.orders()).toEqual([])
})

test('an order goes to the address that is shown, at the price for it', async ({ app, page, origin }) => {
  await open(page, origin, `${CHECKOUT}?goods_id=242601&buynum=1`)
  await expect(button(app, /花坞北里/)).toBeVisible()
  await button(app, /花坞北里/).tap()
  await app.expectRoute(BOOK)
  await app.sandbox('fail', { path: 'buy_step1', as: 'error', message: '服务开小差了', times: 1 })
  await button(app, /望川国际中心/).tap()
  await app.expectRoute(CHECKOUT)
  await says(page, '服务开小差了')
  await button(app, '提交订单').tap()
  await says(page, '收货地址有更新，请确认后再提交')
  await expect(button(app, /望川国际中心/)).toBeVisible()
  await page.waitForTimeout(600)
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  const orders = await (await mallOf(app, page, origin)).orders()
  expect(orders).toMatchObject([[{ reciver_addr: expect.stringContaining('望川国际中心') }]])
})

for (const [again, phone, orders] of [
  ['the same again pays that one', LIN, 1],
  ['it again to a corrected address pays another one', '13900000009', 2],
] as const)
  test(`whoever leaves an order on its way and orders ${again}`, async ({ app, page }) => {
    const created = listen(page, 'buy_step2')
    let answer = () => {}
    const isAnswered = new Promise<void>(done => (answer = done))
    await page.route(/op=buy_step2$/, route => isAnswered.then(() => route.continue()), { times: 1 })
    await app.signIn(`${BOOK}?type=true`)
    const order = async () => {
      await page.evaluate(hash => void (location.hash = hash), `#/${CHECKOUT}?goods_id=242601&buynum=1`)
      await button(app, '提交订单').tap()
    }
    await Promise.all([page.waitForRequest(/op=buy_step2$/), order()])
    await page.goBack()
    await app.expectRoute(BOOK)

    await button(app, /编辑/).first().tap()
    await app.top.getByRole('textbox', { name: '手机号' }).fill(phone)
    await button(app, /保存/).tap()
    await app.expectRoute(BOOK)
    await order()
    answer()
    await app.expectRoute(CASHIER)
    expect(created).toHaveLength(orders)
  })

test('a checkout that is reloaded orders what it has shown', async ({ app, page, origin }) => {
  await open(page, origin, `${CHECKOUT}?goods_id=200901&buynum=1&cycle_num=6`)
  await button(app, /花坞北里/).tap()
  await button(app, /望川国际中心/).tap()
  await app.expectRoute(CHECKOUT)
  await button(app, /订单备注/).tap()
  await page.getByRole('textbox', { name: '订单备注' }).fill('放门口')
  await page.getByRole('button', { name: '确认' }).tap()
  await button(app, /每期发货间隔/).tap()
  await page.getByRole('radio', { name: '每60天发货一次' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(button(app, /每60天发货一次/)).toBeVisible()
  await button(app, /优惠券/).tap()
  await page.getByRole('dialog').locator('[aria-pressed=true]').tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(app.top.getByText('合计总金额：￥432.00')).toBeVisible()

  await page.reload()
  await expect(button(app, /望川国际中心/)).toBeVisible()
  await expect(button(app, /订单备注/)).toContainText('放门口')
  await expect(button(app, /每60天发货一次/)).toBeVisible()
  await expect(app.top.getByText('合计总金额：￥432.00')).toBeVisible()
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  const mall = await mallOf(app, page, origin)
  const order = (await mall.orders())[0]![0]!
  expect(order).toMatchObject({
    order_amount: '432.00',
    order_message: '放门口',
    reciver_addr: expect.stringContaining('望川国际中心'),
  })
  const { order_info } = await mall.ask('member_order', 'order_info', { order_id: order.order_id })
  expect(order_info).toMatchObject({ delivery_interval: 60 })

  // the next purchase begins anew
  await open(page, origin, `${CHECKOUT}?goods_id=200901&buynum=1&cycle_num=6`)
  await expect(button(app, /每30天发货一次/)).toBeVisible()
})

test('an address chosen after a reload of the address book is the one that the order goes to', async ({
  app,
  page,
  origin,
}) => {
  await open(page, origin, `${CHECKOUT}?goods_id=242601&buynum=1`)
  await button(app, /订单备注/).tap()
  await page.getByRole('textbox', { name: '订单备注' }).fill('放门口')
  await page.getByRole('button', { name: '确认' }).tap()
  await button(app, /花坞北里/).tap()
  await app.expectRoute(BOOK)
  await page.reload()
  // the second tap closes no other page
  await button(app, /望川国际中心/).dblclick()
  await app.expectRoute(CHECKOUT)
  await expect(button(app, /望川国际中心/)).toBeVisible()
  await expect(button(app, /订单备注/)).toContainText('放门口')
  await button(app, '提交订单').tap()
  await app.expectRoute(CASHIER)
  const orders = await (await mallOf(app, page, origin)).orders()
  expect(orders).toMatchObject([[{ reciver_addr: expect.stringContaining('望川国际中心'), order_message: '放门口' }]])
})

test('whoever looks around after their session has ended finds the checkout as they left it', async ({ app, page }) => {
  await app.signIn('pages/tabs/center')
  await app.open(`/${CHECKOUT}?goods_id=242601&buynum=1`)
  await button(app, /花坞北里/).tap()
  await button(app, /望川国际中心/).tap()
  await button(app, /订单备注/).tap()
  await page.getByRole('textbox', { name: '订单备注' }).fill('放门口')
  await page.getByRole('button', { name: '确认' }).tap()
  await page.waitForLoadState('networkidle')
  await app.sandbox('end-session')
  await button(app, '提交订单').tap()
  await app.expectRoute('app/authorize/miniLogin')
  await page.goBack()
  await expect(app.top.getByText('登录后查看订单金额')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).tap()
  await signInAgain(app)
  await expect(button(app, /望川国际中心/)).toBeVisible()
  await expect(button(app, /订单备注/)).toContainText('放门口')
})

test('whoever was signed out meanwhile goes on after the sign-in, and an order whose answer is lost is made once', async ({
  app,
  page,
  origin,
}) => {
  await open(page, origin, `${CHECKOUT}?goods_id=242601&buynum=1`)
  await expect(button(app, /花坞北里/)).toBeVisible()
  await page.waitForLoadState('networkidle')
  await app.sandbox('end-session')
  await button(app, '提交订单').tap()
  await signInAgain(app)
  await expect(button(app, /花坞北里/)).toBeVisible()

  await page.route(
    /op=buy_step2$/,
    async route => {
      await route.fetch()
      await route.fulfill({ status: 504, body: '<html>504 Gateway Time-out</html>' })
    },
    { times: 1 },
  )
  await button(app, '提交订单').tap()
  await expect(page.getByText('订单可能已经提交')).toBeVisible()
  await page.getByRole('button', { name: '查看订单' }).tap()
  await app.expectRoute('app/mall/page/orderList')
  expect(await (await mallOf(app, page, origin)).orders()).toHaveLength(1)
})
