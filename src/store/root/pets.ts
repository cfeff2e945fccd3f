import { computed, reactive, toRefs } from 'vue'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { rememberUser } from '@/utils/appRequest/session'
import type { Pet } from '../types'

/** The signed-in user's pets. */
export function petState(user: { isLogin: boolean }) {
  const state = reactive({
    petList: [] as Pet[],
    /** The list could not be read again: it may lack a new pet, or hold one that is gone. */
    isPetListStale: false,
    /** the pet that pages show; an empty record when there is none */
    currentPet: {} as Partial<Pet>,
  })

  function SET_PETLIST(list: Pet[]) {
    state.petList = list
  }
  function SET_CURRENT_PET(pet?: Partial<Pet> | null) {
    state.currentPet = pet || {}
  }

  /** the request under way; a call that does not force a reload waits for it */
  let loading: Promise<void> | undefined
  /** the request that was made last, also when it has ended */
  let latest: Promise<void> | undefined
  /** how many have begun: only the latest one knows all that has changed */
  let requests = 0
  async function loadPets(isCheck: boolean): Promise<void> {
    const isSameUser = rememberUser()
    const request = ++requests
    state.isPetListStale ||= !isCheck
    const reply = await $http.local.get<Reply<Pet[] | null>>($api.getPetListNew, {}, { hideError: true })
    if (!isSameUser()) return
    // whoever waits for this request gets what has become of the newer one
    if (request !== requests) return latest
    // a refusal says nothing of the user's pets
    if (Number(reply.code) !== 200) throw reply
    state.isPetListStale = false
    const list = reply.data ?? []
    // a new list makes pages choose, scroll and ask for popups anew
    if (JSON.stringify(list) !== JSON.stringify(state.petList)) SET_PETLIST(list)
    SET_CURRENT_PET(state.petList.find(({ petId }) => petId === state.currentPet.petId) ?? state.petList[0])
  }

  return {
    ...toRefs(state),
    getPet: computed(() => (petId: string) => state.petList.find(pet => pet.petId === petId)),
    /** A copy, for pickers that edit their list. */
    getPetListToPicker: computed(() => JSON.parse(JSON.stringify(state.petList)) as Pet[]),

    SET_PETLIST,
    SET_CURRENT_PET,
    EMPTY_PET() {
      SET_PETLIST([])
      SET_CURRENT_PET()
    },

    /**
     * Loads the list when there is none yet or it is out of date, or in any case with `reload`. The pet that pages show
     * stays the same one as long as the user has it. Answers with the list when it was there already. With `isCheck` nothing
     * says that the list has changed: pages go on with it meanwhile, and also when it cannot be read.
     */
    async fetchPetList({ reload = false, isCheck = false } = {}): Promise<Pet[] | undefined> {
      if (!user.isLogin) return
      if (state.petList.length && !state.isPetListStale && !reload) return state.petList
      if (!loading || reload) {
        const request = loadPets(isCheck).finally(() => {
          if (loading === request) loading = undefined
        })
        loading = latest = request
      }
      await loading
    },
  }
}
