import { enumConsultType } from '@/domain/consultation/consultOrders'
import type { ConsultationFor } from '@/domain/consultation/miniProgram'
import { currentPage } from '@/platform/pages'
import { accepted } from '@/utils/accepted'
import { askRepeatable, readReply } from '@/utils/askFor'
import { askToSignIn } from '@/utils/login'
import { getDoctorDistribute, getLatestOrder } from '@/utils/services/onlineDoctors'
import { continueConsultation, handleError } from './continueConsultation'
import { oneAtATime } from './guards'

/**
 * The way into a free consultation, for pages that offer one:
 *
 *     const { distributeEntryPage } = onlineHooks()
 *     <button :aria-busy="distributeEntryPage.busy" @click="distributeEntryPage()">免费问诊</button>
 */
export function onlineHooks() {
  /** Goes to the doctor on duty: to the consultation that the user has with them already, else to a new one. */
  async function enter({ defaultPetId = '', petPickDisable = '', signId = '', chan_id }: ConsultationFor = {}) {
    if (!(await askToSignIn())) return
    const page = currentPage()
    const [refusal, duty] = await readReply(getDoctorDistribute(), accepted)
    if (currentPage() !== page) return
    if (refusal) return void handleError(refusal)
    const doctor_code = duty.data?.doctor_code
    if (!doctor_code) return

    const type = enumConsultType.ONLINE_CONSULT
    const latest = await askRepeatable(getLatestOrder({ consult_type: type, doctor_code }, { hideError: true }))
    if (!latest?.data || currentPage() !== page) return
    // only the start page of the online hospital passes a channel, and it knows neither a pet nor a service
    const free = { image_price: 0, image_duration: 0, chan_id, appointment_id: '' }
    const submission =
      chan_id === undefined
        ? { type, doctor_code, defaultPetId, petPickDisable, signId }
        : { type, consult_model: 1, doctor_code, ...free }
    await continueConsultation(latest.data, submission)
  }

  return { distributeEntryPage: oneAtATime(enter) }
}
