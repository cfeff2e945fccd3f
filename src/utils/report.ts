import { getSystemInfo } from '@/platform/device'
import { currentPage, pageBelow } from '@/platform/pages'
import { useLocationStore } from '@/store/location'
import { useRootStore } from '@/store/root'
import type { Position } from '@/store/types'
import { parseRoute } from './router'

/*
 * Pages mark here what users look at and tap. The app has no analytics service: events are put together and dropped, and
 * nothing is asked of the phone or a server for them.
 */

/** Now, on the phone's clock, as "YYYY-MM-DD HH:mm:ss". */
export function localTime(date = new Date()) {
  const shifted = new Date(date.getTime() - date.getTimezoneOffset() * 60000)
  return shifted.toISOString().slice(0, 19).replace('T', ' ')
}

interface ReportEvent {
  eventName?: string
  /** 1 page, 2 click */
  type?: number
  extra?: object
  base: object
}

export async function sendReport({ eventName, type }: ReportEvent) {
  if (!eventName || !type) console.error('缺少上报必传参数！')
}

export const getLonLat = (place?: Position) => (place?.location ? `${place.location.lat},${place.location.lng}` : '')

const kinds: Record<string, number | undefined> = { page: 1, click: 2 }

interface Report {
  eventName: string
  type: string
  extraData?: object
}

/** Marks a page or a click: `report('商城商品详情-立即购买', 'click', { skuId })`. */
export function report(event: string | Report, kind = '', data?: object) {
  const { eventName, type, extraData } =
    typeof event === 'string' ? { eventName: event, type: kind, extraData: data } : event
  const [page, before] = [currentPage(), pageBelow()].map(page => page && parseRoute(page).fullPath)
  const { globalRequestId, pageRequestIds } = useRootStore()
  const route = currentPage()?.route ?? ''
  const base = {
    To: 'PageRequest',
    GlobalRequestId: globalRequestId,
    PageRequestId: pageRequestIds[route],
    Path: route,
    Args: page?.split('?').slice(1).join('?') ?? '',
    BeforePath: before ?? '',
    RequestTime: localTime(),
  }
  void sendReport({ eventName, type: kinds[type], extra: extraData, base })
}

/** Marks that somebody has signed in. */
export async function globalReport() {
  const { globalRequestId, userinfo } = useRootStore()
  const { userLocation } = useLocationStore()
  const { system, brand, model } = getSystemInfo()
  const base = {
    To: 'GlobalRequest',
    GlobalRequestId: globalRequestId,
    UserId: userinfo.userId,
    ChannelId: 1,
    UserAgent: 3,
    City: userLocation.name,
    LonLat: getLonLat(userLocation),
    Os: system,
    Device: [brand, model].join(),
    RequestTime: localTime(),
  }
  await sendReport({ eventName: '公共信息上报', type: 1, base })
}

type Mark = (event?: string, properties?: object) => void

/** Marks an event by its id, such as "search_button_click". */
export const BP: Mark = () => {}

/** Marks what happens to goods and orders. */
export const getSr = (): { track: Mark } => ({ track() {} })
export const $sr = getSr()
