import { isPosted, type LocalOrderDetail, waitsInShop } from '@/domain/localShop/localOrders'
import type { Id } from '@/utils/wire'

/** An order as its service sends it: old ones have gaps. */
export const readOrder = ({ orderListInfo, deliveryInfo, ...rest }: Partial<LocalOrderDetail>) =>
  orderListInfo && {
    ...rest,
    orderListInfo: { ...orderListInfo, productList: orderListInfo.productList ?? [] },
    deliveryInfo: deliveryInfo ?? {},
  }

/** Questions about posted goods go to the customer service, all others to the shop. */
export const asksService = (order: LocalOrderDetail) => isPosted(order) && !waitsInShop(order)

const refundTexts: Record<number, string | undefined> = {
  1: '退款中',
  2: '退款关闭',
  3: '退款成功',
  6: '退款中',
  7: '退款中',
  8: '退款失败',
}
export const refundText = (state: Id) => refundTexts[Number(state)] ?? ''

const payModes: Record<string, string | undefined> = {
  1: '支付宝',
  2: '微信',
  3: '美团',
  4: '其他',
  5: '饿了么',
  6: '京东支付',
  8: '储值卡',
}
export const payModeText = (mode?: Id) => payModes[String(mode)] ?? ''

/** The history of the order, the latest step first. */
export const stepsOf = ({ deliveryInfo }: LocalOrderDetail) =>
  (deliveryInfo.nodes ?? [])
    .filter(({ message }) => message !== '调度中')
    .map(({ message, createTime }) => ({
      title: message === '商家终审完成自动发起退款申请' ? '退款成功' : message,
      time: createTime,
    }))
    .reverse()

/** Where the rider is: the service sends a JSON text with millionths of a degree. */
export function riderPlace(text?: string | null) {
  try {
    const { lat, lng } = JSON.parse(text ?? '') as { lat?: unknown; lng?: unknown }
    const [latitude, longitude] = [Number(lat) / 1e6, Number(lng) / 1e6]
    return latitude && longitude ? { latitude, longitude } : undefined
  } catch {
    return undefined
  }
}
