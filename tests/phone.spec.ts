import type { Page } from '@playwright/test'
import { expect, test } from './app'

const GOODS = 'app/mall/page/goodsDetail'

/** Lets the app find itself on an Android phone, opened by a link. Answers with a way to open further links. */
async function phone(page: Page, link?: string) {
  await page.addInitScript(url => {
    const listeners: ((event: { url: string }) => void)[] = []
    const isReload = Boolean(history.state)
    const promise = (name: string) => ({ name, rtype: 'promise' })
    const texts: string[] = []
    Object.assign(window, {
      androidBridge: {},
      pagesBehindStartPicture: texts,
      openLink: (url: string) => listeners.forEach(listener => listener({ url })),
      Capacitor: {
        PluginHeaders: [
          { name: 'App', methods: [promise('getLaunchUrl'), { name: 'addListener' }, promise('removeListener')] },
          { name: 'SplashScreen', methods: [promise('hide')] },
        ],
        nativePromise: async (plugin: string) => {
          if (plugin === 'SplashScreen') texts.push(document.querySelector('.page')?.textContent ?? '')
          return url ? { url } : undefined
        },
        nativeCallback: (_plugin: string, _method: string, { eventName }: { eventName: string }, listener: never) => {
          if (eventName !== 'appUrlOpen') return
          listeners.push(listener)
          // the phone tells the link that started the app to the first listener
          if (url && !isReload) setTimeout(listener, 50, { url })
        },
      },
    })
  }, link)
  return (url: string) => page.evaluate(url => (window as never as { openLink(url: string): void }).openLink(url), url)
}

test('a link opens its page, from a cold start and while another page is open', async ({ app, page }) => {
  const openLink = await phone(page, `tavro://${GOODS}?goods_id=200101`)
  await app.open()
  await app.expectRoute(GOODS)
  await expect(app.top.getByRole('button', { name: '加入购物车' })).toBeVisible()
  // the phone's own word of the same link opens nothing more
  await page.waitForTimeout(100)
  await expect(page.locator('.page')).toHaveCount(1)

  await openLink('tavro://app/center/help?from=%E9%93%BE%E6%8E%A5')
  await app.expectRoute('app/center/help')
  await expect(page).toHaveURL(/help\?from=%E9%93%BE%E6%8E%A5$/)
  await openLink('tavro://app/nowhere')
  await app.expectRoute('app/center/help')
  await page.goBack()
  await app.expectRoute(GOODS)
})

test('a link to a tab that is open is read, one without a page closes nothing, and none opens by itself again', async ({
  app,
  page,
}) => {
  const openLink = await phone(page, 'tavro://app/center/help')
  await app.open()
  await app.expectRoute('app/center/help')
  await openLink(`tavro://${GOODS}?goods_id=200101`)
  await app.expectRoute(GOODS)
  // the phone has ended the web view in the background, and still names the link when it starts over
  await page.reload()
  await app.expectRoute(GOODS)
  // or one that was tapped meanwhile, of which the ended web view has heard nothing
  await phone(page, 'tavro://app/center/my-setting')
  await page.reload()
  await app.expectRoute('app/center/my-setting')
  await page.goBack()
  await app.expectRoute(GOODS)
  // a tap on the same link a minute later counts
  await page.evaluate(now => (Date.now = () => now + 60_000), Date.now())
  await openLink('tavro://app/center/my-setting')
  await app.expectRoute('app/center/my-setting')
  await page.goBack()
  await app.expectRoute(GOODS)
  await openLink('tavro://')
  await openLink('tavro://?from=sms')
  await openLink('tavro://app/center/help')
  await app.expectRoute('app/center/help')
  await expect(page.locator('.page')).toHaveCount(2)

  await openLink('tavro://pages/tabs/center')
  await app.expectRoute('pages/tabs/center')
  await openLink('tavro://pages/tabs/mall')
  await app.expectRoute('pages/tabs/mall')
  await openLink('tavro://pages/tabs/center?scene=DL2026001')
  await app.expectRoute('app/coupon/getCoupon')
  await expect(app.top.getByText('新朋友洗护券').first()).toBeVisible()
  // the other tabs keep what they show
  await expect(page.locator('[data-route="pages/tabs/mall"]')).toHaveCount(1)
  // nor does the tab repeat it when the web view starts over
  await page.goBack()
  await app.expectRoute('pages/tabs/center')
  await page.reload()
  await expect(app.top.locator('.tab-bar')).toBeVisible()
  await expect(page).toHaveURL(/center$/)
})

test('the start picture stays until the first page stands', async ({ app, page }) => {
  await phone(page)
  await app.open('app/center/help')
  const behind = () => page.evaluate(() => (window as never as Record<string, string[]>).pagesBehindStartPicture)
  await expect.poll(behind).toEqual([expect.stringContaining('帮助')])
})

test("no page ends under the phone's own bars", async ({ app, page, context, browserName }) => {
  test.skip(browserName !== 'chromium', 'no other browser can be told that the phone has bars')
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 40, bottom: 48 } })
  const ends = {
    // a list, and one that scrolls in an area of its own
    'app/coupon/hos-list?code=SC10001': '已经到底了',
    'app/mall/page/secondsKill-fixed-id': '没有更多了',
    // a bar at the bottom, fixed or sticky
    'app/mall/page/buyStep1?goods_id=200101&buynum=1': '提交订单',
    'app/local/shops/goods-details?id=2002&skuId=200201&finance_code=CW0101': '联系商家',
    'pages/tabs/center': '首页',
    // lies on its side, with the bars at its left and right
    'app/webbox/index1': '返回',
  }
  await app.signIn('app/center/help')
  for (const [address, text] of Object.entries(ends)) {
    await app.open(address)
    await app.expectRoute(address.split('?')[0]!)
    const end = app.top.getByText(text).or(app.top.getByLabel(text)).last()
    await page.mouse.move(180, 400)
    await expect(async () => {
      await page.mouse.wheel(0, 5000)
      const { y, height } = (await end.boundingBox({ timeout: 500 }))!
      expect(y, address).toBeGreaterThanOrEqual(40)
      expect(y + height, address).toBeLessThanOrEqual(812 - 48)
    }).toPass()
  }
})
