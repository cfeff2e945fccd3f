import { readTime, time, timeText } from '../core/state'

/** The parcel services. */
export const carriers = ['云雀快递', '飞燕速运', '蓝鲸物流', '小鹿快运'].map((name, index) => ({ id: index + 1, name }))

const steps: [hours: number, info: string][] = [
  [0, '寄件人已下单，等待快递员揽收'],
  [2, '快递员已揽收'],
  [7, '包裹已从营业部发出'],
  [14, '包裹已到达分拨中心，正在发往下一站'],
]

/** The events of a parcel so far, the latest first; `sent` is when it was handed over. */
export const parcelTrack = (sent: string) =>
  steps
    .map(([hours, info]) => ({ info, datetime: timeText(time(readTime(sent)).add(hours, 'hour')) }))
    .filter(({ datetime }) => datetime <= timeText())
    .reverse()
