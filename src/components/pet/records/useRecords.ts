import { shallowRef, watch } from 'vue'
import { reloadPets, usePet } from '@/components/pet/usePet'
import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { askFor } from '@/utils/askFor'
import { wechat } from '@/utils/wechat'

interface Service<Row> {
  /** the pet whose records these are; without an id the one that pages show */
  petId?: string
  /** what the records are about, as "免疫" */
  kind: string
  /** all records of a pet */
  list: (petId: string) => Promise<ResultPair<{ data: Row[] | null }>>
  /** what is wrong with a draft, or nothing */
  check?: (draft: Row) => string | undefined
  /** what of a draft others may read */
  textOf: (draft: Row) => string
  save: (draft: Row, petId: string) => Promise<ResultPair<unknown>>
  remove: (row: Row) => Promise<ResultPair<unknown>>
}

/** The health records of one kind that a pet has, with the draft of the one that its owner writes. */
export function useRecords<Row extends { id: number }>(service: Service<Row>) {
  const { pet, state: petState, load: loadPet } = usePet(service.petId)
  const {
    answer: rows,
    state,
    load,
  } = useLoad(
    () => service.list(pet.value!.petId),
    ({ data }) => data ?? [],
  )
  watch(
    () => pet.value?.petId,
    id => id && load(),
    { immediate: true },
  )

  const draft = shallowRef<Row>()
  const writing = shallowRef(false)
  function write(record: Row) {
    draft.value = { ...record }
    writing.value = true
  }

  const change = (facts: Partial<Row>) => (draft.value = { ...draft.value!, ...facts })

  const save = oneAtATime(async () => {
    const written = draft.value
    if (!written || !pet.value) return
    const problem = service.check?.(written)
    if (problem) return showToast(problem)
    const text = service.textOf(written)
    if (text && !(await wechat.validateContent({ type: 1, content: text }))) return
    showLoading('加载中')
    const isSaved = await askFor(service.save(written, pet.value.petId))
    hideLoading()
    if (!isSaved) return
    writing.value = false
    showToast(written.id ? '编辑成功' : '添加成功', { icon: 'success' })
    void reloadPets()
    await load()
  })

  const remove = oneAtATime(async (row: Row) => {
    const { kind } = service
    const answer = await showModal({ title: `删除${kind}`, content: `请确认是否删除${kind}记录`, confirmText: '确定' })
    if (answer !== 'confirm') return
    showLoading('加载中')
    const isGone = await askFor(service.remove(row))
    hideLoading()
    if (!isGone) return
    rows.value = rows.value?.filter(one => one !== row)
    showToast('已删除', { icon: 'success' })
    void reloadPets()
  })

  return { pet, petState, loadPet, rows, state, load, draft, writing, write, change, save, remove }
}
