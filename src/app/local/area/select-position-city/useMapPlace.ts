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

/** The position of the map and the places around it. The map starts at the present place of the address. */
export function useMapPlace(move: (point: Point) => Promise<boolean | undefined>) {
  const page = usePage()
  /** the present place, from the page below or from a link */
  const given = { ...page.query, ...page.carry } as { lat?: string; lng?: string; id?: string; city?: string }
  const cities = useCityInfoStore()
  const start = pointOf(given) ?? pointOf(cities.positionCity.location) ?? BEIJING
  const { listAt, ...places } = usePlacesAround(start)
  onShow(places.reload)

  /** The map follows the position of the phone until the user moves it or comes with a place. */
  const followsPhone = shallowRef(!pointOf(given))

  async function goTo(point: Point) {
    if (await move(point)) await listAt(point)
  }
  watch(
    () => cities.positionCity,
    ({ location }) => {
      const point = pointOf(location)
      if (point && followsPhone.value) void goTo(point)
    },
  )
  function moved(point: Point) {
    followsPhone.value = false
    void listAt(point)
  }

  let here: Point | undefined
  const locate = oneAtATime(async () => {
    followsPhone.value = true
    if (!getStorageSync('positionCity')) return reLocation()
    if (!here) [, here] = await decoratePromise(wechat.getLocation())
    // the user may have moved the map meanwhile
    if (!followsPhone.value) return
    if (here) await goTo(here)
    else showToast('定位失败，请检查定位权限')
  })

  return { given, start, followsPhone, places, moved, locate }
}
