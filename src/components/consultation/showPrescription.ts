import { push } from '@/utils/router'

/** Shows the prescription by which goods were ordered. */
export const showPrescription = (order_sn?: string) =>
  push({ path: '/app/onlineInquiries/onlinePrescription', query: { order_sn, type: 'readOnly' } })
