import { time, timeText } from '../core/state'

/** The parcel services. */
export const carriers = ['云雀快递', '飞燕速运', '蓝鲸物流', '小鹿快运'].map((name, index) => ({ id: index + 1, name }))

/** The events of a parcel on its way, the latest first. */
export const parcelTrack = () =>
  [
    [2, '包裹已到达分拨中心，正在发往下一站'],
    [9, '包裹已从营业部发出'],
    [14, '快递员已揽收'],
  ].map(([hours, info]) => ({ info: String(info), datetime: timeText(time().subtract(Number(hours), 'hour')) }))
