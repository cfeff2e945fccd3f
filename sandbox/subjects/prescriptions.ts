/*
 * The cart check also answers visitors, with an empty consultation number, while the list and
 * detail routes look only among the prescriptions of `me`.
 */
import { subject } from '../core'
import { findSku, needsPrescription } from '../data/goods'
import { findPrescription, prescribedIn, prescriptionsOf } from '../data/prescriptions'

interface CartLine {
  sku_id: unknown
  num: number
}

export default subject({
  /** The goods of a cart that need a prescription, and the consultation whose prescription covers them. */
  'POST /order-api/order/prescribe-check': ({ user, body }) => {
    const lines = (Array.isArray(body.skus) ? body.skus : []) as CartLine[]
    // A line whose SKU is unknown drops out here, so it neither counts as a drug nor makes the
    // check fail.
    const drugs = lines.filter(({ sku_id }) => {
      const sku = findSku(sku_id)
      return sku && needsPrescription(sku.spu)
    })
    return { consult_order_sn: user ? prescribedIn(user, drugs) : '', skus: drugs }
  },

  'GET /user-api/prescription/list': ({ me, number, answer, page }) => {
    const state = number('prescription_status')
    // State 0 keeps prescriptions of every status. Filtering comes before paging, so `page_count`
    // counts the matches, not everything the user has.
    const own = prescriptionsOf(me).filter(({ prescription_status }) => !state || prescription_status === state)
    const { rows, total } = page(own)
    return answer(rows, { page_count: total })
  },

  'GET /user-api/prescription/detail': ({ me, text, refuse }) =>
    findPrescription(me, text('prescription_code') || text('order_sn')) ?? refuse('处方不存在'),
})
