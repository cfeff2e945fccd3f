import { useCityInfoStore } from '@/store/cityInfo'
import { getDoctorDetail } from '@/utils/services/consultations'
import { useRecord } from '../useRecord'

/** The doctor of a page, as seen from the city where the user is. */
export function useDoctor(doctor_code: string) {
  const cities = useCityInfoStore()
  return useRecord(
    { id: doctor_code, what: '这位医生' },
    () => getDoctorDetail({ doctor_code, city: cities.positionCity.ad_info?.city ?? '' }),
    ({ data }) => (data?.doctor_code ? data : undefined),
  )
}
