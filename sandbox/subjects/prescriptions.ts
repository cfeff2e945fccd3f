import { pageOf, subject } from '../core'
import { findSku } from '../data/goods'
import { findPrescription, prescribedIn, prescriptionsOf } from '../data/prescriptions'
import { needsPrescription } from '../data/shops'

interface CartLine {
  sku_id: unknown
  num: number
}

export default subject({
  /** Which goods of a cart need a prescription, and the consultation that they have one from. */
  'POST /order-api/order/prescribe-check': ({ user, body }) => {
    const lines = (Array.isArray(body.skus) ? body.skus : []) as CartLine[]
    const drugs = lines.filter(({ sku_id }) => {
      const sku = findSku(sku_id)
      return sku && needsPrescription(sku.spu)
    })
    return { consult_order_sn: user ? prescribedIn(user, drugs) : '', skus: drugs }
  },

  'GET /user-api/prescription/list': ({ me, number, answer }) => {
    const state = number('prescription_status')
    const own = prescriptionsOf(me).filter(({ prescription_status }) => !state || prescription_status === state)
    const { rows, total } = pageOf(own, { index: number('page_index', 1), size: number('page_size', 10) })
    return answer(rows, { page_count: total })
  },

  'GET /user-api/prescription/detail': ({ me, text, refuse }) =>
    findPrescription(me, text('prescription_code') || text('order_sn')) ?? refuse('处方不存在'),
})
