import type { ConsultOrder } from '@/utils/services/consultations'
import { readTime } from '@/utils/dates'

/* Orders of consultations: their kinds and states in words. */

export const enumConsultType = {
  ONLINE_CONSULT: 1,
  QUICK_INQUIRY: 2,
  ONLINE_INQUIRY: 3,
  ONLINE_RETURN_VISIT: 4,
} as const

type Texts = Record<number, string | undefined>

export const orderState = {
  CANCELED: 1,
  WAITING_PAY: 10,
  PAID: 20,
  FINISHED: 30,
  REFUND_AUDIT: 4041,
  REFUND_REJECT: 4042,
  REFUND_CLOSE: 4043,
  REFUND_APPEAL: 4044,
  REFUNDED: 4047,
} as const

export const orderStateTexts: Texts = {
  1: '已取消',
  10: '待支付',
  20: '已支付',
  30: '已完成',
  4041: '退款审核',
  4042: '退款驳回',
  4043: '退款关闭',
  4044: '退款申诉中',
  4047: '已退款',
}

export const isRefund = ({ order_state = 0 }: ConsultOrder) => order_state >= orderState.REFUND_AUDIT

export const isPaid = ({ order_state }: ConsultOrder) =>
  order_state === orderState.PAID || order_state === orderState.FINISHED

export const consultState = { WAITING: 2, WAITING_REPLY: 3, DIAGNOSING: 4, ENDED: 5 } as const

/** How the label of an order looks. Waiting for the doctor stands out as much as an open payment. */
export function orderTone({ order_state, consult_state }: ConsultOrder) {
  if (order_state === orderState.WAITING_PAY) return 'due'
  if (order_state === orderState.PAID)
    return consult_state === consultState.WAITING || consult_state === consultState.WAITING_REPLY ? 'due' : 'going'
  return order_state === orderState.REFUND_AUDIT || order_state === orderState.REFUND_APPEAL ? 'going' : undefined
}

/** The progress of a paid consultation that is not over yet. */
const progressTexts: Texts = { 2: '待接诊', 3: '待回复', 4: '问诊中' }

export const progressText = ({ order_state, consult_state }: ConsultOrder) =>
  order_state === orderState.PAID ? progressTexts[Number(consult_state)] : undefined

const consultTypeTexts: Texts = { 1: '在线咨询', 2: '快速问诊', 3: '在线问诊', 4: '线上复诊' }

const consultModelTexts: Texts = { 1: '图文语音', 2: '视频问诊', 3: '电话问诊' }

export const modelText = ({ consult_model }: ConsultOrder) => consultModelTexts[Number(consult_model)] ?? ''

/** Such as "快速问诊-图文语音". */
export const consultTitle = (order: ConsultOrder) =>
  [consultTypeTexts[Number(order.consult_type)], modelText(order)].filter(Boolean).join('-')

export const isFree = ({ consult_type }: ConsultOrder) => consult_type === enumConsultType.ONLINE_CONSULT

/** Why a user wants the money back. */
export const refundReasons = [
  { text: '医生未回复', value: 1 },
  { text: '未解决问题', value: 2 },
  { text: '药品因素', value: 3 },
  { text: '服务不佳（态度差、回复慢等）', value: 4 },
  { text: '系统操作（卡顿、报错、断开等）', value: 5 },
  { text: '其他', value: 6 },
]

const serviceReasons: Texts = { 81: '医生取消订单', 82: '系统取消订单', 83: '用户取消订单' }

export const refundReasonText = (type?: number) =>
  refundReasons.find(({ value }) => value === type)?.text ?? serviceReasons[Number(type)]

/** ms in which an order can be paid */
const TIME_TO_PAY = 900_000

/** When the time to pay is over, by the phone's clock. That one may be wrong: `real_time` is the service's own time. */
export function payDeadline({ order_state, create_time, create_at, real_time }: ConsultOrder, now = Date.now()) {
  const created = create_time || create_at
  if (order_state !== orderState.WAITING_PAY || !created || !real_time) return undefined
  const left = TIME_TO_PAY - (readTime(real_time) - readTime(created))
  return left >= 0 ? now + left : undefined
}

const symptoms: Texts = {
  1: '呕吐',
  2: '软便拉稀',
  3: '皮肤问题',
  4: '眼睛问题',
  5: '泌尿问题',
  6: '绝育',
  7: '疫苗',
  8: '驱虫',
  9: '养护问题',
  99: '其它',
}

/** What the pet has: the chosen symptoms, then the owner's own words. */
export const symptomText = ({ symptom_type, symptom }: ConsultOrder) =>
  [
    ...String(symptom_type ?? '')
      .split(',')
      .map(code => symptoms[Number(code)]),
    symptom,
  ]
    .filter(Boolean)
    .join('，')
