import { type ListPage, usePagedList } from '@/hooks/usePagedList'
import { type NearbyPlace, reverseGeocode } from '@/platform/map'
import type { ResultPair } from '@/platform/result'
import type { Id } from '@/utils/wire'

export interface Point {
  latitude: Id
  longitude: Id
}

/** The places around a point. `listAt` moves the point; the old places stay until the new ones are there. */
export function usePlacesAround(point: Point) {
  const { rows, state, reload, retry } = usePagedList<NearbyPlace>(
    async (): Promise<ResultPair<ListPage<NearbyPlace>>> => {
      const [error, found] = await reverseGeocode(point, { places: true })
      return error ? [error, undefined] : [undefined, { rows: found.pois, more: false }]
    },
  )
  function listAt(next: Point) {
    point = next
    return reload()
  }
  return { poiList: rows, state, reload, retry, listAt }
}
