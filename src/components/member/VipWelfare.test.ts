/*
 * Checks the welfare of a health card: what is listed, how coupons are claimed, and what remains
 * when the service fails. The fake list and the fake claim share the set `claimed`, so a claim
 * that is accepted changes what the next list says. Tests replace single answers to make one of
 * the two fail while the other goes on working.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import type { Page } from '@/platform/pages'
import { useRootStore, useVipStore } from '@/store'
import { fakeServices, restart } from '@/store/fakeServices'
import VipWelfare from './VipWelfare.vue'
// opened at a tap; loaded here, so that no test waits for it
import './WelfareSheet.vue'

const LIST = '/customer-api/vip/card/welfare_list'
const CLAIM = '/order-api/card/equity-receive'

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  const claimed = new Set<unknown>()
  services = fakeServices({
    // A function, so that each request sees the claims made by then: the status is 1 while
    // `claimed` is empty and 2 after the first claim.
    [LIST]: () => ({
      code: 200,
      paid_data: [
        {
          type: 5,
          name: '到店礼券',
          state: 0,
          coupon_list: [{ coupon_id: 7, coupon_name: '洗护券', status: claimed.size + 1 }],
        },
        { type: 8, name: '空礼券', state: 0, coupon_list: [] },
      ],
      free_data: [
        { type: 1, name: '商城券', state: 0, store_vouchers: [] },
        { type: 2, name: '升级券', state: 0, coupon_list: [{ coupon_id: 8, status: 1 }] },
      ],
    }),
    [CLAIM]: data => {
      claimed.add(data.id)
      return { code: 200 }
    },
  })
  restart()
  useRootStore().USER_LOGIN({ token: 't', userId: 'U1', wechatMobile: '138' })
  useVipStore().SET_VIP_CARD_INFO({ order_sn: 'current', vip_card_state: 1 })
})

/**
 * The component looks for its page by injection, so a page that counts as shown is provided.
 */
async function open(props: InstanceType<typeof VipWelfare>['$props'] = {}) {
  const page = { phase: 'shown', listeners: new Map() } as Page
  const welfare = mount(VipWelfare, { props, global: { provide: { [PAGE as symbol]: page } } })
  await flushPromises()
  return welfare
}

// Type 8 is named even with an empty `coupon_list`, while type 1 with no vouchers is left out. The
// pattern also fixes the order, paid levels before free ones.
it('speaks only of levels with coupons, and of no upgrade coupons on the first level', async () => {
  const text = (await open()).text()
  expect(text).toMatch(/到店礼券.*空礼券.*升级券/)
  expect(text).not.toContain('商城券')
  expect((await open({ userData: { level_id: 1 } })).text()).not.toContain('升级券')
})

it('claims once from the card that it shows, and only what the service accepts counts as claimed', async () => {
  const welfare = await open({ pageType: 'vertical', orderSn: 'chosen' })
  // Clicks twice without waiting in between, as a double tap does. The button is looked up once,
  // so both clicks hit the same element.
  const tap = async (name: string) => {
    const button = welfare.findAll('button').find(button => button.text() === name)!
    void button.trigger('click')
    await button.trigger('click')
  }
  await tap('待领取')
  // the sheet's code comes first
  await vi.waitUntil(() => welfare.text().includes('洗护券'), 10_000)

  // Kept so that the claim can succeed after the two refusals.
  const accept = services.answers[CLAIM]
  // the client hands the one over like an answer, and rejects for the other
  for (const [code, message] of [
    [4001, '今天的已经领完'],
    [403, '健康卡已失效'],
  ]) {
    services.answers[CLAIM] = { code, message }
    await tap('领取')
    await vi.waitUntil(() => feedback.toast?.text === message)
    // A tap during a running claim is dropped, so the next round must wait until the button is
    // free again.
    await vi.waitUntil(() => !welfare.find('[aria-busy]').exists())
  }

  services.answers[CLAIM] = accept
  await tap('领取')
  await vi.waitUntil(() => welfare.find('.voucher-card button').text() === '查看')
  expect(feedback.toast?.text).toBe('领取成功')
  // Three rounds with two clicks each give three requests, not six.
  expect(services.asked(CLAIM)).toMatchObject(Array(3).fill({ order_sn: 'chosen' }))
  // each try shows what then holds
  expect(services.asked(LIST)).toEqual(Array(4).fill({ order_sn: 'chosen' }))
})

it('shows a claimed coupon as claimed though the list cannot be loaded anew', async () => {
  const welfare = await open({ pageType: 'vertical' })
  await welfare.find('button').trigger('click')
  await vi.waitUntil(() => welfare.text().includes('洗护券'), 10_000)
  // From here the new status 2 cannot come from the service; the component must remember the
  // accepted claim itself.
  services.answers[LIST] = { code: 500 }
  await welfare.find('.voucher-card button').trigger('click')
  await vi.waitUntil(() => welfare.find('.voucher-card button').text() === '查看')
  expect(welfare.find('[aria-busy]').exists()).toBe(false)
})

it('leaves nothing of a card below another one whose list does not come', async () => {
  const welfare = await open({ pageType: 'vertical', orderSn: 'first' })
  expect(welfare.text()).toContain('到店礼券')
  services.answers[LIST] = { code: 500 }
  await welfare.setProps({ orderSn: 'second' })
  await flushPromises()
  expect(welfare.text()).toBe('')
  // asking again for the card that is shown takes nothing away
  await welfare.setProps({ orderSn: 'first' })
  // The list still answers 500, so this text can only come from what the first card loaded before.
  await flushPromises()
  expect(welfare.text()).toContain('到店礼券')
})
