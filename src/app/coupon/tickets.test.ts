import { expect, it } from 'vitest'
import { storeTicket, voucherTicket } from './tickets'

it.each([
  ['10.00', '10'],
  ['12.50', '12.5'],
  ['12.05', '12.05'],
  [8, '8'],
])('writes a voucher of %s yuan as %s', (voucher_price, face) =>
  expect(voucherTicket({ voucher_t_id: 1, voucher_price, voucher_limit: 99 })).toMatchObject({
    face,
    conditions: ['满99.00元可用'],
  }),
)

it.each([
  ['8.5', 1, { face: '8.5', unit: '折', conditions: ['满100元可用', '最高抵扣50元'] }],
  ['0', 1, { face: '折扣券', unit: '', conditions: ['无门槛', '最高抵扣50元'] }],
  [30, 2, { face: '30', unit: undefined, conditions: ['满100元可用'] }],
  [0, 2, { face: '0', unit: undefined, conditions: ['无门槛'] }],
])('writes a coupon of %s, kind %s', (templateValue, templateType, ticket) =>
  expect(
    storeTicket({
      couponCode: 'A',
      templateValue,
      templateType,
      minConsumption: '满100元可用',
      maxDiscoun: '最高抵扣50元',
    }),
  ).toMatchObject(ticket),
)
