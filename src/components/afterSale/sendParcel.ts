import type { LocalRefund } from '@/domain/afterSale/localRefunds'
import { showToast } from '@/platform/feedback'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askForOutcome } from '@/utils/askFor'
import type { Id } from '@/utils/wire'

/**
 * Tells a service which parcel brings the goods back; `success` is the toast for that. Answers whether the form can
 * close: after a lost answer too, since the request, loaded anew, shows what the service has.
 */
export async function sendParcel(call: Promise<unknown>, success: string) {
  const outcome = await askForOutcome(call)
  if (outcome === 'done') showToast(success)
  return outcome !== 'refused'
}

/** As `sendParcel`. */
export function sendShipment(
  return_id: Id,
  { carrier: express_id, number: invoice_no }: { carrier: Id; number: string },
  success: string,
) {
  const shipment = { return_id, express_id, invoice_no }
  return sendParcel($http.mall.post($api.saveReturnExpress, shipment, { hideError: true }), success)
}

/** As `sendParcel`. */
export function sendLocalShipment(
  { order_sn: order_id, refund_sn }: Pick<LocalRefund, 'order_sn' | 'refund_sn'>,
  { carrier, number: express_no }: { carrier: Id; number: string },
) {
  const shipment = { express_company_id: Number(carrier), express_info: '', express_no, order_id, refund_sn }
  return sendParcel($http.local.post($api.aftersaleExpressinfoupdate, shipment, { hideError: true }), '操作成功')
}
