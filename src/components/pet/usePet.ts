import { computed } from 'vue'
import { useLoad } from '@/hooks/useLoad'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'

/** What a service says to a caller whom it does not know. */
const NOBODY = { code: 401 }

/**
 * The user's pet of this id, or without one the pet that pages show. The list is loaded where it is not there yet, as
 * after a reload of the app:
 *
 *     const { pet, state, load } = usePet(query.petId)
 *     onLoad(load)
 *
 * In the state `ready` without a pet, the user has no such pet.
 */
export function usePet(petId?: string) {
  const root = useRootStore()
  const { state, load } = useLoad(async () => {
    if (!root.isLogin) throw NOBODY
    await root.fetchPetList()
    return root.petList
  })
  const pet = computed<Pet | undefined>(() => root.getPet(petId || (root.currentPet.petId ?? '')))
  return { pet, state, load }
}

/** Reads the user's pets again and tells whether they came. */
export async function reloadPets() {
  const root = useRootStore()
  const before = root.petList
  await decoratePromise(root.fetchPetList({ reload: true }))
  return root.petList !== before
}
