import { expect, test } from './app'

test('a doctor is asked, paid, judged, and the money asked back once', async ({ app, page }) => {
  await app.signIn('app/onlineInquiries/onlineQDoctorDetail?doctor_code=V8004')
  await app.top.getByRole('button', { name: '向医生问诊' }).click()
  const other = page.getByRole('dialog', { name: /小程序/ })
  for (const step of ['图文问诊', '支付', '医生接诊', '结束问诊'])
    await other.getByRole('button', { name: step }).click()
  await other.getByRole('button', { name: '返回Tavro宠物' }).click()

  await app.signIn('app/onlineInquiries/inquiriesOrder')
  const order = app.top.locator('article').first()
  await order.getByRole('button', { name: '问诊评价' }).click()
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await expect(order.getByRole('button', { name: '问诊评价' })).toHaveCount(0)

  await order.getByRole('button', { name: '申请退款' }).click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrderRefund')
  await app.top.getByRole('button', { name: /退款原因/ }).click()
  await page.getByRole('radio', { name: '其他' }).click()
  await app.top.getByRole('button', { name: '确认提交' }).click()
  await app.expectRoute('app/onlineInquiries/inquiriesOrder')
  await expect(order).toContainText('退款审核')
})
