import { ref, shallowRef } from 'vue'
import { usePagedList } from '@/hooks/usePagedList'
import { useCityInfoStore } from '@/store/cityInfo'
import { $api } from '@/utils/api'
import { askForPair } from '@/utils/services/endpoint'
import type { DoctorFilter, DoctorListReply } from '@/utils/services/onlineDoctors'
import { noChoices } from './filters'

const searchDoctors = askForPair<DoctorListReply>('online', 'post', $api.doctorSearch)

/** The doctors that match a word and a filter. A page can start with a filter of its own. */
export function useDoctorSearch(preset: Partial<DoctorFilter> = {}, page_size = 10) {
  const cities = useCityInfoStore()
  const word = shallowRef('')
  const filter = ref<DoctorFilter>({ sort: 0, ...noChoices(), ...preset })
  /** what a quick tag asks for on top of the filter */
  let tag: Partial<DoctorFilter> = {}

  const list = usePagedList(
    page_index =>
      searchDoctors({
        page_index,
        page_size,
        city: cities.positionCity.ad_info?.city ?? '',
        search: word.value,
        ...filter.value,
        ...tag,
      }),
    {
      read: ({ data, page_count }: DoctorListReply) => ({ rows: data, total: page_count ?? 0 }),
      key: doctor => doctor.doctor_code,
    },
  )
  function addTag(chosen: Partial<DoctorFilter> = {}) {
    tag = chosen
    void list.restart()
  }

  return { word, filter, addTag, ...list }
}
