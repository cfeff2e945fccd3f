import { reactive, ref } from 'vue'
import { useLatest } from '@/hooks/guards'
import type { Id } from '@/utils/wire'
import { type AreaEntry, loadAreas } from './areas'

/** Province, city and district: three columns, each of which depends on the choice in the one before it. */
export function useRegionColumns(load: (parent?: Id) => Promise<AreaEntry[]> = loadAreas) {
  const columns = reactive<[AreaEntry[], AreaEntry[], AreaEntry[]]>([[], [], []])
  /** area ids, one for each column that has entries */
  const chosen = ref<Id[]>([])

  const latest = useLatest()
  /** Loads a column and those after it. In each, the entry with the given name is chosen, or else the first. */
  async function fill(first: number, parent?: Id, names: string[] = []) {
    // an answer for a province that is no longer chosen would put its cities under the new one
    const isLatest = latest()
    for (let column = first; column < columns.length; column++) columns[column] = []
    for (let column = first; column < columns.length; column++) {
      const entries = await load(parent)
      if (!isLatest()) return
      columns[column] = entries
      const entry = entries.find(({ area_name }) => area_name === names[column]) ?? entries[0]
      if (!entry) return
      parent = entry.area_id
      chosen.value = [...chosen.value.slice(0, column), parent]
    }
  }

  /** Chooses an entry; the columns after it start again at their first one. */
  async function choose(column: number, id: Id) {
    chosen.value = [...chosen.value.slice(0, column), id]
    if (column < columns.length - 1) await fill(column + 1, id)
  }

  /** The three chosen areas; nothing while a column is empty. */
  function areas() {
    const found = columns.map((column, index) => column.find(({ area_id }) => area_id === chosen.value[index]))
    return found.every(entry => entry !== undefined) ? found : undefined
  }
  const names = () => areas()?.map(({ area_name }) => area_name)

  return { columns, chosen, start: (names?: string[]) => fill(0, undefined, names), choose, areas, names }
}
