import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'
import { feedback } from '@/platform/feedback'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import type { ValueCard } from '@/domain/payment/valueCards'
import { parseUrl, push, replace } from '@/utils/router'
import { afterPaying } from './afterPaying'
import { useCardPayment } from './cardPayment'

vi.mock('@/utils/router', async original => ({
  ...(await original<typeof import('@/utils/router')>()),
  push: vi.fn(),
  replace: vi.fn(),
}))

type Query = Partial<PaymentListQuery>
const digest = 'e10adc3949ba59abbe56e057f20f883e'
const cards = [{ card_id: 7, pay_amount: 500, card_number: 'NO' }] as unknown as ValueCard[]
const order: Query = { orderType: 'mall', order_sn: 'O1', pay_sn: 'P1', order_id: '7', order_amount: '1999' }

/** A request that failed with this status. */
const failed = (statusCode: number, data: unknown) => ({
  // rejects only once it is awaited
  then: (_: unknown, reject: (reason: unknown) => void) =>
    reject({ message: '', statusCode, data, response: { data } }),
})

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  services = fakeServices({
    [$api.setOrderpay]: { code: 200, data: '{"code":200,"details":{"order_id":"local"}}' },
    [$api.pinOrderPay]: { code: 200, details: { order_id: 'group' } },
    [$api.wx_xcx_pay]: { code: 200, datas: { order_id: 'goods' } },
    [$api.vr_pay_newxcx]: { code: 200, datas: { order_id: 'service' } },
  })
  restart()
})

describe('a payment with value cards', () => {
  it.each<[Query, number: string, source: string]>([
    [{ orderType: 'shop', finance_code: 'S1' }, 'local', '02'],
    [{ pintuan: 'true', isVrProduct: 'true' }, 'group', '01'],
    [{ isVrProduct: 'true' }, 'service', '01'],
    [{ isVrProduct: 'false' }, 'goods', '01'],
  ])('of %j runs under the number of its own service', async (query, order_sn, order_source) => {
    expect(await useCardPayment({ ...order, ...query })(cards, '123456')).toBe('paid')
    expect(services.asked($api.valueCardPay)).toEqual([
      {
        cards: [{ card_id: 7, pay_money: 500 }],
        finance_code: query.finance_code ?? '',
        order_sn,
        order_source,
        order_type: '03',
        pay_pwd: digest,
      },
    ])
  })

  const wrong = { code: 4012, message: '支付密码错误' }
  it.each<[string, answer: unknown, outcome: string | undefined, toast: string]>([
    ['a refusal', wrong, 'wrongPassword', '支付密码错误'],
    ['a failed request', failed(400, wrong), 'wrongPassword', '支付密码错误'],
    ['the cards', { code: 400, message: '余额不足' }, 'refused', '余额不足'],
    [
      'a payment from elsewhere',
      { code: 400, message: '订单已支付，请勿重复支付' },
      'closed',
      '订单已支付，请勿重复支付',
    ],
    ['an empty list', [], undefined, '没有收到支付结果，请重试'],
  ])('says what is wrong by %s', async (_, answer, outcome, toast) => {
    services.answers[$api.valueCardPay] = () => answer
    expect(await useCardPayment(order)(cards, '123456')).toBe(outcome)
    expect(feedback.toast?.text).toBe(toast)
  })

  it.each([
    [{ code: 400, datas: { error: '订单已支付' } }, 'closed', '订单已支付'],
    [{ code: 200, datas: null }, undefined, '发送请求失败，请稍后重试'],
  ])('without a number to pay under, %j, charges nothing and says so', async (answer, outcome, toast) => {
    services.answers[$api.wx_xcx_pay] = answer
    expect(await useCardPayment(order)(cards, '123456')).toBe(outcome)
    expect(feedback.toast?.text).toBe(toast)
    expect(services.asked($api.valueCardPay)).toEqual([])
  })

  it.each<[string, unknown]>([
    ['lost', offline],
    ['an error page', failed(504, '<html>')],
    ['a broken service', failed(500, { message: '服务开小差了' })],
  ])('goes on under the same number when its answer was %s', async (_, answer) => {
    const charge = useCardPayment(order)
    services.answers[$api.valueCardPay] = answer === offline ? offline : () => answer
    expect(await charge(cards, '123456')).toBeUndefined()
    services.answers[$api.valueCardPay] = { code: 200 }
    expect(await charge(cards, '123456')).toBe('paid')
    expect(services.asked($api.wx_xcx_pay)).toHaveLength(1)
  })

  it('charges nobody who has left, also when the number is known from an attempt before', async () => {
    const isWanted = vi.fn(() => false)
    const charge = useCardPayment(order, isWanted)
    await charge(cards, '123456')
    await charge(cards, '123456')
    expect(services.asked($api.valueCardPay)).toEqual([])
    isWanted.mockReturnValue(true)
    expect(await charge(cards, '123456')).toBe('paid')
  })
})

describe('after the payment there always is a way on', () => {
  const detail = (state: number) => ({ code: 200, orderListInfo: { state } })
  const group = (status: number) => ({ code: 200, data: { status } })

  it.each<[Query, Record<string, object>, asked: number, to: string]>([
    [{ orderType: 'shop' }, { [$api.getArriveHomeOrderDetail]: detail(22) }, 1, 'pay-success?pageType=shop'],
    [{ orderType: 'shop' }, { [$api.getArriveHomeOrderDetail]: detail(20) }, 30, 'pay-success?pageType=shop'],
    [{ orderType: 'shop' }, { [$api.getArriveHomeOrderDetail]: offline }, 1, 'pay-success?pageType=shop'],
    [{ pintuan: 'true' }, { [$api.getGroupDetail]: group(20) }, 1, 'spellDetails?pin_order_sn=O1'],
    [{ pintuan: 'true' }, { [$api.getGroupDetail]: group(10) }, 30, 'spellList'],
    [{ pintuan: 'true' }, { [$api.getGroupDetail]: offline }, 1, 'spellList'],
    [{ pageType: 'vip', isVrProduct: 'true' }, {}, 0, 'member'],
    [{ isVrProduct: 'true' }, {}, 0, 'pay-success?pageType=mallVr'],
    [{ deposit: 'true' }, {}, 0, 'pay-success?pageType=mall'],
  ])('%j with %j', async (query, answers, asked, to) => {
    vi.useFakeTimers()
    Object.assign(services.answers, answers)
    const way = afterPaying({ ...order, ...query }, () => true)
    await vi.advanceTimersByTimeAsync(31_000)
    ;(await way)()
    vi.useRealTimers()
    expect(services.calls.filter(({ path }) => path in answers)).toHaveLength(asked)
    const [route] = [...vi.mocked(push).mock.calls, ...vi.mocked(replace).mock.calls][0]!
    expect(parseUrl(route)).toContain(to)
    if (to.startsWith('pay-success')) expect(parseUrl(route)).toContain('price=19.99')
  })
})
