import type { Pet } from '@/store/types'
import { localTime } from '@/utils/localTime'
import { CAT, DOG } from './kinds'

/** Care that a pet needs at certain ages. */
export type ProjectType = 'mouth' | 'repellent' | 'vaccine' | 'physical' | 'sterilization'
export type StageType = 'childhood' | 'young' | 'adult' | 'old'
export type Species = 'cat' | 'dog'

export interface Stage {
  id: number
  /** the last month of age that belongs to it */
  month: number
  type: StageType
  name: string
  short: string
  /** care that may be left out at this age */
  optional: ProjectType[]
}

export const petStages: Stage[] = [
  { id: 1, month: 7, type: 'childhood', name: '幼年阶段', short: '幼年期', optional: [] },
  { id: 2, month: 94, type: 'young', name: '青年阶段', short: '青年期', optional: ['mouth'] },
  { id: 3, month: 120, type: 'adult', name: '成年阶段', short: '成年期', optional: ['mouth'] },
  {
    id: 4,
    month: 9999,
    type: 'old',
    name: '老年阶段',
    short: '老年期',
    optional: ['mouth', 'vaccine', 'sterilization'],
  },
]

const datePartsOf = (text: string) => text.split(/\D+/).map(Number)

/** The stage of life of a pet; nothing where its birthday is not known. Birthdays are written "2024-03-08 00:00:00". */
export function stageAt(birthday = '', now = new Date()) {
  const [year = NaN, month = NaN, day = NaN] = datePartsOf(birthday)
  const [thisYear = NaN, thisMonth = NaN, today = NaN] = datePartsOf(localTime(now))
  const months = (thisYear - year) * 12 + thisMonth - month
  // a month without the birthday's number is full on its last day
  const lastDay = new Date(thisYear, thisMonth, 0).getDate()
  const age = today < Math.min(day, lastDay) ? months - 1 : months
  return petStages.find(stage => age <= stage.month)
}

/** The species whose advice applies to a pet; exotic pets get that for dogs. */
export const speciesOf = ({ petKindof }: Partial<Pet>): Species => (Number(petKindof) === CAT ? 'cat' : 'dog')

/** Only cats and dogs have stages and a plan for their care. */
export const hasCarePlan = ({ petKindof }: Partial<Pet>) => Number(petKindof) <= DOG
