import type { Pet } from '@/store/types'
import { type ProjectType, type Species, speciesOf, stageAt, type StageType } from './stages'

/* The goods of the mall that suit a pet, by its species, its age and the kind of care. */

const speciesTags: Record<Species, number> = { dog: 830, cat: 839 }

const projectTags: Record<ProjectType, number> = {
  mouth: 863,
  repellent: 836,
  vaccine: 845,
  physical: 854,
  sterilization: 827,
}

const stageTags: Record<StageType, number> = { childhood: 837, young: 846, adult: 855, old: 855 }

const ANY_STAGE = 966

const physicalGoods: Record<StageType, string> = {
  childhood: '1093912001',
  young: '1043814003',
  adult: '1043814003',
  old: '1043840004',
}

const repellents: Record<Species, string> = {
  dog: '1053291001,1053291002,1053291003',
  cat: '1053290001,1053290002,1053294001',
}

function goodsIds(project: ProjectType, species: Species, stage: StageType) {
  switch (project) {
    case 'mouth':
      return '1039370001'
    case 'repellent':
      return repellents[species]
    case 'vaccine':
      return species === 'cat' ? '1039350001' : `105277${stage === 'childhood' ? 7 : 6}001,1039350001`
    case 'physical':
      return physicalGoods[stage]
    case 'sterilization':
      return ''
  }
}

/** The query for goods that suit a pet and a kind of care: some by their ids, others by their tags. */
export function careGoods(project: ProjectType, pet: Partial<Pet>) {
  const species = speciesOf(pet)
  const stage = stageAt(pet.petBirthday)?.type ?? 'childhood'
  const tags = [stageTags[stage], ANY_STAGE].map(tag => [speciesTags[species], projectTags[project], tag].join('-'))
  return { ids: goodsIds(project, species, stage), tagGroup: tags.join(',') }
}
