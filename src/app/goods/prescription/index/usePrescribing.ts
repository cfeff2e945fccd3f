import { ref, shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { useWhenInFront } from '@/hooks/whenInFront'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/feedback'
import { pageScrollTo } from '@/platform/pageControls'
import { useLocalMallStore } from '@/store/localMall'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'
import type { Reply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { replace } from '@/utils/router'
import { askForPair } from '@/utils/services/endpoint'
import { type Disease, petInfoOf, type PrescribeInfo, type PrescriptionMedicine } from '../info'
import { isWeight, requestOf } from './request'

type Medicine = Omit<PrescriptionMedicine, 'disease' | 'selectList'> & { disease?: Disease[] | null }
const getQueryDiseaseApi = askForPair<Reply<Medicine[] | null>>('local', 'post', '/product-api/product/query-disease')

type Prescribed = Reply<{ consult_order_sn?: string } | null> & { consult_order_sn?: string }
const setOrderPrescribeApi = askForPair<Prescribed>('local', 'post', '/order-api/order/prescribe', { hideError: true })

/** The drugs of the open shop's cart, the pet that takes them, and the request for their prescription. */
export function usePrescribing() {
  const shop = useLocalMallStore()
  const root = useRootStore()

  const medicines = ref<PrescriptionMedicine[]>([])
  const { state, load } = useLoad(
    () => {
      const { finance_code, shoppingCart } = shop.shopsDetails
      return getQueryDiseaseApi({ finance_code, skus: shoppingCart.map(({ sku_id, num }) => ({ sku_id, num })) })
    },
    ({ data }) => {
      medicines.value = (data ?? []).map(drug => ({ ...drug, disease: drug.disease ?? [], selectList: [] }))
      return true
    },
  )

  const pet = shallowRef<Pet>()
  const weight = shallowRef('')
  function choosePet(chosen?: Pet) {
    if (chosen?.petId !== pet.value?.petId) weight.value = ''
    pet.value = chosen
  }

  function toggle(medicine: PrescriptionMedicine, disease: Disease) {
    const others = medicine.selectList.filter(({ code }) => code !== disease.code)
    medicine.selectList = others.length < medicine.selectList.length ? others : [...others, disease]
  }
  /** Chooses a disease that was searched for; one that is new to the drug comes first in its list. */
  function add(medicine: PrescriptionMedicine, disease: Disease) {
    const isSame = ({ code }: Disease) => code === disease.code
    if (!medicine.disease.some(isSame)) medicine.disease = [disease, ...medicine.disease]
    if (!medicine.selectList.some(isSame)) toggle(medicine, disease)
  }

  const agreed = shallowRef(false)
  const whenInFront = useWhenInFront()
  const prescribe = oneAtATime(async () => {
    if (!checkLogin()) return
    if (!pet.value) return showToast('请选择用药宠物')
    if (!isWeight(weight.value)) {
      pageScrollTo({ scrollTop: 0 })
      return showToast(weight.value ? '请输入数字，仅支持2位小数' : '请维护宠物体重信息')
    }
    if (medicines.value.some(({ selectList }) => !selectList.length)) return showToast('请选择药品的治疗疾病')
    if (!agreed.value) return showToast('请查看并勾选知情同意书')

    const pet_info = petInfoOf(pet.value, root.userinfo)
    const info: PrescribeInfo = { skus: medicines.value, pet_weight: weight.value, pet_info }
    const answer = await showModal({
      content: '将由第三方Brevik互联网宠物医院提供开处方服务。',
      confirmText: '去开处方',
      confirmColor: 'var(--health-text)',
    })
    if (answer !== 'confirm') return
    showLoading()
    const reply = await askFor(setOrderPrescribeApi(requestOf(info, shop.shopsDetails)))
    hideLoading()
    if (!reply) return
    const consult_order_sn = reply.data?.consult_order_sn || reply.consult_order_sn
    // without a number there is nothing to wait for
    if (!consult_order_sn) return showToast(reply.message || '开处方失败，请稍后重试')
    shop.SET_PRESCRIBE_INFO(info)
    whenInFront(
      () => replace({ path: '/app/goods/prescription/prescribe', query: { consult_order_sn } }),
      '处方已提交，请在“问诊服务”中查看',
    )
  })

  return { medicines, state, load, pet, weight, choosePet, toggle, add, agreed, prescribe }
}
