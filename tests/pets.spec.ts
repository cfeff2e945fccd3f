import type { Page } from '@playwright/test'
import { type App, expect, test } from './app'

const button = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })

/** A message shows; the next tap then is no double tap. */
async function says(page: Page, text: string) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.waitForTimeout(500)
}

const pixels =
  'iVBORw0KGgoAAAANSUhEUgAAAAoAAAAKCAIAAAACUFjqAAAAFUlEQVR42mP8v8+GATdgYsALRqo0AG3HAg0I2BUdAAAAAElFTkSuQmCC'
const blurred = Buffer.from(pixels, 'base64')
const sharp = Buffer.concat([blurred, Buffer.alloc(4000)])

/** Takes a photo of a nose; the first time the app explains what it needs the camera for. */
async function shoot(app: App, page: Page, buffer: Buffer, isFirst = false) {
  const chooser = page.waitForEvent('filechooser')
  await button(app, '点击拍摄').tap()
  if (isFirst) await page.getByRole('button', { name: '去设置' }).tap()
  await (await chooser).setFiles({ name: 'nose.png', mimeType: 'image/png', buffer })
}

test('a new owner adds a cat, corrects it, and takes it out again', async ({ app, page }) => {
  await app.signIn('pages/tabs/index', '13800000002')
  await app.top.getByRole('button', { name: '添加宠物', exact: true }).first().tap()
  await app.expectRoute('app/pet/petInfo/edit')
  const name = app.top.getByRole('textbox', { name: '宠物姓名' })

  await name.fill('   ')
  await button(app, '保存').tap()
  await says(page, '请填写宠物姓名')
  await name.fill('小 满')

  await button(app, /^品种/).tap()
  await app.expectRoute('app/pet/petVariety')
  await button(app, '请输入宠物品种进行搜索').tap()
  await app.top.getByRole('textbox').fill('短毛')
  await button(app, '英国短毛猫').tap()
  await app.expectRoute('app/pet/petInfo/edit')
  await expect(button(app, /^品种/)).toContainText('英国短毛猫')

  // another kind has other breeds; any sooner this would be a double tap
  await page.waitForTimeout(500)
  await app.top.getByRole('radio', { name: '狗狗' }).tap()
  await expect(button(app, /^品种/)).toContainText('请选择')
  await app.top.getByRole('radio', { name: '猫咪' }).tap()
  await button(app, /^品种/).tap()
  // one among the popular breeds, the other in the list, which may come later
  await expect(button(app, '田园猫')).toHaveCount(2)
  // a finger on the first letter brings back the head of the list, which hides the letters
  await button(app, '田园猫').last().scrollIntoViewIfNeeded()
  const letters = app.top.getByRole('navigation', { name: '字母索引' })
  await letters.getByText('top').hover()
  await page.mouse.down()
  await expect(button(app, '请输入宠物品种进行搜索')).toBeInViewport()
  await page.mouse.up()
  await expect(letters).toHaveCount(0)
  await expect(app.top.getByText('top', { exact: true })).toHaveCount(0)
  await button(app, '布偶猫').first().tap()
  await button(app, /^宠物出生/).tap()
  await button(app, '完成').tap()
  await app.top.getByRole('radio', { name: '女' }).tap()
  await button(app, '保存').tap()
  await says(page, '请选择是否绝育')
  await app.top.getByRole('radio', { name: '否', exact: true }).tap()

  // the pet is saved, only its list does not come: trying again must not add a second one
  await app.sandbox('fail', { path: 'pet/list-new', times: 1, as: 'error' })
  await button(app, '保存').dblclick()
  await page.getByRole('button', { name: '重试' }).tap()
  await app.expectRoute('pages/tabs/index')
  await expect(app.top.getByRole('region', { name: '我的宠物' })).toContainText('小满')
  const pets = app.top.getByRole('region', { name: '我的宠物' }).locator('[aria-pressed]')
  await expect(pets).toHaveCount(1)

  await app.top.getByText('小满').tap()
  await app.expectRoute('app/pet/preventive/health-manage')
  await button(app, '编辑').tap()
  await name.fill('小满满')
  await button(app, '保存').tap()
  await app.expectRoute('app/pet/preventive/health-manage')
  await expect(button(app, '小满满')).toBeVisible()

  await button(app, '编辑').tap()
  await button(app, '彻底删除宠物').tap()
  await page.getByRole('button', { name: '不删除' }).tap()
  await page.waitForTimeout(600)
  await button(app, '彻底删除宠物').tap()
  await page.getByRole('button', { name: '删除', exact: true }).tap()
  await expect(app.top.getByText('还没有添加宠物')).toBeVisible()
})

/** Fills the editor in for a new pet. */
async function describePet(app: App) {
  await app.top.getByRole('textbox', { name: '宠物姓名' }).fill('小满')
  await button(app, /^品种/).tap()
  await button(app, '布偶猫').first().tap()
  await button(app, /^宠物出生/).tap()
  await button(app, '完成').tap()
  await app.top.getByRole('radio', { name: '女' }).tap()
  await app.top.getByRole('radio', { name: '否', exact: true }).tap()
}

test('a photo is cut out for a pet, by an iPhone with iOS 15 as well', async ({ app, page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(CanvasRenderingContext2D.prototype, 'roundRect'))
  await app.signIn('app/pet/petInfo/edit')
  const chooser = page.waitForEvent('filechooser')
  await button(app, '宠物头像').tap()
  await page.getByRole('button', { name: '去设置' }).tap()
  await (await chooser).setFiles({ name: 'cat.png', mimeType: 'image/png', buffer: blurred })
  const frame = page.getByRole('dialog', { name: '裁剪图片' })
  await frame.getByRole('button', { name: '确定' }).tap()
  await expect(frame).toHaveCount(0)
})

test('a pet whose answer is lost comes once', async ({ app, page }) => {
  await app.signIn('app/pet/petInfo/edit', '13800000002')
  await describePet(app)

  // neither the answer nor the list arrives, so that the next try has to look first
  await app.sandbox('fail', { path: 'addScrmPetInfoForMini', times: 1, as: 'lost' })
  await app.sandbox('fail', { path: 'pet/list-new', times: 1, as: 'error' })
  await button(app, '保存').tap()
  await says(page, '操作可能已经成功')
  await button(app, '保存').tap()
  await app.expectRoute('pages/tabs/index')
  const pets = app.top.getByRole('region', { name: '我的宠物' }).locator('[aria-pressed]')
  await expect(pets).toHaveCount(1)
})

test('no page denies a new pet as long as the list that it is in cannot be read', async ({ app, page }) => {
  await app.signIn()
  await app.top.getByText('糯米').tap()
  await button(app, '添加').tap()
  await app.expectRoute('app/pet/petInfo/edit')
  await describePet(app)
  await app.sandbox('fail', { path: 'pet/list-new', times: 9, as: 'error' })
  await button(app, '保存').tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '返回' }).tap()
  await app.expectRoute('app/pet/preventive/health-manage')
  await expect(button(app, '重新加载')).toBeVisible()

  await button(app, '返回').tap()
  const pets = app.top.getByRole('region', { name: '我的宠物' })
  await expect(pets).toContainText('宠物资料没有加载出来')
  await app.sandbox('fail', {})
  await pets.getByText('点这里重新加载').tap()
  await expect(pets).toContainText('小满')
  await expect(pets.locator('[aria-pressed]')).toHaveCount(3)
})

test('health records are added, changed and deleted, and all pages agree on them', async ({ app, page }) => {
  await app.signIn('app/pet/preventive/health-manage')
  const weight = button(app, /^体重/)
  await expect(weight).toContainText('4.2')
  await weight.tap()
  await app.expectRoute('app/pet/record/physical')
  await expect(app.top.getByRole('article')).toHaveCount(2)

  await button(app, '添加记录').tap()
  await button(app, '确定').tap()
  await says(page, '请完善信息')
  await app.top.getByRole('textbox', { name: '体重' }).fill('4.5')
  // the record is kept, only the answer never comes
  await app.sandbox('fail', { path: 'create-or-update-record', times: 1, as: 'lost' })
  await button(app, '确定').tap()
  await says(page, '添加成功')
  await expect(app.top.getByRole('article')).toHaveCount(3)
  await expect(app.top.getByRole('article').first()).toContainText('4.5')

  await button(app, '编辑').first().tap()
  await app.top.getByRole('textbox', { name: '体重' }).fill('4,6')
  await app.sandbox('fail', { path: 'create-or-update-record', times: 1, as: 'refusal', message: '体重有误' })
  await button(app, '确定').tap()
  await says(page, '体重有误')
  await button(app, '确定').tap()
  await says(page, '编辑成功')
  await button(app, '返回').tap()
  await expect(weight).toContainText('4.6')

  await weight.tap()
  await button(app, '删除').first().tap()
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await says(page, '已删除')
  await button(app, '返回').tap()
  await expect(weight).toContainText('4.2')

  // a rabies shot has no number in a series, and a name of its own
  await button(app, /^免疫 建议/).tap()
  await expect(button(app, '编辑')).toHaveCount(0)
  await button(app, '添加记录').tap()
  await button(app, /^疫苗类型/).tap()
  await app.top.getByRole('radio', { name: '狂犬疫苗', exact: true }).tap()
  await expect(button(app, /^疫苗次数/)).toHaveCount(0)
  await button(app, /^产品名称/).tap()
  await app.top.getByRole('searchbox').fill('新疫苗')
  await button(app, '添加').tap()
  await page.reload()
  await expect(button(app, /^疫苗类型/)).toContainText('狂犬疫苗')
  await button(app, '确定').tap()
  await says(page, '添加成功')
  await expect(app.top.getByRole('article').first()).toContainText('新疫苗')
})

test('a record that is being written goes to no other pet', async ({ app, page }) => {
  await app.signIn()
  await button(app, '可乐').tap()
  await expect(button(app, '可乐')).toHaveAttribute('aria-pressed', 'true')
  await page.evaluate(() => void (location.hash = '/app/pet/record/physical?type=weight'))
  await app.expectRoute('app/pet/record/physical')
  await button(app, '添加记录').tap()
  await app.top.getByRole('textbox', { name: '体重' }).fill('11.8')
  // the app then starts with the user's first pet
  await page.reload()
  await expect(app.top.getByText('可乐')).toBeVisible()
  await button(app, '确定').tap()
  await says(page, '添加成功')
  await expect(app.top.getByRole('article')).toHaveCount(2)
  await expect(app.top.getByRole('article').first()).toContainText('11.8')
})

test('a lost pet is reported, and a stranger finds it by its nose', async ({ app, page }) => {
  await app.signIn('app/pet/pet-lose-prevent')
  await button(app, /^糯米/).tap()
  await app.expectRoute('app/pet/petNose')
  await shoot(app, page, blurred, true)
  await says(page, '没有拍清鼻纹')
  for (const taken of [1, 2, 3]) {
    await page.waitForTimeout(600)
    await shoot(app, page, sharp)
    await expect(button(app, '查看照片')).toHaveCount(taken)
  }
  await button(app, '确定录入').tap()
  await page.getByRole('button', { name: '点击查看' }).tap()
  await app.expectRoute('app/pet/petCardId')

  await button(app, '走失报案').tap()
  await button(app, '提交信息').tap()
  await says(page, '请选择失踪日期')
  await button(app, /^失踪日期/).tap()
  await button(app, '完成').tap()
  await button(app, /^失踪地点/).tap()
  await button(app, '完成').tap()
  await page.reload()
  await expect(button(app, /^失踪地点/)).toContainText('北京')
  await button(app, '提交信息').tap()
  await app.expectRoute('app/pet/petRegisterDetail')
  await expect(app.top.getByText('13800000001')).toBeVisible()

  await app.signIn('app/pet/petNoseDiscern?id=1', '13800000002')
  await shoot(app, page, sharp)
  await button(app, '开始识别').tap()
  await app.expectRoute('app/pet/pet-lose-list')
  await button(app, /^糯米/).tap()
  await app.expectRoute('app/pet/petRegisterDetail')
  await expect(app.top.getByText('138****0001')).toBeVisible()
  // whoever changes the address does not become the owner
  await page.goto(page.url().replace(/&readOnly=true/, ''))
  await page.reload()
  await expect(app.top.getByText('138****0001')).toBeVisible()
  await expect(button(app, '爱宠已回家')).toHaveCount(0)
})

test('a pet that its owner calls somebody else’s does not become theirs when the mark fails', async ({ app }) => {
  await app.signIn('app/merge/pets')
  await app.sandbox('slow', { path: 'scrm/syncPet', times: 1, wait: 1000 })
  await app.sandbox('fail', { path: 'scrm/syncPet', times: 1, as: 'refusal' })
  await button(app, '不是我的').last().tap()
  await expect(button(app, '是我的')).toBeVisible()
  await button(app, '完成合并').tap()
  await expect(app.top.getByText('小糯米')).toBeVisible()
  await app.top.getByRole('tab', { name: '狗' }).tap()
  await expect(button(app, '是我的')).toBeVisible()
})

test('a prescription drug leads over pet and disease to a prescription and into the checkout', async ({
  app,
  page,
}) => {
  const place = {
    fullname: '望川国际中心',
    location: { lat: 39.9967, lng: 116.4805 },
    ad_info: { adcode: '110105' },
  }
  await page.addInitScript(value => localStorage.setItem('store.cityInfo.positionCity', value), JSON.stringify(place))
  await app.signIn('pages/tabs/mall')
  await app.top.getByRole('tab', { name: /同城商品/ }).tap()
  await button(app, '驱虫药品').tap()
  await button(app, '常备药品').tap()
  const drug = app.top.locator('.column .goods-info').filter({ hasText: '处方药' }).first()
  await drug.getByRole('button', { name: '加入购物车' }).tap()
  await button(app, '去结算').tap()
  await app.expectRoute('app/goods/prescription/index')

  await button(app, '开处方').tap()
  await says(page, '请维护宠物体重信息')
  const weight = app.top.getByRole('textbox', { name: '当前体重' })
  await weight.fill('4.125')
  await button(app, '开处方').tap()
  await says(page, '请输入数字，仅支持2位小数')
  await weight.fill('4.2')
  await button(app, '开处方').tap()
  await says(page, '请选择药品的治疗疾病')
  await button(app, '+其他').first().tap()
  await app.top.getByRole('searchbox').or(app.top.getByPlaceholder('请输入线下已确诊的疾病名称')).fill('中耳')
  // the list of all diseases has this one, too, and goes when the search begins
  await expect(app.top.locator('.found button')).toHaveCount(1)
  await button(app, '中耳炎').tap()
  await expect(app.top.getByRole('button', { name: '中耳炎', pressed: true })).toBeVisible()
  await button(app, '开处方').tap()
  await says(page, '请查看并勾选知情同意书')
  await app.top.getByRole('checkbox').tap()
  await button(app, '开处方').tap()
  await page.getByRole('button', { name: '去开处方' }).tap()

  await app.expectRoute('app/goods/prescription/prescribe')
  await expect(app.top.getByText('正在开处方')).toBeVisible()
  await app.sandbox('time', { seconds: 30 })
  await expect(app.top.getByText('电子处方')).toBeVisible()
  await expect(app.top.getByText('中耳炎').last()).toBeVisible()
  await button(app, '去结算').tap()
  await app.expectRoute('app/local/shops/submit')
})

test('each shelf of the category page keeps its own goods, whatever answers come late', async ({ app, page }) => {
  await app.signIn('app/mall/category/index?id=3')
  const names = app.top.locator('.goods-pane:visible h3, .goods-pane:visible .name')
  await expect(names.first()).toBeVisible()
  const tab = (name: string) => app.top.getByRole('tab', { name })
  await tab('猫草薄荷').tap()
  await expect(names.first()).toContainText('猫草')

  await app.sandbox('slow', { path: 'getTagClassGoods', times: 1, wait: 1500 })
  await tab('罐头湿粮').tap()
  await tab('猫草薄荷').tap()
  await page.waitForTimeout(2000)
  await expect(names.first()).toContainText('猫草')
  await tab('罐头湿粮').tap()
  await expect(names.first()).toContainText('罐')
  await expect(names.filter({ hasText: '猫草' })).toHaveCount(0)
})

test('a shelf goes on where the user is, page after page', async ({ app, page }) => {
  await app.signIn('app/mall/category/index?id=1')
  const asked: string[] = []
  page.on('request', request => {
    const { searchParams } = new URL(request.url())
    if (searchParams.get('op') === 'getTagClassGoods') asked.push(searchParams.get('curpage')!)
  })
  const goods = app.top.locator('.goods-pane:visible article')
  await expect(goods).toHaveCount(10)
  asked.length = 0
  await goods.last().scrollIntoViewIfNeeded()
  await expect(goods).not.toHaveCount(10)
  await page.waitForTimeout(500)
  expect(asked[0]).toBe('2')
  expect(asked).not.toContain('1')
})
