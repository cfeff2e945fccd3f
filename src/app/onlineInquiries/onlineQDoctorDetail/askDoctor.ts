import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { goAskDoctorPage } from '@/utils/consultation'
import type { DoctorDetail } from '@/utils/services/consultations'
import { isOnline } from './doctorWays'

/** Asks the doctor, who may have gone: how, and for how much, the user chooses in the mini program. */
export const askDoctor = oneAtATime(
  (doctor: DoctorDetail) =>
    isOnline(doctor)
      ? goAskDoctorPage({ doctor_code: doctor.doctor_code })
      : showToast('该医生暂时无法接诊\n请选择其他医生进行问诊'),
  1200,
)
