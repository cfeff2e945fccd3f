import type { IconName } from '@/components/control/AppIcon.vue'
import type { RecordType } from '@/domain/pet/careReminders'
import { type ProjectType, speciesOf } from '@/domain/pet/stages'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { useCityInfoStore } from '@/store/cityInfo'
import type { Pet, Position } from '@/store/types'
import { getLocationInfo } from '@/utils/positionarea'
import { push } from '@/utils/router'

/** A kind of preventive care. */
export interface CareProject {
  type: ProjectType
  name: string
  icon: IconName
  colour: string
  /** micro pages that explain it */
  dogWepageId: string
  catWepageId: string
}

export const projectList: CareProject[] = [
  { type: 'mouth', name: '口腔', icon: 'tooth', colour: '#5b9cf5', dogWepageId: '4033', catWepageId: '4029' },
  { type: 'repellent', name: '驱虫', icon: 'deworm', colour: '#8e7cf0', dogWepageId: '4035', catWepageId: '4030' },
  { type: 'vaccine', name: '免疫', icon: 'vaccine', colour: '#19bdab', dogWepageId: '4031', catWepageId: '4026' },
  { type: 'physical', name: '体检', icon: 'stethoscope', colour: '#fb727a', dogWepageId: '4034', catWepageId: '4028' },
  {
    type: 'sterilization',
    name: '绝育',
    icon: 'scissors',
    colour: '#f5a623',
    dogWepageId: '4032',
    catWepageId: '4027',
  },
]
export const findProject = (type: string) => projectList.find(project => project.type === type)

/** Opens the page on which records of a kind are kept; whether a pet is neutered stands in its profile. */
export function openRecords(type: RecordType, petId = '') {
  if (type === 'sterilization') return push({ path: '/app/pet/petInfo/edit', query: { petid: petId } })
  const page = type === 'vaccine' || type === 'repellent' ? 'vaccine' : 'physical'
  push({ path: `/app/pet/record/${page}`, query: { petId, type } })
}

/** The place of a user who cannot be located, as on the home tab. */
const BEIJING: Position = { name: '北京市', ad_info: { adcode: '110100' } }

/** Goods and services depend on the user's area, so a page that shows them opens after the user was located. */
const withPosition = oneAtATime(async (open: () => void) => {
  const cities = useCityInfoStore()
  const isKnown = () => Boolean(cities.positionCity.ad_info?.adcode)
  const page = currentPage()
  if (!isKnown()) {
    showToast('正在定位，请稍候', { duration: 1000 })
    await getLocationInfo({ type: 'initiative' })
    if (!isKnown()) cities.SET_POSITION_CITY(structuredClone(BEIJING))
  }
  // the user may have gone elsewhere meanwhile
  if (currentPage() === page) open()
})

/** Opens the page of a kind of care: what owners should know about it (tab 1), or what can be bought for it (tab 2). */
export const openCare = (type: ProjectType, pet: Partial<Pet>, tabId: 1 | 2) =>
  withPosition(() => {
    const { catWepageId, dogWepageId } = findProject(type)!
    const wepageId = speciesOf(pet) === 'cat' ? catWepageId : dogWepageId
    push({ path: '/app/pet/preventive/pet-health', query: { wepageId, project: type, petId: pet.petId, tabId } })
  })

export const openPackages = ({ petId }: Partial<Pet>) =>
  withPosition(() => push({ path: '/app/pet/preventive/pet-package', query: { petId } }))
