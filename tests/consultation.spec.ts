import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name })

/** What happens in the mini program, until the user comes back. */
async function inMiniProgram(page: Page, steps: string[]) {
  const other = page.getByRole('dialog', { name: /小程序/ })
  // The steps are clicked strictly in order, and the button that leads back is added at the end,
  // so callers list only what happens in between.
  for (const step of [...steps, '返回Tavro宠物']) await other.getByRole('button', { name: step }).click()
}

/** The first free time of a return visit in the second week; all doctors may have the same day off. */
async function findFreeTime(app: App) {
  // This locator is resolved at each use, so after another day is clicked it means the first free
  // time of that day.
  const time = app.top.getByRole('radio', { name: /^\d+:\d\d-/, disabled: false }).first()
  const days = app.top.getByRole('radiogroup', { name: '日期' }).getByRole('radio')
  // The index counts from zero, so 7 is the eighth day on offer, the first one of the second week.
  let day = 7
  do {
    await days.nth(day++).click()
    // isVisible answers at once without waiting, so the day's result, whether free, full or none,
    // must be on screen before the loop decides.
    await expect(app.top.getByText(/复诊号源数|已约满|暂无可预约/)).toBeVisible()
  } while (!(await time.isVisible()))
  return time
}

/**
 * The call still takes effect, but the page never hears of it. It holds for one call only, so set
 * it right before the action that is meant to lose its answer.
 */
const loseAnswer = (app: App, path: string) => app.sandbox('fail', { path, as: 'lost', times: 1 })

test('a doctor is asked, paid, judged, and the money asked back once', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/onlineQDoctorDetail?doctor_code=V8004')
  await button(app, '向医生问诊').click()
  await inMiniProgram(page, ['图文问诊', '支付', '医生接诊', '结束问诊'])

  await app.signIn('app/onlineInquiries/inquiriesOrder')
  const order = app.top.locator('article').first()
  await order.getByRole('button', { name: '问诊评价' }).click()
  // Names match as substrings by default; exact keeps longer ones such as '确认提交' out.
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await expect(order.getByRole('button', { name: '问诊评价' })).toHaveCount(0)

  await order.getByRole('button', { name: '申请退款' }).click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrderRefund')
  await button(app, /退款原因/).click()
  await page.getByRole('radio', { name: '其他' }).click()
  await button(app, '确认提交').click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrder')
  await expect(order).toContainText('退款审核')
})

test('a newcomer without a pet asks for free and says how it was', async ({ app, page }) => {
  await app.signIn('pages/tabs/index', '13800000002')
  await app.top.getByText('问医生', { exact: true }).click()
  await expect(button(app, /免费义诊/)).toContainText('义诊剩余3次')
  await button(app, /免费义诊/).click()
  await inMiniProgram(page, ['提交问诊', '医生接诊', '结束问诊'])
  // The free consultation just held has used up one of the three.
  await expect(button(app, /免费义诊/)).toContainText('义诊剩余2次')

  await app.signIn('pages/tabs/center', '13800000002')
  await app.top.getByText('我的问诊', { exact: true }).click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrder')
  await button(app, '问诊评价').click()
  await page.getByRole('radio', { name: '满意', exact: true }).click()
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await expect(button(app, '问诊评价')).toHaveCount(0)
  // The reload shows that the rating was stored and not just hidden on the page. '已完成' is awaited
  // first, because a list still loading has no rating button either.
  await page.reload()
  await expect(app.top.getByText('已完成')).toBeVisible()
  await expect(button(app, '问诊评价')).toHaveCount(0)
})

test('an expired prescription is renewed, and its medicines are bought once', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/onlinePrescription?prescription_code=CF300000000112')
  await expect(app.top.getByText('处方已过72小时有效期')).toBeVisible()
  await button(app, '续方复购').click()
  await app.expectRoute('app/onlineInquiries/continuePrescriptionApply')
  await expect(app.top.getByRole('checkbox', { name: /瑞安 处方止咳糖浆/, checked: true })).toBeVisible()
  await app.top.getByText('请阅读').click()
  await button(app, '提交申请').click()
  await page.getByRole('button', { name: '确认续方' }).click()
  await app.expectRoute('app/onlineInquiries/prescriptionApplyDetail')
  await expect(app.top.getByText('待审核')).toBeVisible()

  // The application is still pending until the sandbox clock moves on; the reload then fetches its
  // new state.
  await app.sandbox('time', { minutes: 1 })
  await page.reload()
  await button(app, '查看处方').click()
  // a tap right after the one that opened the page is dropped
  await page.waitForTimeout(500)
  await button(app, '药品配送').click()
  // the first prescription's address may be an old one
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await app.expectRoute('app/local/shops/submit')
  await button(app, '提交订单').click()
  await app.expectRoute('app/center/payment/payment-list')
  await app.top.getByLabel('支付密码').fill('123456')
  await button(app, /^储值卡支付/).click()
  await app.expectRoute(/pay-success|paySuccess/)

  await app.signIn('app/onlineInquiries/centerConsultation?pageType=affairs')
  const renewed = app.top.locator('article').filter({ hasText: '续方' }).first()
  await expect(renewed).toContainText('已完成')
  await renewed.getByRole('button', { name: '查看处方' }).click()
  // The renewed prescription now leads to its order, so the medicines cannot be bought from it
  // again.
  await button(app, '查看订单').click()
  await app.expectRoute('app/local/order/orderDetail')
})

test('a visit is followed by another one online, which is held once', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/historyCaseList')
  await app.top.getByRole('checkbox', { name: /急性肠胃炎/ }).click()
  await button(app, '下一步').click()
  await app.expectRoute('app/onlineInquiries/checkRevisit')
  await expect(app.top.getByRole('radio', { name: /苏晴/ })).toBeChecked()
  const time = await findFreeTime(app)
  // A label like '9:00-9:30' gives '9:00', padded to '09:00', the form by which the booking is
  // found in the list below.
  const start = (await time.textContent())!.trim().split('-')[0]!.padStart(5, '0')
  const doctors = app.top.getByRole('radiogroup', { name: '医生' })
  // The doctor's name has to be read now, as booking leaves this page.
  const doctor = await doctors.getByRole('radio', { checked: true }).locator('b').textContent()
  await time.click()
  // Two quick clicks must still make a single booking, which the count of 1 below proves.
  await button(app, '确认预约').dblclick()
  await app.expectRoute('app/onlineInquiries/centerConsultation')
  const booked = app.top
    .locator('article')
    .filter({ hasText: `${start}-` })
    .filter({ hasText: doctor! })
  await expect(booked).toHaveCount(1)
  await booked.getByRole('button', { name: '取消预约' }).click()
  // The card behind the dialog has a button of the same name, so the search is limited to the
  // dialog.
  await page.getByRole('alertdialog').getByRole('button', { name: '取消预约' }).click()
  await expect(booked).toContainText('已取消')

  await button(app, '进入问诊').click()
  await inMiniProgram(page, ['开始复诊', '支付', '医生接诊', '医生开处方', '结束问诊'])
  await expect(button(app, '进入问诊')).toHaveCount(0)
  await app.top.getByText('药事服务').click()
  await expect(button(app, '药品配送').first()).toBeVisible()
})

test('a booking belongs to the visit that it follows, also after a reload, and to no other one', async ({
  app,
  page,
}) => {
  await app.signIn('app/onlineInquiries/historyCaseList')
  await app.top.getByRole('checkbox', { name: /急性肠胃炎/ }).click()
  await button(app, '下一步').click()
  await app.expectRoute('app/onlineInquiries/checkRevisit')
  await page.reload()
  const pets = app.top.getByRole('group', { name: '选择宠物' }).getByRole('button')
  // Even after the reload the page knows which visit is followed: its pet is the single choice and
  // cannot be changed.
  await expect(pets).toHaveCount(1)
  await expect(pets).toBeDisabled()

  const time = await findFreeTime(app)
  // Keep the label as text: findFreeTime's locator skips disabled times, so once this one is
  // blocked it would point to a different time.
  const text = (await time.textContent())!.trim()
  await time.click()
  await page.reload()
  await expect(app.top.getByRole('radio', { name: text })).toBeChecked()
  await loseAnswer(app, 'appointment/create')
  // Start listening before the click and await afterwards, otherwise the request could be gone
  // before anyone waits for it.
  const sent = page.waitForRequest(/appointment\/create/)
  await button(app, '确认预约').click()
  expect((await sent).postDataJSON()).toMatchObject({ third_org_id: '1002', third_reg_id: /^R/ })
  await page.getByRole('button', { name: '留在此页' }).click()
  // Without an answer the page cannot know whether the booking was made, so it marks the time as
  // possibly taken and blocks it against a second try.
  await expect(app.top.getByRole('radio', { name: text })).toContainText('可能已预约')
  await expect(app.top.getByRole('radio', { name: text })).toBeDisabled()

  await app.open('app/onlineInquiries/hospitalList?pageType=returnVisit')
  await app.top.locator('.hospital-row').first().click()
  await app.expectRoute('app/onlineInquiries/checkRevisit')
  // Reached through the hospital list there is no earlier visit, so the pet is free to choose and
  // the organisation 1002 must not linger in the address.
  await expect(pets.first()).toBeEnabled()
  expect(page.url()).not.toContain('1002')
})

test('after a lost answer orders, visits and requests show what holds', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/inquiriesOrder')
  // Matches by the cancel button, so the order drops out of this locator once it is cancelled. The
  // next one goes by position and keeps pointing to the same card.
  const unpaid = app.top.getByRole('article').filter({ has: page.getByRole('button', { name: '取消订单' }) })
  const cancelled = app.top.getByRole('article').nth(1)
  await expect(cancelled).toContainText('待支付')
  await loseAnswer(app, 'order/cancel')
  await unpaid.getByRole('button', { name: '取消订单' }).click()
  await page.getByRole('button', { name: '是', exact: true }).click()
  await expect(cancelled).toContainText('已取消')
  await expect(unpaid).toHaveCount(0)

  const free = app.top.getByRole('article').filter({ hasText: '在线咨询' }).first()
  await loseAnswer(app, 'evaluate/create')
  await free.getByRole('button', { name: '问诊评价' }).click()
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await expect(free.getByRole('button', { name: '问诊评价' })).toHaveCount(0)
  await expect(page.getByRole('button', { name: '提交', exact: true })).toHaveCount(0)

  const ended = app.top.getByRole('article').filter({ hasText: '线上复诊' }).first()
  await ended.getByRole('button', { name: '申请退款' }).click()
  await button(app, /退款原因/).click()
  await page.getByRole('radio', { name: '其他' }).click()
  await loseAnswer(app, 'refund/apply')
  await button(app, '确认提交').click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrder')
  await expect(ended).toContainText('退款审核')

  await app.open('app/onlineInquiries/centerConsultation')
  const visit = app.top.getByRole('article').filter({ has: page.getByRole('button', { name: '取消预约' }) })
  await expect(visit.first()).toBeVisible()
  // count does not wait either, hence the visibility check before it. With 3 open visits, 2 must
  // remain after the cancellation.
  const count = await visit.count()
  await loseAnswer(app, 'appointment/cancel')
  await visit.first().getByRole('button', { name: '取消预约' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消预约' }).click()
  await expect(visit).toHaveCount(count - 1)

  await app.open('app/onlineInquiries/continuePrescriptionApply?pet_id=P2002&prescription_code=CF300000000112')
  await app.top.getByText('请阅读').click()
  await loseAnswer(app, 'renew/apply')
  await button(app, '提交申请').click()
  await page.getByRole('button', { name: '确认续方' }).click()
  await page.getByRole('button', { name: '查看申请' }).click()
  await app.expectRoute('app/onlineInquiries/prescriptionApplyList')
  await expect(app.top.getByText('待审核')).toHaveCount(2)
})

test('a cart gets one prescription, although the page was loaded again and the answer was lost', async ({
  app,
  page,
}) => {
  let requests = 0
  // Counts the calls that leave the page, whatever becomes of their answers.
  page.on('request', request => void (request.url().endsWith('/order/prescribe') && requests++))
  const shop = { finance_code: 'CW0101', shop_name: '花坞店', shoppingCart: [{ sku_id: 231501, num: 1 }] }
  // The script runs before the page's own code on each load, so the cart is there from the start
  // and again after the reload.
  await page.addInitScript(value => localStorage.setItem('store.localMall.shopsList', value), JSON.stringify([shop]))
  await app.signIn('app/goods/prescription/index?finance_code=CW0101')
  await app.top.getByRole('textbox', { name: '当前体重' }).fill('4.2')
  const disease = app.top.getByRole('button', { name: /肠胃炎|气管炎/ }).first()
  await disease.click()
  await page.reload()
  // Weight and illness were entered before the reload and must come back from what the page has
  // kept.
  await expect(app.top.getByRole('textbox', { name: '当前体重' })).toHaveValue('4.2')
  await expect(disease).toHaveAttribute('aria-pressed', 'true')

  await app.top.getByRole('checkbox').click()
  await loseAnswer(app, 'order/prescribe')
  await button(app, '开处方').click()
  await page.getByRole('button', { name: '去开处方' }).click()
  await page.getByRole('button', { name: '留在此页' }).click()
  await page.waitForTimeout(500)
  // The second try must not send another request: the first may have gone through, so the page
  // offers to stay once more.
  await button(app, '开处方').click()
  await page.getByRole('button', { name: '留在此页' }).click()

  await app.sandbox('time', { seconds: 30 })
  await page.waitForTimeout(500)
  await button(app, '开处方').click()
  await app.expectRoute('app/goods/prescription/prescribe')
  await expect(app.top.getByText('电子处方')).toBeVisible()
  // Three taps on the button, one request: the prescription opened at the end is the one whose
  // answer was lost.
  expect(requests).toBe(1)
})
