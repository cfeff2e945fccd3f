import { now, time, timeText } from '../core/state'
import type { GoodsOrder } from '../data/orders'

const HOUR = 3_600_000

/** What the carrier writes, by hours after the parcel has left the store. */
const steps: [hours: number, context: string][] = [
  [0, '【北京市】仓库已发货，等待快递揽收'],
  [3, '【北京市】快件已揽收，正发往转运中心'],
  [9, '【北京市】快件已到达转运中心'],
  [20, '【北京市】快件正在派送，请保持电话畅通'],
]

/** The events of a parcel so far, the newest first. */
export function traces({ shipped = 0, finished }: GoodsOrder) {
  const passed = steps
    .map(([hours, context]) => ({ context, at: shipped + hours * HOUR }))
    .filter(({ at }) => at <= now())
  if (finished) passed.push({ context: '快件已签收，感谢使用', at: finished })
  return passed.map(({ context, at }) => ({ context, time: timeText(time(at)) })).reverse()
}

export const waybillOf = ({ order_id, shipped }: GoodsOrder) => ({
  express_name: shipped ? '云雀快递' : '',
  shipping_code: shipped ? `YX2612${order_id}` : '',
})
