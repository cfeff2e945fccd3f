import { ref, shallowRef } from 'vue'
import { $conf } from '@/config/subscribe'
import { useSubmit } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useWhenInFront } from '@/hooks/whenInFront'
import { showModal, showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { showMayBeSent } from '@/utils/mayBeSent'
import { replace } from '@/utils/router'
import { renewPrescription } from '@/utils/services/consultations'
import { wechat } from '@/utils/wechat'
import { subscribeTo } from './notices'
import { applicantOf } from './pets'

/** The form of a renewal. The page may have come with a pet and one of its prescriptions. */
export function useRenewal(givenPet: string, givenCode: string) {
  const root = useRootStore()
  const page = usePage()
  const whenInFront = useWhenInFront()
  const pets = shallowRef(givenPet ? [givenPet] : [])
  const pet = shallowRef<Pet>()
  /** of the prescription to renew, which belongs to the pet `patient` */
  const code = shallowRef(givenCode)
  const patient = shallowRef(givenPet)
  const reason = ref('')
  useDraft('renewal', { pets, code, patient, reason })
  const isInformed = ref(false)

  function choosePet(chosen?: Pet) {
    pet.value = chosen
    const petId = chosen?.petId ?? ''
    if (petId === patient.value) return
    patient.value = petId
    code.value = ''
  }

  const submit = useSubmit(async () => {
    if (!pet.value) return showToast('请选择宠物')
    if (!code.value) return showToast('请选择历史处方')
    if (!isInformed.value) return showToast('请勾选知情同意书')
    const answer = await showModal({
      title: '温馨提示',
      content: '如宠物“病情有变化”不能申请续方\n可问诊医生后根据实际病情开立处方',
      cancelText: '问医生',
      confirmText: '确认续方',
    })
    if (answer === 'cancel') replace('/app/onlineInquiries/index')
    if (answer !== 'confirm') return

    const [, notices] = await decoratePromise(wechat.subscribeMsg($conf.templateId.prescription))
    const [failure, reply] = await readReply(
      renewPrescription({
        apply_reason: reason.value,
        member_id: '',
        member_mobile: '',
        member_name: root.userinfo.userName,
        original_prescription_code: code.value,
        ...applicantOf(pet.value),
        protocol_state: 1,
      }),
      accepted,
    )
    if (failure) {
      const list = { text: '查看申请', to: '/app/onlineInquiries/prescriptionApplyList' }
      return wasLost(failure) ? showMayBeSent(page, '续方申请', list) : tellRefusal(failure)
    }
    const apply_code = reply.data?.apply_code ?? ''
    void subscribeTo(notices?.selected, apply_code)
    whenInFront(
      () => replace(`/app/onlineInquiries/prescriptionApplyDetail?apply_code=${apply_code}`),
      '续方申请已提交，请在“历史续方申请”中查看',
    )
  })

  return { pets, pet, code, reason, isInformed, choosePet, submit }
}
