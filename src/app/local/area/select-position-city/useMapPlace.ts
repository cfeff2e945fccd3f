import { shallowRef, watch } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { getStorageSync } from '@/platform/storage'
import { useCityInfoStore } from '@/store/cityInfo'
import { reLocation } from '@/utils/positionarea'
import { wechat } from '@/utils/wechat'
import { type Point, usePlacesAround } from './nearby'

const BEIJING: Point = { latitude: 39.909187, longitude: 116.397451 }

const pointOf = ({ lat, lng }: { lat?: Point['latitude']; lng?: Point['longitude'] } = {}): Point | undefined =>
  lat && lng ? { latitude: lat, longitude: lng } : undefined

/** Where the map is, and the places around it. It begins at the place that the address has so far. */
export function useMapPlace(move: (point: Point) => Promise<boolean | undefined>) {
  const page = usePage()
  /** known to the page that opens this one, and perhaps to a link */
  const given = { ...page.query, ...page.carry } as { lat?: string; lng?: string; id?: string; city?: string }
  const cities = useCityInfoStore()
  const start = pointOf(given) ?? pointOf(cities.positionCity.location) ?? BEIJING
  const { listAt, ...places } = usePlacesAround(start)
  onShow(places.reload)

  /** Late news of where the phone is must not take the map away from where the user has put it. */
  const follows = shallowRef(!pointOf(given))

  async function goTo(point: Point) {
    if (await move(point)) await listAt(point)
  }
  watch(
    () => cities.positionCity,
    ({ location }) => {
      const point = pointOf(location)
      if (point && follows.value) void goTo(point)
    },
  )
  function moved(point: Point) {
    follows.value = false
    void listAt(point)
  }

  let here: Point | undefined
  const locate = oneAtATime(async () => {
    follows.value = true
    if (!getStorageSync('positionCity')) return reLocation()
    if (!here) [, here] = await decoratePromise(wechat.getLocation())
    if (here) await goTo(here)
    else showToast('定位失败，请检查定位权限')
  })

  return { given, start, follows, places, moved, locate }
}
