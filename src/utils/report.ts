/*
 * Pages mark here what users look at and tap. The app has no analytics service: marks are checked and dropped, and
 * nothing is asked of the phone or a server for them. The names exported here are an interface that others rely on: they
 * stay, also where the app itself has no caller.
 */

const kinds = ['page', 'click']

interface Report {
  eventName: string
  /** "page" or "click" */
  type: string
  extraData?: object
}

/** Marks a page or a click: `report('商城商品详情-立即购买', 'click', { skuId })`. */
export function report(event: string | Report, kind = '', _data?: object) {
  const { eventName, type } = typeof event === 'string' ? { eventName: event, type: kind } : event
  if (!eventName || !kinds.includes(type)) console.error('缺少上报必传参数！')
}

type Mark = (event?: string, properties?: object) => void

/** Marks an event by its id, such as "search_button_click". */
export const BP: Mark = () => {}

/** Marks what happens to goods and orders. */
export const getSr = (): { track: Mark } => ({ track() {} })
export const $sr = getSr()
