import { computed } from 'vue'
import { useLoad } from '@/hooks/useLoad'
import { onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'
import { SIGNED_OUT } from '@/utils/accepted'

/**
 * The user's pet with this id, or without an id the current pet. The list of pets is loaded where it is missing, such as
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
    if (!root.isLogin) throw SIGNED_OUT
    await root.fetchPetList()
    return root.petList
  })
  // the list may lack the pet that the user has just added on a page above
  onShow(() => root.isPetListStale && load())
  const pet = computed<Pet | undefined>(() => root.getPet(petId || (root.currentPet.petId ?? '')))
  return { pet, state, load }
}

/** Reads the user's pets again and tells whether they came. */
export async function reloadPets() {
  const root = useRootStore()
  const [error] = await decoratePromise(root.fetchPetList({ reload: true }))
  return !error && root.isLogin
}
