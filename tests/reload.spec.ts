import { expect, test } from './app'

test('a reload loses nothing that was typed or chosen, until it is sent or given up', async ({ app, page }) => {
  const button = (name: string | RegExp) => app.top.getByRole('button', { name })
  const field = (name: string) => app.top.getByRole('textbox', { name })

  await app.signIn('app/center/help-center/feedback')
  await field('意见反馈').fill('希望能看到更多医生')
  await page.reload()
  await expect(field('意见反馈')).toHaveValue('希望能看到更多医生')
  await button('提交').tap()
  await expect(page.getByText('提交成功')).toBeVisible()
  await app.signIn('app/center/help-center/feedback')
  await expect(field('意见反馈')).toHaveValue('')

  await app.signIn('pages/tabs/index')
  await button('添加宠物').first().tap()
  await app.expectRoute('app/pet/petInfo/edit')
  await field('宠物姓名').fill('小满')
  await button(/^品种/).tap()
  await app.expectRoute('app/pet/petVariety')
  await expect(button('布偶猫').first()).toBeVisible()
  await page.reload()
  await button('布偶猫').first().tap()
  await app.expectRoute('app/pet/petInfo/edit')
  await expect(button(/^品种/)).toContainText('布偶猫')
  await expect(field('宠物姓名')).toHaveValue('小满')

  // whoever goes back without saving begins anew
  await page.waitForTimeout(600)
  await button('返回').tap()
  await app.expectRoute('pages/tabs/index')
  await app.open('/app/pet/petInfo/edit')
  await expect(field('宠物姓名')).toHaveValue('')
})
