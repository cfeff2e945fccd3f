import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })
const says = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text }).first()).toBeVisible()

async function payByAlipay(app: App, page: Page) {
  await button(app, '立即支付').tap()
  const alipay = page.getByRole('dialog', { name: '支付宝' })
  await alipay.getByRole('button', { name: '确认付款' }).tap()
  await alipay.getByRole('button', { name: '返回Tavro宠物' }).tap()
}

test('a visit is booked once, paid and cancelled, and its time is free again', async ({ app, page }) => {
  await app.signIn('app/hospital/hospital-info?hoscode=BJ002')
  await button(app, '挂号(可约)').tap()
  await app.expectRoute('app/appointment/appointment')
  await app.top.getByRole('radio', { name: '体检' }).tap()
  const days = app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio')
  await days.nth(7).tap()
  const times = app.top.getByRole('radiogroup', { name: '预约时间' })
  await times.getByRole('radio', { name: '10:30' }).tap()
  const remark = app.top.getByRole('textbox', { name: '预约备注' })
  await remark.fill('第一次来')

  // somebody else is quicker
  await app.sandbox('fail', { path: 'reservation/create', times: 1, as: 'refusal', message: '该时段已被约走' })
  const confirm = async () => {
    await button(app, '确认预约').tap()
    await page.getByRole('button', { name: '同意并继续' }).tap()
    await page.getByRole('button', { name: '暂不使用' }).dblclick()
  }
  await confirm()
  await says(page, '该时段已被约走')
  await expect(remark).toHaveValue('第一次来')
  await expect(times.getByRole('radio', { name: '10:30' })).toBeChecked()
  await page.waitForTimeout(500)

  await confirm()
  await app.expectRoute('app/goods/checkstand')
  // left unpaid, and paid later
  await page.goBack()
  await app.expectRoute('app/center/my-order')
  const card = app.top.locator('article').filter({ hasText: '花坞分院' }).filter({ hasText: '10:30' })
  await card.getByRole('button', { name: '去支付' }).tap()
  await app.expectRoute('app/goods/checkstand')
  await payByAlipay(app, page)
  await app.expectRoute('app/center/my-order')
  await expect(card).toHaveCount(1)
  await expect(card).toContainText('待确认/已支付')

  await card.getByRole('button', { name: '取消预约' }).tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消预约' }).tap()
  await expect(card).toContainText('已取消/退款中')
  await expect(card.getByRole('button')).toHaveCount(0)
})

test('a booking whose answer is lost is not made twice, and neither is its cancellation', async ({ app, page }) => {
  await page.addInitScript(() => localStorage.setItem('regChecked', '{"name":true}'))
  await app.signIn('app/appointment/appointment?hoscode=BJ002&type=1')
  await app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').nth(7).tap()
  const time = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio', { name: '15:00' })
  await time.tap()
  await app.sandbox('fail', { path: 'reservation/create', times: 1, as: 'lost' })
  await button(app, '确认预约').tap()
  await page.getByRole('button', { name: '暂不使用' }).tap()
  await page.getByRole('button', { name: '留在此页' }).tap()
  await expect(time).toHaveCount(0)
  await page.waitForTimeout(500)
  await button(app, '确认预约').tap()
  await says(page, '请选择预约时间')

  await app.open('app/center/my-order')
  const card = app.top.locator('article').filter({ hasText: '花坞分院' }).filter({ hasText: '15:00' })
  await app.sandbox('fail', { path: 'reservation/cancel', times: 1, as: 'lost' })
  await card.getByRole('button', { name: '取消预约' }).tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消预约' }).tap()
  await expect(card).toContainText('已取消')
  await expect(card.getByRole('button')).toHaveCount(0)
})

test('while a booking is being sent, the page keeps showing what is booked', async ({ app, page }) => {
  let answer = () => {}
  await page.route('**/reservation/create', async route => {
    await new Promise<void>(done => (answer = done))
    await route.fallback()
  })
  await page.addInitScript(() => localStorage.setItem('regChecked', '{"name":true}'))
  await app.signIn('app/appointment/appointment?hoscode=BJ002&type=1')
  await app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').nth(7).tap()
  const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
  await times.filter({ hasText: '10:30' }).tap()
  const sent = page.waitForRequest('**/reservation/create')
  await button(app, '确认预约').tap()
  await page.getByRole('button', { name: '暂不使用' }).tap()
  await sent
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await times.filter({ hasText: '15:00' }).tap({ force: true })
  await expect(times.and(page.getByRole('radio', { checked: true }))).toHaveText('10:30')
  answer()
  await app.expectRoute('app/goods/checkstand')
  await page.goBack()
  await app.expectRoute('app/center/my-order')
  await expect(app.top.locator('article').filter({ hasText: '花坞分院' }).filter({ hasText: '10:30' })).toHaveCount(1)
})

test('a time that passes while the rules are read is not swapped for the next one', async ({ app, page }) => {
  const day = new Date(Date.now() + 3 * 24 * 3600_000).toISOString().slice(0, 10)
  await page.clock.install({ time: `${day}T10:25:00+08:00` })
  const duty = { workTime: [['09:00', '18:00']], halfTime: [], alreadyReg: [], generalRegResidueTotal: 5 }
  await page.route('**/doctor-on-duty-info', route => route.fulfill({ json: { code: 0, data: duty } }))
  await app.signIn('app/appointment/appointment?hoscode=BJ001&type=1')
  const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
  await expect(times.first()).toHaveText('10:30')
  await button(app, '确认预约').tap()
  await page.clock.runFor(6 * 60_000)
  await page.getByRole('button', { name: '同意并继续' }).tap()
  await page.getByRole('button', { name: '暂不使用' }).tap()
  await says(page, '该时段已被约走')
  await expect(times.first()).toHaveText('11:00')
  await expect(times.and(page.getByRole('radio', { checked: true }))).toHaveCount(0)
})

test.describe('abroad', () => {
  test.use({ timezoneId: 'America/New_York' })

  test("the days and hours are the hospital's, also on a page left open over New Year's Eve", async ({ app, page }) => {
    await page.clock.install({ time: '2026-12-31T16:40:00+08:00' })
    const duty = { workTime: [['09:00', '18:00']], halfTime: [], alreadyReg: [], generalRegResidueTotal: 5 }
    await page.route('**/doctor-on-duty-info', route => route.fulfill({ json: { code: 0, data: duty } }))
    await app.signIn('app/appointment/appointment?hoscode=BJ001&type=1')
    const day = app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').first()
    const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
    await expect(day).toHaveText(/周四\s*12-31/)
    await expect(times).toHaveText(['17:00', '17:30'])
    await page.clock.fastForward('16:00:00')
    await expect(day).toHaveText(/周五\s*01-01/)
    await expect(day).toBeChecked()
    await expect(times.first()).toHaveText('9:00')
  })
})

test('who agreed to the rules for good books once, however slow the services are', async ({ app, page }) => {
  let asked = 0
  await page.route('**/queryCategoryList', async route => {
    if (asked++) await new Promise(done => setTimeout(done, 1200))
    await route.fulfill({ json: { statusCode: 200, success: true, result: {} } })
  })
  await page.addInitScript(() => localStorage.setItem('regChecked', '{"name":true}'))
  await app.signIn('app/appointment/appointment?hoscode=BJ002&type=1')
  await app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').nth(7).tap()
  await app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio').first().tap()
  let bookings = 0
  page.on('request', request => (bookings += Number(request.url().includes('reservation/create'))))
  await button(app, '确认预约').dblclick()
  await app.expectRoute('app/goods/checkstand')
  await page.waitForTimeout(1500)
  expect(bookings).toBe(1)
})

test('a visit is booked with the doctor whose page or card led to it', async ({ app }) => {
  await app.signIn('app/hospital/hospital-info?hoscode=BJ002')
  const doctor = button(app, /周屿/)
  await doctor.tap()
  await button(app, '预约挂号').tap()
  await app.expectRoute('app/appointment/appointment')
  await expect(doctor).toHaveAttribute('aria-pressed', 'true')

  await app.signIn('app/health/experts/experts-list-section')
  await app.top.getByRole('article').filter({ hasText: '俞曼' }).getByRole('button', { name: '去挂号' }).tap()
  await app.expectRoute('app/appointment/appointment')
  await expect(button(app, /俞曼/)).toHaveAttribute('aria-pressed', 'true')
})

test('a visit that was free is not booked for a fee that its user has not seen', async ({ app, page }) => {
  let regPrice = 0
  await page.route('**/doctor/appointmentlist', route =>
    route.fulfill({
      json: { statusCode: 200, success: true, result: [{ doctorCode: 'D2006', doctorName: '苏晴', regPrice }] },
    }),
  )
  await page.addInitScript(() => localStorage.setItem('regChecked', '{"name":true}'))
  await app.signIn('app/appointment/appointment?hoscode=BJ002&type=1')
  await app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').nth(7).tap()
  const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
  await expect(times.first()).toBeChecked()
  regPrice = 60
  await button(app, '确认预约').tap()
  await says(page, '预约信息有更新，请确认后再提交')
  await expect(app.top.getByText('￥60').last()).toBeVisible()
  await page.waitForTimeout(500)
  await button(app, '确认预约').tap()
  await page.getByRole('button', { name: '暂不使用' }).tap()
  await app.expectRoute('app/goods/checkstand')
})

test('nobody else is booked in place of a chosen doctor who is off that day', async ({ app, page }) => {
  const [su, zhou] = [
    { doctorCode: 'D2006', doctorName: '苏晴', regPrice: 60 },
    { doctorCode: 'D2007', doctorName: '周屿', regPrice: 30 },
  ]
  let plan = [su, zhou]
  await page.route('**/doctor/appointmentlist', route =>
    route.fulfill({ json: { statusCode: 200, success: true, result: plan } }),
  )
  const duty = { workTime: [['09:00', '18:00']], halfTime: [], alreadyReg: [], generalRegResidueTotal: 5 }
  await page.route('**/doctor-on-duty-info', route => route.fulfill({ json: { code: 0, data: duty } }))
  const booked: string[] = []
  await page.route('**/reservation/create', route => {
    const { doctor_code, start_time } = route.request().postDataJSON()
    booked.push(`${doctor_code} ${start_time}`)
    return route.fulfill({ json: { code: 400, message: '该时段已被约走' } })
  })
  await page.addInitScript(() => localStorage.setItem('regChecked', '{"name":true}'))
  await app.signIn('app/appointment/appointment?hoscode=BJ002&type=1')
  const days = app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio')
  const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
  await button(app, /周屿/).tap()
  await days.nth(3).tap()
  await expect(times.first()).toBeChecked()

  plan = [su]
  await days.nth(4).tap()
  await expect(button(app, /周屿/)).toHaveCount(0)
  await expect(times.first()).toHaveText('9:00')
  await button(app, '确认预约').tap()
  await says(page, '请选择预约时间')

  plan = [su, zhou]
  await days.nth(3).tap()
  await expect(times.first()).toBeChecked()
  await page.waitForTimeout(500)
  await button(app, '确认预约').tap()
  await page.getByRole('button', { name: '暂不使用' }).tap()
  await says(page, '该时段已被约走')
  expect(booked).toEqual(['D2007 9:00'])
})

test('a longer service lets go of a time that is too short for it', async ({ app, page }) => {
  await app.signIn('app/appointment/appointment?hoscode=BJ001&type=2')
  await app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio').nth(6).tap()
  const times = app.top.getByRole('radiogroup', { name: '预约时间' }).getByRole('radio')
  await app.top.getByRole('radio', { name: '贴心服务' }).tap()
  await page.getByRole('button', { name: '知道了' }).tap()
  await times.filter({ hasText: '11:30' }).tap()
  await app.top.getByRole('radio', { name: '美容' }).tap()
  await expect(times.filter({ hasText: '11:30' })).toHaveCount(0)
  await expect(times.first()).toBeChecked()
})

test('a family doctor is bought, given to a pet, and asked to arrange a visit', async ({ app, page }) => {
  await app.signIn('app/pet/home-doctor/introduce/index')
  await button(app, /立即购买/).tap()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /立即购买/ })
    .dblclick()
  await app.expectRoute('app/goods/checkstand')
  await payByAlipay(app, page)
  await expect(app.top).not.toHaveAttribute('data-route', 'app/goods/checkstand')

  await app.open('app/pet/home-doctor/home-doctor-list/index')
  await button(app, '立即激活').first().tap()
  await button(app, '绑定宠物，立即激活').tap()
  const sheet = page.getByRole('dialog', { name: '绑定宠物' })
  await sheet.getByRole('button', { name: /可乐/ }).tap()
  await sheet.getByRole('button', { name: '确认' }).tap()
  await expect(app.top.getByText('进行中')).toBeVisible()

  await app.top.getByRole('tab', { name: '绿色通道' }).tap()
  await button(app, '申请').tap()
  await app.top.getByRole('radio', { name: '手术预约' }).tap()
  await button(app, /期望医院/).tap()
  await app.top.locator('article').first().getByRole('button').first().tap()
  await app.expectRoute('app/pet/home-doctor/green-channel-apply/index')
  await button(app, /期望时间/).tap()
  await page.getByRole('button', { name: '完成' }).tap()
  const wish = app.top.getByRole('textbox', { name: '申请描述' })
  await wish.fill('右后腿跛行')
  await button(app, '提交申请').tap()
  await says(page, '请输入申请描述，不少于10个字')
  await wish.fill('右后腿跛行三天了，想约骨科手术评估')
  await page.waitForTimeout(500)
  await button(app, '提交申请').dblclick()
  await app.expectRoute('app/pet/home-doctor/green-channel-detail/index')
  await expect(app.top.getByText('待处理')).toBeVisible()

  await page.goBack()
  await app.expectRoute('app/pet/home-doctor/doctor-service/index')
  await app.top.getByRole('tab', { name: '绿色通道' }).tap()
  await expect(app.top.getByText('剩余0次')).toBeVisible()
})
