import { decoratePromise } from '@/platform/result'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'

export interface AreaEntry {
  area_id: Id
  area_name: string
}

interface OfflineArea {
  id: string
  name: string
}
export interface AreaTables {
  /** provinces */
  region: OfflineArea[]
  /** from a province's id to its cities */
  city: Record<string, OfflineArea[] | undefined>
  /** from a city's id to its districts */
  country: Record<string, OfflineArea[] | undefined>
}

/** Reads the table's lines: "id province", and under it, indented, "id city district district …". */
export function readAreaTable(text: string): AreaTables {
  const tables: AreaTables = { region: [], city: {}, country: {} }
  for (const line of text.split('\n').filter(Boolean)) {
    const [id = '', name = '', ...districts] = line.trim().split(' ')
    if (line.startsWith(' ')) {
      tables.city[tables.region.at(-1)!.id]!.push({ id, name })
      tables.country[id] = districts.map((name, index) => ({ id: `${id}-${index + 1}`, name }))
    } else {
      tables.region.push({ id, name })
      tables.city[id] = []
    }
  }
  return tables
}

/** The built-in tables, loaded on demand. */
export const loadAreaTables = async () => readAreaTable((await import('./areaTable')).default)

async function offlineAreas(parent?: Id): Promise<AreaEntry[]> {
  const [error, area] = await decoratePromise(loadAreaTables())
  if (error) return []
  const list = parent === undefined ? area.region : (area.city[parent] ?? area.country[parent] ?? [])
  return list.map(({ id, name }) => ({ area_id: id, area_name: name }))
}

/** The areas below one, without an id the provinces: from the mall, or else from the built-in tables. */
export async function loadAreas(parent?: Id): Promise<AreaEntry[]> {
  const fields = parent === undefined ? {} : { area_id: parent }
  const [, reply] = await decoratePromise(
    $http.mall.get<MallReply<{ area_list?: AreaEntry[] }>>($api.listArea, fields, { hideError: true }),
  )
  const list = reply?.datas?.area_list
  return Array.isArray(list) ? list : offlineAreas(parent)
}
