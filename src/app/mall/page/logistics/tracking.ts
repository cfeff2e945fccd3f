import type { Id } from '@/utils/wire'

/** One parcel of an order that was split. */
export interface DeliveryPackage {
  /** 0: not sent yet */
  deliver_status: Id
  totalNum: Id
  extend_pack_goods?: { goods_id: Id; goods_image: string }[]
  /** missing until it is sent */
  shipping_code?: string
  express_name?: string
}

export interface Tracking {
  express_name?: string
  shipping_code?: string
  /** lines of text for an order, records for a single parcel */
  deliver_info?: (string | { context: string; time?: string })[] | string | null
}

const SEPARATOR = '&nbsp;&nbsp;'

/** The tracking entries as steps, in the order of the mall. */
export function stepsOf(lines: Tracking['deliver_info']) {
  if (!Array.isArray(lines)) return []
  return lines.map(line => {
    if (typeof line !== 'string') return { title: line.context, time: line.time }
    const [time = '', title = ''] = line.split(SEPARATOR)
    return { title, time }
  })
}
