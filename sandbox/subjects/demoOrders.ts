import { subject, table } from '../core'
import { LIN, NEWCOMER } from '../data/users'
import { offerPayables, type Payable } from '../payments'

/* Unpaid orders without a checkout, to try the payment by itself. */

type DemoOrder = Omit<Payable, 'paid'> & { method?: string }

const order = (orderSn: string, kind: Payable['kind'], title: string, amount: number): DemoOrder => ({
  orderSn,
  kind,
  title,
  amount,
  userId: LIN,
  state: 'open',
})

const demoOrders = table<DemoOrder>('demoOrders', () => [
  order('9900001', 'mall', '低敏鸡肉猫主食罐 85g×12', 8990),
  // more than one card holds
  order('9900002', 'mallVr', '猫咪绝育手术套餐', 99800),
  // more than all cards hold
  order('9900003', 'mall', '智能自动猫砂盆', 159900),
  { ...order('9900005', 'mall', '逗猫棒三件套', 2590), userId: NEWCOMER },
])

offerPayables(number => {
  const found = demoOrders.find(({ orderSn }) => orderSn === number)
  return found && { ...found, paid: method => Object.assign(found, { state: 'paid', method }) }
})

export default subject({})
