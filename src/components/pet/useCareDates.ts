import { computed, watch } from 'vue'
import {
  getPetGetNewDateApi,
  isDueSoon,
  type PetCareReminder,
  type RecordType,
  recordTypes,
} from '@/domain/pet/careReminders'
import { useLoad } from '@/hooks/useLoad'
import { onShow, usePage } from '@/platform/pageEvents'
import type { Pet } from '@/store/types'

/**
 * The latest record of each kind of care that a pet has. They are read each time that the page shows, since the pages
 * above it write them:
 *
 *     const { latest, reminders } = useCareDates(() => pet.value)
 *     latest('weight')?.product_name
 */
export function useCareDates(pet: () => Partial<Pet> | undefined) {
  const { answer, state, load } = useLoad(
    () => getPetGetNewDateApi({ pet_id: pet()?.petId }),
    ({ data }) => data ?? [],
  )
  const page = usePage()
  const read = () => pet()?.petId && load()
  onShow(read)
  watch(
    () => pet()?.petId,
    () => {
      // until the answer comes, the records of the previous pet must not show
      answer.value = undefined
      if (page.phase === 'shown') void read()
    },
  )

  /** The latest record of a kind; undefined also as long as the service has not answered, see `isKnown`. */
  const latest = (type: RecordType): PetCareReminder | undefined =>
    answer.value?.findLast(({ record_type }) => recordTypes[Number(record_type)] === type)

  return {
    dates: answer,
    state,
    load,
    latest,
    isKnown: computed(() => Boolean(answer.value)),
    isMissing: (type: RecordType) => Boolean(answer.value && (latest(type)?.show ?? true)),
    reminders: computed(() => answer.value?.filter(isDueSoon) ?? []),
  }
}
