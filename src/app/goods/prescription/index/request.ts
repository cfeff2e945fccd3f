import type { PrescribeInfo, PrescriptionMedicine } from '../info'

/** Whether a text is a weight: no leading zeros, at most two decimals. */
export const isWeight = (text: string) => /^(0|[1-9]\d*)(\.\d{1,2})?$/.test(text) && Number(text) > 0

/** The diseases of all drugs, each once. */
const diagnosesOf = (medicines: PrescriptionMedicine[]) =>
  [...new Map(medicines.flatMap(({ selectList }) => selectList).map(one => [one.code, one])).values()].map(
    ({ code, name }) => ({ diagnose_content: name, disease_code: code, is_sure: 0, position: 0 }),
  )

export const requestOf = (info: PrescribeInfo, shop: { finance_code?: unknown; shop_name?: string }) => ({
  diagnose: diagnosesOf(info.skus),
  finance_code: shop.finance_code,
  hospital_name: shop.shop_name,
  pet_info: info.pet_info,
  pet_weight: info.pet_weight,
  skus: info.skus.map(({ sku_id, num }) => ({ sku_id, num })),
})
