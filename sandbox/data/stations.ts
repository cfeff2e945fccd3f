import { time, timeText } from '../core/state'
import { kilometres } from './hospitals'
import { landmarks, type Point } from './places'
import type { Shop } from './shops'

/** How far a buyer walks for their goods, in kilometres. */
const WALK = 5

/** Where a shop hands its goods over near a place, the nearest station first. */
export function stationsOf(shop: Shop, place: Point, walk = WALK) {
  if (!shop.stations) return []
  const tomorrow = time().add(1, 'day').startOf('day').add(18, 'hour')
  return landmarks
    .map((landmark, index) => ({ landmark, id: 8801 + index, km: kilometres(place, landmark.location) }))
    .filter(({ km }) => km <= walk)
    .sort((a, b) => a.km - b.km)
    .map(({ landmark: { title, street, number }, id, km }) => ({
      id,
      name: `${title}配送站`,
      distance: `${km}km`,
      address: `${street}${number}号`,
      progress_notice: '今日已有邻居下单，满额后统一配送',
      expected_desc: '明天18:00前',
      expected_time: timeText(tomorrow),
    }))
}
