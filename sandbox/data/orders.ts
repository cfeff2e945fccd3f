import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** An order for a service or a card, which the buyer redeems in a hospital. Amounts are yuan texts. */
export interface MallVrOrder {
  userId: string
  order_id: number
  order_sn: string
  store_name: string
  /** "17" health card, "18" home doctor, else a plain service */
  order_type: string
  state_desc: '待付款' | '已支付' | '已完成' | '已取消'
  /** "10" awaits payment */
  order_state: string
  /** seconds left to pay */
  order_tips_time: number
  goods_id: number
  goods_commonid: number
  goods_name: string
  goods_image_url: string
  goods_spec: string
  goods_price: string
  goods_num: number
  order_amount: string
  payment_name: string
  add_time: string
  payment_time: string
  finnshed_time: string
  /** "1" used */
  code_list: { vr_code: string; vr_state: '0' | '1'; vr_code_desc: string; qr_pic_url: string }[]
  if_evaluation: boolean
}

const states = { 待付款: '10', 已支付: '20', 已完成: '40', 已取消: '0' }

function service(
  id: number,
  state_desc: MallVrOrder['state_desc'],
  daysAgo: number,
  goods: Pick<MallVrOrder, 'goods_id' | 'goods_name' | 'goods_image_url' | 'goods_price'>,
): MallVrOrder {
  const at = time().subtract(daysAgo, 'day')
  const paid = state_desc === '已支付' || state_desc === '已完成'
  return {
    userId: LIN,
    order_id: id,
    order_sn: `9000000000${id}`,
    store_name: 'Tavro商城',
    order_type: '1',
    state_desc,
    order_state: states[state_desc],
    order_tips_time: 0,
    goods_commonid: goods.goods_id,
    ...goods,
    goods_spec: '',
    goods_num: 1,
    order_amount: goods.goods_price,
    payment_name: paid ? '微信支付' : '',
    add_time: timeText(at),
    payment_time: paid ? timeText(at.add(1, 'minute')) : '',
    finnshed_time: state_desc === '已完成' ? timeText(at.add(2, 'day')) : '',
    code_list: paid
      ? [
          {
            vr_code: `6608${id}`,
            vr_state: state_desc === '已完成' ? '1' : '0',
            vr_code_desc: `有效期至 ${at.add(1, 'year').format('YYYY-MM-DD')}`,
            qr_pic_url: '',
          },
        ]
      : [],
    if_evaluation: state_desc === '已完成',
  }
}

export const vrOrders = table<MallVrOrder>('vrOrders', () => [
  service(4101, '已支付', 3, {
    goods_id: 120011,
    goods_name: '犬猫年度体检套餐（基础版）',
    goods_image_url: '/sandbox-picture/goods/体检-checkup.png',
    goods_price: '298.00',
  }),
  service(4102, '已完成', 41, {
    goods_id: 120012,
    goods_name: '小型犬洗护套餐 3 次',
    goods_image_url: '/sandbox-picture/goods/洗护-bath.png',
    goods_price: '199.00',
  }),
])
