import { expect, it } from 'vitest'
import { findSku, initialChoice, skuKey } from '@/domain/goods/skuKey'
import { checkoutRoute, readBuyStep1Query, readBuyStepVr1Query, serviceCheckoutRoute } from '.'

it('reads a purchase as it was written, and what was left out as usual', () => {
  const { query } = checkoutRoute({ goods_id: 200101, buynum: 2, isSpell: true, gid: 7001, cycle_num: undefined })
  expect(query).toEqual({ goods_id: '200101', buynum: '2', isSpell: 'true', gid: '7001' })
  expect(readBuyStep1Query(query)).toMatchObject({
    cart_id: '200101|2',
    isSpell: true,
    gid: '7001',
    ifcart: 0,
    power_id: '0',
    cycle_num: 0,
  })
  const service = serviceCheckoutRoute({ goods_id: 250101, buynum: 1, is_agreement: 1, isSpell: false })
  expect(service.query).toEqual({ goods_id: '250101', buynum: '1', is_agreement: '1' })
  expect(readBuyStepVr1Query(service.query)).toMatchObject({ isSpell: false, is_agreement: 1, original_buy: 0 })
})

it.each([
  ['11|1,12|3', '11|1,12|3'],
  ['11%7C1%2C12%7C3', '11|1,12|3'],
  ['11%7C1%', '11%7C1%'],
])('takes lines written as %s', (cart_id, lines) =>
  expect(readBuyStep1Query({ cart_id, ifcart: '1', power_id: '7' })).toMatchObject({
    cart_id: lines,
    ifcart: 1,
    power_id: '0',
  }),
)

it('takes a single delivery for an ordinary purchase', () => {
  expect([undefined, '', '1', '6'].map(cycle_num => readBuyStep1Query({ cycle_num }).cycle_num)).toEqual([0, 0, 0, 6])
})

it('knows an SKU by its values, in whatever order they were tapped', () => {
  const specs = {
    spec_name: { 1: '口味', 2: '规格' },
    spec_value: { 1: { 305: '鸡肉', 306: '虾仁' }, 2: { 12: '85g', 9: '170g' } },
    goods_spec: { 305: '鸡肉', 9: '170g' },
  }
  const choice = initialChoice(specs)
  expect(choice).toEqual({ 1: '305', 2: '9' })
  expect(skuKey({ 2: 12, 1: 305 })).toBe('12|305')
  expect(findSku({ '9|305': '210101', '12|305': '210102' }, { ...choice, 2: 12 })).toBe('210102')
  expect(findSku({ '9|305': '210101' }, { ...choice, 1: '306' })).toBeUndefined()
  // goods without a choice: the mall writes empty records as lists
  expect([initialChoice({ spec_name: [], spec_value: null, goods_spec: [] }), findSku([], {})]).toEqual([{}, undefined])
})
