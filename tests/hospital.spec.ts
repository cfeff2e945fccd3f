import { expect, test } from './app'

const HEALTH = 'pages/tabs/hospital'

test('a pet owner finds a doctor who suits the pet', async ({ app, page }) => {
  await app.open(`/${HEALTH}`)
  const button = (name: string | RegExp) => app.top.getByRole('button', { name })
  const doctors = app.top.getByRole('article')
  await expect(doctors).toHaveCount(5)

  await button('异宠').tap()
  await expect(doctors).toHaveCount(2)
  for (const doctor of await doctors.all()) await expect(doctor).toContainText('异宠')

  // what is only tried out changes nothing
  await button('筛选').tap()
  await button('猫咪').tap()
  await button('重置').tap()
  await button('关闭').tap()
  await expect(doctors).toHaveCount(2)

  await button('筛选').tap()
  await button('内科').tap()
  await button('确认').tap()
  await expect(doctors).toHaveCount(5)
  await expect(doctors.first()).toContainText('内科')
  await button('综合排序').tap()
  await button('价格低到高').tap()
  await expect(doctors.first()).toContainText('图文/¥10')

  const end = app.top.getByText('没有更多了')
  await expect(async () => {
    await app.top.getByText(/上滑加载更多|没有更多了/).scrollIntoViewIfNeeded({ timeout: 1000 })
    await expect(end).toBeVisible({ timeout: 500 })
  }).toPass()
  const all = await doctors.count()
  expect(all).toBeGreaterThan(5)
  await doctors.last().tap()
  await app.expectRoute('app/onlineInquiries/onlineQDoctorDetail')
  await page.goBack()
  await expect(doctors.last()).toBeInViewport()
  await expect(doctors).toHaveCount(all)
})

test('a free consultation begins after the sign-in and goes on where it was left', async ({ app, page }) => {
  await app.open(`/${HEALTH}`)
  const ask = app.top.getByRole('button', { name: '免费问诊' })
  const program = page.getByRole('dialog')
  /** later than a double tap */
  const tapAgain = async () => {
    await page.waitForTimeout(500)
    await ask.tap()
  }
  await ask.tap()
  await app.expectRoute('app/authorize/miniLogin')
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800000001')
  await app.top.getByRole('textbox', { name: '验证码' }).fill('123456')
  await app.top.getByText('我已阅读并同意').tap()
  await app.top.getByRole('button', { name: '登录', exact: true }).tap()

  await expect(program).toContainText('/app/inquiriesOrder/submit?type=1&doctor_code=')
  await app.sandbox('consult')
  await program.getByRole('button', { name: '返回Tavro宠物' }).tap()
  await tapAgain()
  await expect(program).toContainText('/app/chat/chat?groupId=g')
  await program.getByRole('button', { name: '返回Tavro宠物' }).tap()

  await app.sandbox('doctors-off-duty')
  await tapAgain()
  await page.getByRole('button', { name: '不用了' }).tap()
  await app.expectRoute(HEALTH)
})

test('the hospitals nearby come back after a failure', async ({ app }) => {
  await app.sandbox('fail', { path: '/personalized-api/hospital/list', as: 'error' })
  await app.open(`/${HEALTH}`)
  await expect(app.top.getByText('附近的医院没有加载出来')).toBeVisible()
  await app.sandbox('fail')
  await app.top.getByRole('button', { name: '重试' }).tap()
  await app.top.getByRole('button', { name: /进入$/ }).first().tap()
  await app.expectRoute('app/hospital/hospital-info')
})

test('a quick filter gives way to the one that follows it', async ({ app, page }) => {
  const asked: { hospitalType: number; tags: string[] }[] = []
  page.on('request', request => {
    if (request.url().includes('/personalized-api/hospital/list')) asked.push(request.postDataJSON())
  })
  await app.open('app/health/hospitals/index')
  const button = (name: string | RegExp) => app.top.getByRole('button', { name })
  await button('驱虫疫苗').tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ hospitalType: 0, tags: ['驱虫', '疫苗'] })
  await button('医院类型').tap()
  await page.getByRole('radio', { name: '社区医院' }).tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ hospitalType: 3, tags: [] })
  await expect(button('驱虫疫苗')).toHaveAttribute('aria-pressed', 'false')

  await button('绝育体检').tap()
  await button('医院类型').tap()
  await page.getByRole('radio', { name: '不限' }).tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ hospitalType: 0, tags: [] })
})

test('no distance shows as long as nobody knows where the user is', async ({ app, page }) => {
  await page.addInitScript(() => localStorage.setItem('sandboxPermissions', '{"scope.userLocation":false}'))
  for (const route of [
    'app/health/hospitals/index',
    'app/appointment/order-doc?type=doc',
    'app/hospital/praise-hos',
    'app/hospital/doctor-list',
  ]) {
    await app.open(route)
    await expect(app.top.getByRole('article').nth(2)).toBeVisible()
    await expect(app.top.getByText(/\dkm|距离最近/)).toHaveCount(0)
  }
})
