import { accepted } from '@/utils/accepted'
import { askFor, readReply } from '@/utils/askFor'
import { type ConsultationFor, enumConsultType, goChatPage, goSubmitPage, handleError } from '@/utils/consultation'
import { loginConfirm2 } from '@/utils/login'
import { push } from '@/utils/router'
import { getDoctorDistribute, getLatestOrder } from '@/utils/services/onlineDoctors'
import { oneAtATime } from './guards'

/**
 * The way into a free consultation, for pages that offer one:
 *
 *     const { distributeEntryPage } = onlineHooks()
 *     <button :aria-busy="distributeEntryPage.busy" @click="distributeEntryPage()">免费问诊</button>
 */
export function onlineHooks() {
  /** Goes to the doctor on duty: to the consultation that the user has with them already, else to a new one. */
  async function enter({ defaultPetId = '', petPickDisable = '', signId = '' }: ConsultationFor = {}) {
    if (!(await loginConfirm2(false))) return
    const [refusal, duty] = await readReply(getDoctorDistribute(), accepted)
    if (refusal) return void handleError(refusal)
    const doctor_code = duty.data?.doctor_code
    if (!doctor_code) return

    const type = enumConsultType.ONLINE_CONSULT
    const latest = await askFor(getLatestOrder({ consult_type: type, doctor_code }, { hideError: true }))
    if (!latest?.data) return
    const { state, order_sn, easemob_group_id } = latest.data
    if (Number(state) === 1 || !order_sn) {
      return goSubmitPage({ type, doctor_code, defaultPetId, petPickDisable, signId })
    }
    if (Number(state) === 2) push(`/app/onlineInquiries/inquiriesOrderDetail?order_sn=${order_sn}`)
    else if (Number(state) === 3) await goChatPage(easemob_group_id)
  }

  return { distributeEntryPage: oneAtATime(enter) }
}
