import { expect, it } from 'vitest'
import { deliveryCheckout, skuList } from './delivery'

it('buys the parts of a set as one set, and nothing without an address', () => {
  const part = { medicine_name: 'a', sale_num: 9, parent_sku_id: 7, parent_sku_detail: { sale_num: 2 } }
  const medicines = [
    { ...part, sku_id: 1 },
    { ...part, sku_id: 2 },
    { sku_id: 3, medicine_name: 'b', sale_num: 3 },
  ]
  expect(skuList(medicines)).toBe('7|2,3|3')
  const prescription = { prescription_code: 'c', prescription_status: 3, prescription_type: 1, order_sn: '1' }
  const place = { address: '花坞街', address_id: 1, lat: '39', lng: '', receiver: '林', phone_number: '1' }
  expect(deliveryCheckout({ ...prescription, prescription_medicines: medicines }, place, 'CW1')).toBeUndefined()
})
