import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'

/**
 * Opens the editor for a new pet, after the sign-in if need be. Who signs in for it and has pets already finds them on
 * the page where they were; so does who has some that could not be loaded.
 */
export async function addPet(query: { type?: string } = {}) {
  const root = useRootStore()
  async function hasNone() {
    await decoratePromise(root.fetchPetList())
    return !root.petList.length && !root.isPetListStale
  }
  if (await askToSignIn(hasNone)) push({ path: '/app/pet/petInfo/edit', query })
}
