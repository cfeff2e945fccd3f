import { computed, shallowRef, watch } from 'vue'
import { reloadPets, usePet } from '@/components/pet/usePet'
import { oneAtATime, useSubmit } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import { showModal, showToast, useWaiting } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { quietly } from '@/utils/appRequest'
import { askFor, askRepeatable } from '@/utils/askFor'
import { addingTo, makeChange } from '@/utils/makeChange'
import { wechat } from '@/utils/wechat'
import type { Id } from '@/utils/wire'

interface Service<Row> {
  /** the pet whose records these are; the current pet by default */
  petId?: string
  /** what the records are about, as "免疫" */
  kind: string
  /** all records of a pet */
  list: (petId: string) => Promise<ResultPair<{ data: Row[] | null }>>
  /** what is wrong with a draft; undefined for a valid one */
  validate?: (draft: Row) => string | undefined
  /** the facts of a record with their labels */
  factsOf: (row: Row) => [label: string, value: string][]
  /** the texts of a draft that the moderation has to accept */
  textOf: (draft: Row) => string
  save: (draft: Row, petId: string) => Promise<ResultPair<unknown>>
  remove: (row: Row) => Promise<ResultPair<unknown>>
}

/** The health records of one kind that a pet has, and the draft of the record that its owner adds or edits. */
export function useRecords<Row extends { id: number }>(service: Service<Row>) {
  const { pet: wanted, state: petState, load: loadPet } = usePet(service.petId)
  const root = useRootStore()
  /** The page stays with its first pet: the current pet changes when it is deleted elsewhere. */
  const petId = shallowRef('')
  const pet = computed(() => root.getPet(petId.value))
  const {
    answer: rows,
    state,
    load,
    restart,
  } = useLoad(
    () => service.list(pet.value!.petId),
    ({ data }) => data ?? [],
  )
  watch(
    () => pet.value?.petId,
    id => id && restart(),
    { immediate: true },
  )

  async function reload() {
    await load()
    return state.value === 'ready'
  }

  const draft = shallowRef<Row>()
  /** what the user has changed in the draft */
  const changes = shallowRef<Partial<Row>>({})
  const isEditing = shallowRef(false)
  const { clear: clearDraft } = useDraft('record', { petId, draft, changes, isEditing })
  // the current pet may be another one after a restart; only a record that was being written stays with its own
  if (!isEditing.value) petId.value = ''
  watch(wanted, found => (petId.value ||= found?.petId ?? ''), { immediate: true })
  function change(facts: Partial<Row>) {
    draft.value = { ...draft.value!, ...facts }
    changes.value = { ...changes.value, ...facts }
  }

  /** Reads the list again. Nobody waits for it: the page can be used meanwhile. */
  const renew = () => void load()
  const send = (record: Row) => service.save(record, pet.value!.petId)
  const find = (id: Id) => rows.value?.find(row => row.id === id)
  const newAdding = () =>
    addingTo<Row>({
      ids: () => rows.value?.map(({ id }) => id) ?? [],
      reload,
      isStored: (record, id) => String(service.factsOf(record)) === String(service.factsOf(find(id)!)),
      correct: (record, id) => askFor(send({ ...record, id: Number(id) }), renew),
    })
  let add = newAdding()
  function edit(record: Row) {
    add = newAdding()
    draft.value = { ...record }
    changes.value = {}
    isEditing.value = true
  }

  /** The service takes the whole record, which another phone may have changed since the list was read. */
  async function saveChanges(record: Row) {
    const reply = await askRepeatable(quietly(() => service.list(pet.value!.petId)))
    if (!reply) return
    rows.value = reply.data ?? []
    // a change can be saved twice without harm, a new record cannot
    return askFor(send({ ...record, ...find(record.id), ...changes.value }), renew)
  }

  const { showLoading, hideLoading } = useWaiting()
  const save = useSubmit(async () => {
    const record = draft.value
    if (!record || !pet.value) return
    const problem = service.validate?.(record)
    if (problem) return showToast(problem)
    const text = service.textOf(record)
    if (text && !(await wechat.validateContent({ type: 1, content: text }))) return
    const isSaved = await (record.id ? saveChanges(record) : add(record, () => send(record)))
    if (!isSaved) return
    isEditing.value = false
    clearDraft()
    showToast(record.id ? '编辑成功' : '添加成功', { icon: 'success' })
    void reloadPets()
    renew()
  }, '正在保存')

  const remove = oneAtATime(async (row: Row) => {
    const { kind } = service
    const answer = await showModal({ title: `删除${kind}`, content: `请确认是否删除${kind}记录`, confirmText: '确定' })
    if (answer !== 'confirm') return
    showLoading('加载中')
    const isRemoved = await makeChange(
      service.remove(row),
      async () => (await reload()) && !rows.value!.some(({ id }) => id === row.id),
    )
    hideLoading()
    if (!isRemoved) return
    rows.value = rows.value?.filter(({ id }) => id !== row.id)
    showToast('已删除', { icon: 'success' })
    void reloadPets()
  })

  return {
    pet,
    petState,
    loadPet,
    rows,
    state,
    load,
    draft,
    isEditing,
    edit,
    change,
    save,
    remove,
    factsOf: service.factsOf,
  }
}
