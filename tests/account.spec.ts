import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const field = (app: App, name: string) => app.top.getByRole('textbox', { name })
const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })

/** A message shows; the next tap then is no double tap. */
async function says(page: Page, text: string) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.waitForTimeout(500)
}

test('a changed login number signs the phone out, and the account is found under the new one', async ({
  app,
  page,
}) => {
  await app.signIn('app/center/myInfo')
  await field(app, '昵称').fill('小满')
  await button(app, '保存').tap()
  await says(page, '保存成功')
  await app.expectRoute('pages/tabs/center')

  await app.signIn('app/center/myInfo')
  await app.top.getByRole('button', { name: /登录手机号/ }).tap()
  await field(app, '换绑手机号').fill('13800000002')
  await button(app, '下一步').tap()
  await expect(page.getByText('该手机号已是其他账号的登录名')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).tap()
  await page.waitForTimeout(500)
  await field(app, '换绑手机号').fill('13800000077')
  await button(app, '下一步').tap()
  await app.expectRoute('app/center/edit-phone/captcha/index')
  // the number travels in memory
  expect(page.url()).not.toContain('13800000077')
  await field(app, '验证码').fill('023456')
  await button(app, '保存').tap()
  await says(page, '验证码错误')
  await field(app, '验证码').fill('123456')
  await button(app, '保存').tap()
  await says(page, '换绑成功')
  await app.expectRoute('pages/tabs/center')

  await app.signIn('app/center/myInfo', '13800000077')
  await expect(field(app, '昵称')).toHaveValue('小满')
})

test('no link names the number that an account moves to', async ({ app }) => {
  await app.signIn('app/center/edit-phone/captcha/index?scene=mainEdit&phone=13900000099')
  await app.expectRoute('app/center/edit-phone/main-new-phone/index')
  await expect(field(app, '换绑手机号')).toHaveValue('')
})

test('after an expired session the profile is that of whoever signs in', async ({ app }) => {
  await app.signIn('app/center/myInfo')
  await field(app, '昵称').fill('小满')
  await app.sandbox('end-session')
  await button(app, '保存').tap()
  await app.expectRoute('app/authorize/miniLogin')
  await field(app, '手机号').fill('13800000002')
  await field(app, '验证码').fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await button(app, '登录').tap()
  await app.expectRoute('app/center/myInfo')
  await expect(field(app, '昵称')).toHaveValue('新朋友')
})

test('of the numbers that hospitals know two are kept, and one makes room for another', async ({ app, page }) => {
  await app.signIn('app/center/myInfo')
  await app.top.getByRole('button', { name: /备选手机号/ }).tap()
  await app.expectRoute('app/center/edit-phone/standby/index')
  // the first number stands where the row was: a tap at once would count as the second half of a double tap
  await page.waitForTimeout(300)
  for (const name of [/备选手机号1/, /备选手机号2/, /备选手机号3/]) await app.top.getByRole('button', { name }).tap()
  await button(app, '确认保留（已选3个）').tap()
  await says(page, '仅能选择两个备选手机号')
  await app.top.getByRole('button', { name: /备选手机号1/ }).tap()
  await button(app, '确认保留（已选2个）').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await app.expectRoute('app/center/edit-phone/standby-selected/index')
  await expect(app.top.getByText('姓名：林妈妈')).toBeVisible()

  await button(app, '删除').first().tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(app.top.getByText('姓名：林妈妈')).toBeHidden()
  await button(app, '新增手机号').tap()
  await field(app, '姓名').fill('林爸爸')
  await field(app, '手机号').fill('13800000088')
  await button(app, '下一步').tap()
  await field(app, '验证码').fill('123456')
  await button(app, '保存').tap()
  await app.expectRoute('app/center/myInfo')
  await app.top.getByRole('button', { name: /备选手机号/ }).tap()
  await expect(app.top.getByText(/^姓名：/)).toHaveText(['姓名：林爸爸', '姓名：小满'])
})

test('a reload keeps the backup number that is being changed, and the way back', async ({ app, page }) => {
  await app.signIn('app/center/myInfo')
  await app.top.getByRole('button', { name: /备选手机号/ }).tap()
  await page.waitForTimeout(300)
  await app.top.getByRole('button', { name: /备选手机号1/ }).tap()
  await button(app, '确认保留（已选1个）').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await button(app, '编辑').tap()
  await field(app, '换绑手机号').fill('13800000088')
  await page.reload()
  await expect(app.top.getByText('138****0011')).toBeVisible()
  await expect(field(app, '姓名')).toHaveValue('林小满')
  await button(app, '下一步').tap()
  await app.expectRoute('app/center/edit-phone/captcha/index')
  // here the number was in memory only: the form below has it
  await page.reload()
  await expect(field(app, '换绑手机号')).toHaveValue('13800000088')
  await button(app, '下一步').tap()
  await field(app, '验证码').fill('123456')
  await button(app, '保存').tap()
  await app.expectRoute('app/center/myInfo')
})

test('a company gets its invoice: a wrong tax number is named, the document comes later', async ({ app, page }) => {
  await app.signIn('app/invoice/apply-form?order_sn=6000000000005103')
  await app.top.getByRole('radio', { name: '企业' }).tap()
  await field(app, '企业名称').fill('望川宠')
  await app.top.getByRole('button', { name: /望川宠物用品示例/ }).tap()
  await expect(field(app, '识别号')).toHaveValue('91110105MA00CDEF1X')
  // another name takes the number of the first company away, and offers companies again
  await field(app, '企业名称').fill('望川宠物')
  await expect(field(app, '识别号')).toHaveValue('')
  await app.top.getByRole('button', { name: /望川宠物用品示例/ }).tap()
  await expect(field(app, '识别号')).toHaveValue('91110105MA00CDEF1X')
  await field(app, '识别号').fill('9111')
  await button(app, '确认').tap()
  await says(page, '表单校验有误')
  await expect(app.top.getByRole('alert')).toHaveText(['请填写正确的纳税人识别号', '请输入电子邮箱'])
  await field(app, '识别号').fill('91110105MA00CDEF1X')
  await field(app, '电子邮箱').fill('lin@mail.example.com')
  await button(app, '确认').tap()
  await app.expectRoute('app/invoice/detail')
  await expect(app.top.getByText('开票申请已提交')).toBeVisible()

  await app.sandbox('time', { minutes: 1 })
  await page.reload()
  await expect(app.top.getByText('点击查看发票文件')).toBeVisible()
  await button(app, '发送至邮箱').tap()
  await page.getByRole('textbox', { name: '邮箱地址' }).fill('lin@mail.example.com')
  await page.getByRole('button', { name: '发送', exact: true }).tap()
  await says(page, '发送成功')
})

test('an account is closed with a reason, which counts only once the service has it, and kept after all', async ({
  app,
  page,
}) => {
  await page.clock.install()
  await app.signIn('app/center/help')
  await app.top.getByRole('button', { name: '注销帐号' }).tap()
  await expect(app.top.getByRole('button', { name: /申请注销帐号 \d+s/ })).toBeDisabled()
  await page.clock.runFor(62_000)
  await app.top.getByRole('button', { name: '申请注销帐号' }).tap()
  await app.expectRoute('app/rule/off-reason')
  await page.clock.runFor(1000)
  await app.sandbox('fail', { path: 'customer-api/user/logout', as: 'refusal', message: '有未完成的订单', times: 1 })
  await button(app, '提交').tap()
  await expect(page.getByText('有未完成的订单')).toBeVisible()
  await app.expectRoute('app/rule/off-reason')
  await page.clock.runFor(1000)
  await button(app, '提交').tap()
  await expect(app.top.getByText('已提交申请')).toBeVisible()
  // on a later day a second application is refused, but the first one can still be withdrawn
  await app.signIn('app/center/help')
  await app.top.getByRole('button', { name: '注销帐号' }).tap()
  await app.top.getByRole('button', { name: /已提交过注销申请/ }).tap()
  await page.clock.runFor(1000)
  await button(app, '我不想注销了').tap()
  await expect(page.getByText('取消注销成功')).toBeVisible()
  await page.clock.runFor(2000)
  await app.expectRoute('app/center/help')
})

test('after a lost answer the pages show what holds, and no change is spent twice', async ({ app, page }) => {
  const lose = (path: string) => app.sandbox('fail', { path, as: 'lost', times: 1 })
  await app.signIn('app/center/deposit-pay-verify-set')
  const levels = app.top.getByRole('switch')
  await lose('protocol/signed')
  await levels.first().tap()
  await page.getByRole('button', { name: '确定修改' }).tap()
  await says(page, '操作可能已经成功')
  await expect(levels.first()).not.toBeChecked()
  await expect(app.top.getByText('您本月最多还能修改2次')).toBeVisible()

  await levels.nth(1).tap()
  await lose('protocol/signed')
  await button(app, '我已阅读，确认签署').tap()
  await page.getByRole('button', { name: '确定修改' }).tap()
  await app.expectRoute('app/center/deposit-pay-verify-set')
  await expect(levels.nth(1)).toBeChecked()
  await expect(app.top.getByText('您本月最多还能修改1次')).toBeVisible()

  await app.signIn('app/rule/off-reason')
  await lose('customer-api/user/logout')
  await button(app, '提交').tap()
  await says(page, '注销申请可能已经提交')
  await button(app, '我不想注销了').tap()
  await says(page, '取消注销成功')
})

test('the owner says who and what the records of hospitals are', async ({ app, page }) => {
  await app.signIn('app/center/my-setting')
  await app.top.getByRole('button', { name: '宠物合并' }).tap()
  await app.top.getByRole('button', { name: '不是我' }).last().tap()
  await button(app, '确认').tap()
  await app.top.getByRole('radio', { name: '林满' }).tap()
  await page.waitForTimeout(500)
  await button(app, '确认').tap()
  await expect(app.top.getByText('您的性别')).toBeVisible()
  await app.top.getByRole('radio', { name: '女' }).tap()
  await page.waitForTimeout(500)
  await button(app, '确认').tap()
  await app.expectRoute('app/merge/pets')

  // two records of 可乐 become one, 豆包 belongs to somebody else
  const same = app.top.getByRole('button', { name: /^可乐/ })
  await same.last().tap()
  await same.first().tap()
  await button(app, '合 并').tap()
  await app.top.getByRole('radio', { name: '3岁', exact: true }).tap()
  await expect(same).toHaveCount(1)
  await button(app, '不是我的').tap()
  await expect(button(app, '是我的')).toBeVisible()
  await page.waitForTimeout(500)
  await button(app, '完成合并').tap()
  await expect(app.top.getByRole('button', { name: /^小糯米/ })).toBeVisible()
  await page.waitForTimeout(500)
  await button(app, '完成合并').tap()
  await app.expectRoute('pages/tabs/center')
})

test('a scanned code pays its order, and signs another terminal in', async ({ app, page }) => {
  const heard = async (sid: string) =>
    (await app.sandbox<{ messages: { type: string; userMobile?: string }[] }>('terminal', { sid })).messages

  await app.signIn(`app/center/wechatPay?scene=${encodeURIComponent(encodeURIComponent('5105;T9;m'))}`)
  await page.getByRole('button', { name: '支付', exact: true }).tap()
  await expect(app.top.getByText('付款成功')).toBeVisible()
  await expect.poll(() => heard('T9')).toEqual([{ type: 'progress' }, { type: 'success' }])
  await page.reload()
  await expect(app.top.getByText('订单己取消/己支付，请勿重复操作')).toBeVisible()

  await app.signIn('app/authorize/login?val=T1')
  await button(app, '同意').tap()
  await expect(app.top.getByText('登录成功')).toBeVisible()
  // who the user is goes out with their consent only
  expect(await heard('T1')).toEqual([{ type: 'ing' }, expect.objectContaining({ userMobile: '13800000001' })])
})

test('an address outside of the shop’s area cannot be chosen, one within goes with the order', async ({
  app,
  page,
}) => {
  await app.signIn('app/local/area/select-area')
  await field(app, '请输入您的地址').fill('花坞')
  await app.top.locator('.place-row').first().tap()
  await app.signIn('app/local/area/mall-area-list')
  await expect(app.top.getByText('超出配送范围的地址')).toBeVisible()
  await expect(app.top.getByRole('button', { name: /河湾里小区/ })).toHaveCount(0)
  await app.top.getByRole('button', { name: /望川国际中心/ }).tap()
  const kept = await page.evaluate(() => localStorage.getItem('orderArea') ?? '')
  expect(kept).toContain('北京市 北京市 朝阳区望川国际中心')
})
