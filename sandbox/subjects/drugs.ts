import { subject } from '../core'
import { findSku, needsPrescription, pictureOf } from '../data/goods'
import { findPet } from '../data/pets'
import { prescribe } from '../data/prescriptions'

/* What a cart's prescription drugs are for, and the request to a doctor to prescribe them. */

const diseases = [
  ['细菌性皮肤炎', '术后感染', '急性肠胃炎', '牙龈炎', '尿路感染'],
  ['上呼吸道感染', '气管炎', '支气管肺炎'],
  ['真菌性皮肤病', '耳螨', '结膜炎', '角膜溃疡', '慢性肾病', '胰腺炎', '便秘', '关节炎', '过敏性皮炎', '中耳炎'],
]
const dictionary = diseases.flat().map((name, index) => ({ code: `D${index + 1}`, name }))

interface Line {
  sku_id: unknown
  num: number
}
const linesOf = (skus: unknown) => (Array.isArray(skus) ? (skus as Line[]) : [])
const drugsOf = (skus: unknown) =>
  linesOf(skus).flatMap(({ sku_id, num }) => {
    const sku = findSku(sku_id)
    return sku && needsPrescription(sku.spu) ? [{ sku, num }] : []
  })

export default subject({
  'POST /product-api/product/query-disease': ({ body }) =>
    drugsOf(body.skus).map(({ sku, num }) => {
      const own = diseases[sku.spu.name.includes('止咳') ? 1 : 0]!
      return {
        sku_id: sku.id,
        name: `${sku.spu.brand} ${sku.spu.name}`,
        pic: pictureOf(sku),
        num,
        disease: dictionary.filter(({ name }) => own.includes(name)),
      }
    }),

  'GET /boss/product/diagnose-dic': ({ text, answer, page }) => {
    const found = dictionary.filter(({ name }) => name.includes(text('keyword')))
    const { rows, total } = page(found, 50)
    return answer(rows, { total_count: total })
  },

  'POST /order-api/order/prescribe': ({ me, body, text, refuse, answer }) => {
    const pet = findPet(me, String((body.pet_info as { pet_id?: string } | undefined)?.pet_id))
    const medicines = drugsOf(body.skus)
    const diagnoses = (body.diagnose ?? []) as { diagnose_content: string }[]
    if (!pet) return refuse('宠物不存在')
    if (!(Number(text('pet_weight')) > 0)) return refuse('请填写宠物体重')
    if (!medicines.length || !diagnoses.length) return refuse('请选择药品的治疗疾病')
    const consult_order_sn = prescribe(me, {
      pet,
      medicines: medicines.map(({ sku, num }) => ({ sku_id: sku.id, num })),
      diagnoses,
      weight: Number(text('pet_weight')),
    })
    return answer({ consult_order_sn }, { consult_order_sn })
  },
})
