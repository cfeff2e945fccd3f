import { ref } from 'vue'
import { usePagedList } from '@/hooks/usePagedList'
import { useCityInfoStore } from '@/store/cityInfo'
import { askQuietly } from '@/utils/askFor'
import { type DoctorFilter, type DoctorListReply, getDoctorListApi } from '@/utils/services/onlineDoctors'

const PAGE_SIZE = 5

/**
 * The doctors who answer online, a few at a time. A page can start with a filter of its own, and change `filterData`
 * before it reads the list anew:
 *
 *     const { doctorList, filterData, state, reload, next } = getOnlineDoctorList({ doctor_tags: [10], sort: 6 })
 *     onLoad(reload)
 *     onReachBottom(next)
 */
export function getOnlineDoctorList(preset: Partial<DoctorFilter> = {}) {
  const cities = useCityInfoStore()
  const filterData = ref<DoctorFilter>({
    city: '北京市',
    sort: 0,
    is_not_home: false,
    skilled: [],
    doctor_level: [],
    doctor_tags: [],
    department_ids: [],
    ...preset,
  })
  /** what a quick tag asks for on top of the filter */
  let tag: Partial<DoctorFilter> = {}

  function ask(page_index: number) {
    const { city, skilled, ...filter } = { ...filterData.value, ...tag }
    return getDoctorListApi(
      {
        page_index,
        page_size: PAGE_SIZE,
        ...filter,
        city: cities.positionCity.ad_info?.city || city,
        skilled: skilled.join(','),
      },
      { hideError: true },
    )
  }
  const { rows, state, reload, restart, next, retry } = usePagedList(ask, {
    read: ({ data, page_count }: DoctorListReply) => ({ rows: data, total: page_count ?? 0 }),
    key: doctor => doctor.doctor_code,
  })

  /** Updates the doctors at the end of the list, where the user is: they go on and off duty at any time. */
  async function refresh() {
    if (state.value === 'loading') return
    if (rows.value.length <= PAGE_SIZE) return reload()
    const reply = await askQuietly(ask(Math.ceil(rows.value.length / PAGE_SIZE)))
    const fresh = new Map(reply?.data?.map(doctor => [doctor.doctor_code, doctor]))
    rows.value = rows.value.map(doctor => fresh.get(doctor.doctor_code) ?? doctor)
  }

  /** Shows the doctors of a quick tag, or all that the filter lets through. */
  function getTagChange(chosen: Partial<DoctorFilter> = {}) {
    tag = chosen
    return restart()
  }
  function resetFilter() {
    tag = {}
    Object.assign(filterData.value, { skilled: [], doctor_level: [], department_ids: [] })
  }

  return { doctorList: rows, filterData, state, reload, restart, next, retry, refresh, getTagChange, resetFilter }
}
