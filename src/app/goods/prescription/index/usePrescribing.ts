import { ref, shallowRef } from 'vue'
import { useSubmit } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import { useWhenInFront } from '@/hooks/whenInFront'
import { showToast, useModal } from '@/platform/feedback'
import { pageScrollTo } from '@/platform/pageControls'
import { usePage } from '@/platform/pageEvents'
import { useLocalMallStore } from '@/store/localMall'
import { useRootStore } from '@/store/root'
import type { LocalShop, Pet } from '@/store/types'
import type { Reply } from '@/utils/appRequest'
import { accepted } from '@/utils/accepted'
import { askRepeatable, readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'
import { showMayBeSent } from '@/utils/mayBeSent'
import { replace } from '@/utils/router'
import { askForPair } from '@/utils/services/endpoint'
import { type Disease, petInfoOf, type PrescribeInfo, type PrescriptionMedicine } from '../info'
import { isWeight, requestOf } from './request'

type Medicine = Omit<PrescriptionMedicine, 'disease' | 'selectList'> & { disease?: Disease[] | null }
const getQueryDiseaseApi = askForPair<Reply<Medicine[] | null>>('local', 'post', '/product-api/product/query-disease')

type Prescribed = Reply<{ consult_order_sn?: string } | null> & { consult_order_sn?: string }
const hidden = { hideError: true }
const setOrderPrescribeApi = askForPair<Prescribed>('local', 'post', '/order-api/order/prescribe', hidden)
const findPrescribedApi = askForPair<Prescribed>('local', 'post', '/order-api/order/prescribe-check', hidden)

/** ms after which a doctor has written a prescription, if the request for it has arrived */
const WRITING_TIME = 3 * 60_000

/** The drugs of a shop's cart, the pet that takes them, and the request for their prescription. */
export function usePrescribing() {
  const page = usePage()
  const showModal = useModal()
  const whenInFront = useWhenInFront()
  const local = useLocalMallStore()
  const root = useRootStore()

  /** The shop whose cart the page was opened for. After a reload no shop is open, but the carts are still there. */
  function findShop(): Pick<LocalShop, 'finance_code' | 'shop_name' | 'shoppingCart'> {
    const { finance_code } = page.query
    const isWanted = (shop: LocalShop) => String(shop.finance_code) === finance_code
    if (!finance_code || isWanted(local.shopsDetails)) return local.shopsDetails
    return local.shopsList.find(isWanted) ?? { finance_code, shoppingCart: [] }
  }
  const cartOf = ({ finance_code, shoppingCart } = findShop()) => ({
    finance_code,
    skus: shoppingCart.map(({ sku_id, num }) => ({ sku_id, num })),
  })

  const pets = shallowRef(root.currentPet.petId ? [root.currentPet.petId] : [])
  const weight = shallowRef('')
  const medicines = ref<PrescriptionMedicine[]>([])
  /** when a request was sent whose answer was lost; 0 without one */
  const unansweredAt = shallowRef(0)
  useDraft('prescription', { pets, weight, medicines, unansweredAt })

  const { state, load } = useLoad(
    () => getQueryDiseaseApi(cartOf()),
    ({ data }) => {
      const known = new Map(medicines.value.map(drug => [drug.sku_id, drug]))
      // the objects of a draft stay, since the user may be choosing a disease for one of them
      medicines.value = (data ?? []).map(drug => {
        const shown = known.get(drug.sku_id)
        const { disease = drug.disease ?? [], selectList = [] } = shown ?? {}
        return Object.assign(shown ?? {}, { ...drug, disease, selectList })
      })
      return true
    },
  )

  const pet = shallowRef<Pet>()
  function choosePet(chosen?: Pet) {
    if (pet.value && chosen?.petId !== pet.value.petId) weight.value = ''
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

  const tellMayBeSent = () =>
    showMayBeSent(page, '处方申请', {
      text: '查看处方',
      to: '/app/onlineInquiries/centerConsultation?pageType=affairs',
    })
  function waitForPrescription(info: PrescribeInfo, consult_order_sn: string) {
    local.SET_PRESCRIBE_INFO(info)
    // the checkout needs to know in which group the user orders
    const query = { ...page.query, finance_code: findShop().finance_code, consult_order_sn }
    whenInFront(() => replace({ path: '/app/goods/prescription/prescribe', query }), '处方已提交，请在“问诊服务”中查看')
  }

  /**
   * Looks for the prescription of a request whose answer was lost. Answers with its number, with "" if there is none,
   * and with nothing as long as there may still come one.
   */
  async function findPrescribed() {
    const reply = await askRepeatable(findPrescribedApi(cartOf()))
    if (!reply) return undefined
    const number = reply.data?.consult_order_sn ?? ''
    if (number || Date.now() - unansweredAt.value > WRITING_TIME) return number
    await tellMayBeSent()
    return undefined
  }

  const agreed = shallowRef(false)
  const prescribe = useSubmit(async () => {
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
    if (unansweredAt.value) {
      const earlier = await findPrescribed()
      if (earlier) waitForPrescription(info, earlier)
      if (earlier !== '') return
    }
    const answer = await showModal({
      content: '将由第三方Brevik互联网宠物医院提供开处方服务。',
      confirmText: '去开处方',
      confirmColor: 'var(--health-text)',
    })
    if (answer !== 'confirm') return
    const [reason, reply] = await readReply(setOrderPrescribeApi(requestOf(info, findShop())), accepted)
    if (reason) {
      if (!wasLost(reason)) return tellRefusal(reason)
      unansweredAt.value = Date.now()
      return tellMayBeSent()
    }
    const consult_order_sn = reply.data?.consult_order_sn || reply.consult_order_sn
    // without a number there is nothing to wait for
    if (!consult_order_sn) return showToast(reply.message || '开处方失败，请稍后重试')
    waitForPrescription(info, consult_order_sn)
  })

  return { medicines, state, load, pets, pet, weight, choosePet, toggle, add, agreed, prescribe }
}
