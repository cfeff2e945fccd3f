import { subject } from '../core'
import { findSku } from '../data/goods'
import { needsPrescription } from '../data/shops'

interface CartLine {
  sku_id: unknown
  num: number
}

export default subject({
  /** Which goods of a cart need a prescription that the user does not have yet. */
  'POST /order-api/order/prescribe-check': ({ body }) => {
    const lines = (Array.isArray(body.skus) ? body.skus : []) as CartLine[]
    const drugs = lines.filter(({ sku_id }) => {
      const sku = findSku(sku_id)
      return sku && needsPrescription(sku.spu)
    })
    return { consult_order_sn: '', skus: drugs }
  },
})
