import { expect, it } from 'vitest'
import { medicalFacts, serviceFacts } from './accounts'

const amountsOf = ({ figures }: { figures: [string, string][] }) => figures.map(([, amount]) => amount)

it.each([
  [1, ['-', '-']],
  [2, ['19000.00', '10.50']],
  [3, ['-', '10.50']],
  [4, ['-', '10.50']],
])('tells what the insurance pays in state %i', (insurance_order_state, amounts) => {
  const account = { insurance_order_state, insurance_unused_quota: 1900000, insurance_used_quota: 1050 }
  expect(amountsOf(medicalFacts(account))).toEqual(amounts)
})

it('tells what a health card pays, also after its end', () => {
  const account = { service_unused_quota: 8800, service_used_quota: 1200, service_accumulate_quota: 10000 }
  expect(amountsOf(serviceFacts({ ...account, vip_card_state: 1, service_freeze_quota: 0 }))).toEqual([
    '88.00',
    '12.00',
    '0.00',
  ])
  expect(amountsOf(serviceFacts({ ...account, vip_card_state: 0 }))).toEqual(['-', '12.00', '–'])
})
