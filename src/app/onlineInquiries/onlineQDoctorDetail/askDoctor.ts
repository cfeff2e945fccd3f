import { goAskDoctorPage } from '@/domain/consultation/miniProgram'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { DoctorDetail } from '@/utils/services/consultations'
import { isOnline } from './doctorWays'

/** Opens the mini program, where the user chooses the kind of consultation, unless the doctor has gone off duty. */
export const askDoctor = oneAtATime(
  (doctor: DoctorDetail) =>
    isOnline(doctor)
      ? goAskDoctorPage({ doctor_code: doctor.doctor_code })
      : showToast('该医生暂时无法接诊\n请选择其他医生进行问诊'),
  1200,
)
