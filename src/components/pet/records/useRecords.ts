import { shallowRef, watch } from 'vue'
import { reloadPets, usePet } from '@/components/pet/usePet'
import { oneAtATime } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import { showModal, showToast, useWaiting } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { askFor } from '@/utils/askFor'
import { addingTo, makeChange } from '@/utils/makeChange'
import { wechat } from '@/utils/wechat'

interface Service<Row> {
  /** the pet whose records these are; the current pet by default */
  petId?: string
  /** what the records are about, as "免疫" */
  kind: string
  /** all records of a pet */
  list: (petId: string) => Promise<ResultPair<{ data: Row[] | null }>>
  /** what is wrong with a draft; undefined for a valid one */
  validate?: (draft: Row) => string | undefined
  /** the texts of a draft that the moderation has to accept */
  textOf: (draft: Row) => string
  save: (draft: Row, petId: string) => Promise<ResultPair<unknown>>
  remove: (row: Row) => Promise<ResultPair<unknown>>
}

/** The health records of one kind that a pet has, and the draft of the record that its owner adds or edits. */
export function useRecords<Row extends { id: number }>(service: Service<Row>) {
  const { pet, state: petState, load: loadPet } = usePet(service.petId)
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
  const isEditing = shallowRef(false)
  const { clear: clearDraft } = useDraft('record', { draft, isEditing })
  const newAdding = () =>
    addingTo({
      ids: () => rows.value?.map(({ id }) => id),
      reload,
      isSent: id =>
        rows.value?.some(row => row.id === id && service.textOf(row) === service.textOf(draft.value!)) ?? false,
    })
  let add = newAdding()
  function edit(record: Row) {
    add = newAdding()
    draft.value = { ...record }
    isEditing.value = true
  }

  const change = (facts: Partial<Row>) => (draft.value = { ...draft.value!, ...facts })

  const { showLoading, hideLoading } = useWaiting()
  const save = oneAtATime(async () => {
    const record = draft.value
    if (!record || !pet.value) return
    const problem = service.validate?.(record)
    if (problem) return showToast(problem)
    const text = service.textOf(record)
    if (text && !(await wechat.validateContent({ type: 1, content: text }))) return
    showLoading('加载中')
    const send = () => service.save(record, pet.value!.petId)
    // a change can be saved twice without harm, a new record cannot
    const isSaved = await (record.id ? askFor(send(), load) : add(send))
    hideLoading()
    if (!isSaved) return
    isEditing.value = false
    clearDraft()
    showToast(record.id ? '编辑成功' : '添加成功', { icon: 'success' })
    void reloadPets()
    await load()
  })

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
    rows.value = rows.value?.filter(one => one !== row)
    showToast('已删除', { icon: 'success' })
    void reloadPets()
  })

  return { pet, petState, loadPet, rows, state, load, draft, isEditing, edit, change, save, remove }
}
