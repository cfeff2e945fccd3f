import type { MallRefund } from '@/domain/afterSale/mallRefunds'

export const steps = ['买家申请退货', '商家处理退货申请', '买家退货给商家', '确认收货,平台审核'].map(title => ({
  title,
}))

type Verdicts = Pick<MallRefund, 'seller_state' | 'admin_state' | 'goods_state_v' | 'return_type'>

/** Which of the steps a return has come to. */
export function activeStep({ seller_state, admin_state, goods_state_v, return_type }: Verdicts) {
  if (admin_state === '已完成') return 3
  const isAgreed = seller_state === '同意'
  if (isAgreed && Number(return_type) === 2 && [1, 2].includes(Number(goods_state_v))) return Number(goods_state_v)
  if (seller_state === '不同意' || (isAgreed && admin_state !== '待处理')) return 1
  return admin_state === '待处理' ? 2 : 0
}
