import { computed, shallowRef, watch } from 'vue'
import { appAddPetInfo, appEditPetInfo, type BreedChoice, hidePet } from '@/components/pet/services'
import { reloadPets, usePet } from '@/components/pet/usePet'
import { useClosePage, useCloseWith } from '@/hooks/closePage'
import { oneAtATime, useSubmit } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { bus } from '@/platform/bus'
import { showToast, useModal, useWaiting } from '@/platform/feedback'
import { onLoad, onShow, onUnload, usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, removeStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import { tellRefusal } from '@/utils/askFor'
import { addingTo, makeChange } from '@/utils/makeChange'
import { push } from '@/utils/router'
import { wechat } from '@/utils/wechat'
import type { Id } from '@/utils/wire'
import { areStored, breedFacts, formOf, type PetForm, type PetRecord, recordOf, validatePetForm } from './form'

/** The form of a new or an existing pet, with the actions of the page. */
export function usePetForm() {
  const root = useRootStore()
  const { query } = usePage()
  const petId = query.petid
  const { pet, state, load } = usePet(petId)
  const start = shallowRef(formOf())
  const changes = shallowRef<Partial<PetForm>>({})
  const { clear: clearDraft } = useDraft('pet', { changes })
  const form = computed<PetForm>(() => ({ ...start.value, ...changes.value }))

  const change = (facts: Partial<PetForm>) => (changes.value = { ...changes.value, ...facts })

  // filled once only: the pet stays on the page when it is deleted and leaves the list
  const stop = watch(
    pet,
    found => {
      if (!petId || !found) return
      start.value = formOf(found)
      queueMicrotask(() => stop())
    },
    { immediate: true },
  )

  // ------------------------------------------------------------------------------------------------------------- breed

  const forgetBreed = () => removeStorageSync('selectPet')
  onLoad(load)
  onShow(() => {
    const choice = getStorageSync<BreedChoice>('selectPet')
    if (choice?.item && choice.petId === (petId ?? '')) change(breedFacts(choice))
    forgetBreed()
  })
  onUnload(forgetBreed)

  const hasNosePrint = () => Boolean(form.value.faceId || form.value.insuranceFaceId)

  /**
   * Clears the breed, since another kind has other breeds. A pet with a nose print cannot choose a breed, so it gets its
   * own one back with its own kind.
   */
  function chooseKind(petKindof: number) {
    const own = hasNosePrint() && Number(pet.value?.petKindof) === petKindof ? pet.value : undefined
    change({ petKindof, petVariety: own?.petVariety, petVarietyStr: own?.petVarietyStr ?? '' })
  }
  function chooseBreed() {
    if (hasNosePrint()) return showToast('宠物已录入鼻纹/保险鼻纹，不支持修改宠物种类信息', { duration: 3000 })
    push({ path: '/app/pet/petVariety', query: { kindof: form.value.petKindof, petid: petId } })
  }

  // -------------------------------------------------------------------------------------------------------------- save

  const { showLoading, hideLoading } = useWaiting()
  const showModal = useModal()
  const closePage = useClosePage()
  const closeWith = useCloseWith()
  const closeWithPet = useClosePage(Number(query.delta) || 1)

  /** Closes the page once the list shows the saved pet. The pet is saved already, so only the list is read again. */
  async function showSaved(addedId?: string) {
    clearDraft()
    const question = {
      title: '宠物已保存',
      content: '宠物列表还没有更新，请检查网络后重试',
      cancelText: '返回',
      confirmText: '重试',
    }
    while (!(await reloadPets())) if ((await showModal(question)) !== 'confirm') break
    bus.emit('petListChange')
    if (addedId) closeWith('checkPet', addedId)
    else closePage()
  }

  const toRecord = (facts: Partial<PetForm>, base = start.value) => recordOf({ ...base, ...facts }, root.userinfo)
  const isStored = (record: PetRecord, id: Id) => areStored(changes.value, record, root.getPet(String(id)))
  const edit = (record: PetRecord) =>
    makeChange(appEditPetInfo(record), async () => (await reloadPets()) && isStored(record, record.petId))
  const addOnce = addingTo({
    ids: () => root.petList.map(one => one.petId),
    reload: reloadPets,
    isStored,
    correct: (_, id) => edit(toRecord(changes.value, formOf(root.getPet(String(id))))),
  })
  async function add(record: PetRecord) {
    const request = { source: 3, scrmId: record.userId, thirdUserId: '', pets: [record] }
    const added = await addOnce(record, () => appAddPetInfo(request))
    if (!added) return
    const petId = String(added.id ?? (added.reply?.data || added.reply?.result?.[0] || ''))
    root.SET_CURRENT_PET({ petId, petBirthday: record.petBirthday, petKindof: record.petKindof })
    await showSaved(petId)
  }

  /**
   * The service takes the whole record, which a hospital or another phone may have changed since the list was read.
   * Answers whether the pet is still there; if not, the page says so.
   */
  async function refresh() {
    const [reason] = await decoratePromise(root.fetchPetList({ reload: true }))
    if (reason) return void tellRefusal(reason)
    start.value = formOf(pet.value)
    return Boolean(pet.value)
  }

  const save = useSubmit(async () => {
    const facts = changes.value
    const problem = validatePetForm(form.value)
    if (problem) return showToast(problem)
    if (!(await wechat.validateContent({ type: 1, content: toRecord(facts).petName }))) return
    if (!petId) await add(toRecord(facts))
    else if ((await refresh()) && (await edit(toRecord(facts)))) await showSaved()
  }, '正在保存')

  const remove = oneAtATime(async () => {
    // deleting is the less prominent answer, so that nobody taps it by habit
    const answer = await showModal({
      title: '重要提示',
      content: '注意！删除后所有宠物信息都将丢失，且不能再次找回，请谨慎操作！',
      cancelText: '删除',
      confirmText: '不删除',
      confirmColor: '#f94c27',
    })
    if (answer !== 'cancel') return
    showLoading('加载中')
    if (await makeChange(hidePet({ petId }), async () => (await reloadPets()) && !root.getPet(petId!))) {
      root.SET_PETLIST(root.petList.filter(one => one.petId !== petId))
      if (root.currentPet.petId === petId) root.SET_CURRENT_PET()
      if (!(await reloadPets()) && !root.currentPet.petId) root.SET_CURRENT_PET(root.petList[0])
      bus.emit('petListChange')
      closeWithPet()
    }
    hideLoading()
  })

  return { petId, state, load, form, change, chooseKind, chooseBreed, save, remove }
}
