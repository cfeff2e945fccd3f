import { beforeEach, describe, expect, it, vi } from 'vitest'
import { fakeServices, offline } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { parseUrl, push, replace } from '@/utils/router'
import { dueOf, rememberPayment } from '@/domain/payment/launchedPayments'
import { openCheckstand, openPayment, type PaymentOrder } from './openPayment'
import { getOrderPayMethods } from '@/domain/payment/payMethods'

vi.mock('@/utils/router', async original => ({
  ...(await original<typeof import('@/utils/router')>()),
  push: vi.fn(),
  replace: vi.fn(),
}))

const toCashier = { code: 200, data: { is_jump_cashier: true, pay_type: '8' } }
let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.clearAllMocks()
  services = fakeServices({ [$api.getOrderPayMethods]: toCashier })
})

/** The page that was opened, with its query in any order. */
function opened(how: typeof push | typeof replace) {
  const [route] = vi.mocked(how).mock.calls[0] ?? []
  const [path, query] = parseUrl(route ?? '').split('?')
  return { page: path?.split('/').at(-1), query: Object.fromEntries(new URLSearchParams(query)) }
}

describe('openPayment', () => {
  it('opens the cashier with all that a mall order needs there', async () => {
    const order: PaymentOrder = {
      kind: 'mall',
      yuan: '19.90',
      orderSn: 'O1',
      paySn: 'P1',
      orderId: 7,
      isPeriod: false,
      deposit: true,
      firstOrder: '0',
    }
    expect(await openPayment(order)).toBe('cashier')
    expect(services.asked($api.getOrderPayMethods)).toEqual([{ financeCode: '', orderSource: '01', payMoney: 1990 }])
    expect(opened(push)).toEqual({
      page: 'payment-list',
      query: {
        orderType: 'mall',
        pageType: 'mall',
        isVrProduct: 'false',
        pintuan: 'false',
        pay_sn: 'P1',
        order_sn: 'O1',
        order_id: '7',
        isPeriod: 'false',
        order_amount: '1990',
        first_order: '0',
        recommendPayType: '8',
        deposit: 'true',
      },
    })
  })

  it('opens the cashier in place of the checkout of a local order', async () => {
    const order: PaymentOrder = { kind: 'shop', fen: 2970, orderSn: 'L1', financeCode: 'CX001', hasGroup: 1 }
    await openPayment(order, { cashier: 'replace' })
    expect(services.asked($api.getOrderPayMethods)).toEqual([
      { financeCode: 'CX001', orderSource: '02', payMoney: 2970 },
    ])
    expect(opened(replace)).toEqual({
      page: 'payment-list',
      query: {
        orderType: 'shop',
        order_sn: 'L1',
        order_amount: '2970',
        finance_code: 'CX001',
        hasGroup: '1',
        recommendPayType: '8',
      },
    })
  })

  it.each<[answer: string, reply: object]>([
    ['says no', { code: 200, data: { is_jump_cashier: false } }],
    ['refuses', { code: 4001, data: { is_jump_cashier: true } }],
    ['does not answer', offline],
  ])('opens the checkstand when the payment service %s', async (_, reply) => {
    services.answers[$api.getOrderPayMethods] = reply
    const order: PaymentOrder = { kind: 'mallVr', yuan: 0.29, orderSn: 'V1', insurancePolicyNumber: 'insurance' }
    expect(await openPayment(order, { checkstand: 'replace' })).toBe('checkstand')
    expect(opened(replace)).toEqual({
      page: 'checkstand',
      query: { price: '29', paySn: 'V1', orderSn: 'V1', pageType: 'mallVr', insurancePolicyNumber: 'insurance' },
    })
  })

  it('asks about a payment that may have gone through before cards can pay the order again', async () => {
    rememberPayment(dueOf({ orderSn: 'O1', paySn: 'P1' }), 7)
    rememberPayment(dueOf({ orderSn: 'O3', paySn: 'P3', deposit: true }), 8)
    const pay = (orderSn: string, paySn: string) => openPayment({ kind: 'mall', yuan: 1, orderSn, paySn })
    // O2 is paid together with O1; of O3 the deposit has been paid, and now the rest is due
    expect([await pay('O1', 'P1'), await pay('O2', 'P1'), await pay('O3', 'P3')]).toEqual([
      'checkstand',
      'checkstand',
      'cashier',
    ])

    const payHere = vi.fn()
    await openPayment({ kind: 'mallVr', yuan: 1, orderSn: 'O1', paySn: 'P1' }, { checkstand: payHere })
    expect(payHere).not.toHaveBeenCalled()
  })

  it('sends no request for an order that cards cannot pay, and opens the page that the caller names', async () => {
    const payHere = vi.fn()
    await openPayment({ kind: 'mallVr', yuan: 1, orderSn: 'V1' }, { byCard: false, checkstand: payHere })
    expect(payHere).toHaveBeenCalledTimes(1)
    expect(services.calls).toEqual([])
    expect(push).not.toHaveBeenCalled()
  })

  it('opens the checkstand at once for what only it can pay', () => {
    openCheckstand({ kind: 'appointment', yuan: 19.99, orderSn: 'R1' })
    expect(opened(push).query).toEqual({ price: '1999', paySn: 'R1', orderSn: 'R1', pageType: 'appointment' })
  })
})

it('asks for the ways to pay an amount in whole fen', async () => {
  await getOrderPayMethods({ pay_money: 1990.7, order_source: '01' })
  expect(services.asked($api.getOrderPayMethods)[0]).toMatchObject({ payMoney: 1990, financeCode: '' })
})
