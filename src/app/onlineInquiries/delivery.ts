import type { AddressEntry } from '@/components/place/address/addressBook'
import type { Id } from '@/utils/wire'
import type { PrescribedMedicine, PrescriptionRecord } from '@/utils/services/consultations'
import type { RouteOptions } from '@/utils/router'

/* Delivery of the medicines of a prescription: where to, and the checkout at the store that delivers there. */

export interface DeliveryAddress {
  address: string
  address_id: Id
  lat: string
  lng: string
  receiver: string
  phone_number: string
}

/** The address that the prescription carries; one without a position has to be chosen anew. */
export function prescribedAddress(prescription: PrescriptionRecord): DeliveryAddress {
  const [lng = '', lat = ''] = (prescription.tavro_lon_lat ?? '').split(',')
  return {
    address: prescription.tavro_shipping_address ?? '',
    address_id: prescription.tavro_shipping_address_id ?? '',
    lat,
    lng,
    receiver: prescription.receiver_name ?? '',
    phone_number: prescription.phone_number ?? '',
  }
}

export const chosenAddress = (entry: AddressEntry): DeliveryAddress => ({
  address: [entry.area_info, entry.address_desc, entry.address].join(''),
  address_id: entry.address_id,
  lat: String(entry.area_txlat ?? ''),
  lng: String(entry.area_txlng ?? ''),
  receiver: entry.true_name ?? '',
  phone_number: String(entry.mob_phone ?? ''),
})

/** "sku|number" of what is to be bought. Medicines that are sold together as a set count as that set. */
export function skuList(medicines?: PrescribedMedicine[] | null) {
  const numbers = new Map<Id, number>()
  for (const { sku_id, sale_num, parent_sku_id, parent_sku_detail } of medicines ?? []) {
    if (parent_sku_id) numbers.set(parent_sku_id, parent_sku_detail?.sale_num || 1)
    else numbers.set(sku_id, sale_num || 1)
  }
  return [...numbers].map(([sku, number]) => `${sku}|${number}`).join(',')
}

/** The checkout at the store that delivers, or nothing where something is missing. */
export function deliveryCheckout(
  { order_sn, prescription_medicines }: PrescriptionRecord,
  { lat, lng, receiver, address, phone_number }: DeliveryAddress,
  financial_code?: string,
): RouteOptions | undefined {
  const sku_num = skuList(prescription_medicines)
  const needed = [order_sn, lat, lng, receiver, address, phone_number, sku_num, financial_code]
  if (!needed.every(Boolean)) return undefined
  return {
    path: '/app/local/shops/submit',
    query: { from_scene: 'hospital', sku_num, financial_code, consult_order_sn: order_sn },
    // personal data stays out of the address bar
    carry: { lng_lat: `${lng},${lat}`, receiver, address, phone_number },
  }
}
