/* The three kinds of orders, and the states by which each can be filtered. */

export interface OrderState {
  /** as the service names it; all orders are '' or 0 */
  code: string | number
  title: string
  /** the tab opens this page of after-sale requests instead of filtering */
  afterSale?: string
}

export interface OrderKind {
  label: string
  states: OrderState[]
}

export const GOODS = 0
export const SERVICES = 1
export const LOCAL = 2

export const kinds: OrderKind[] = [
  {
    label: '实物',
    states: [
      { code: '', title: '全部' },
      { code: 'state_new', title: '待付款' },
      { code: 'state_send', title: '待发货' },
      { code: 'state_receive', title: '待收货' },
      { code: 'return_exchange', title: '退款/售后', afterSale: '/app/mall/refund/list' },
    ],
  },
  {
    label: '服务',
    states: [
      { code: '', title: '全部' },
      { code: 'state_new', title: '待付款' },
      { code: 'state_pay', title: '待使用' },
      { code: 'state_noeval', title: '待评价' },
      { code: 'vr_return_exchange', title: '退款/售后', afterSale: '/app/mall/refund/vr/vr-list' },
    ],
  },
  {
    label: '到家',
    states: [
      { code: 0, title: '全部' },
      { code: 10, title: '待付款' },
      { code: 33, title: '待核销' },
      { code: 25, title: '配送中' },
      { code: 30, title: '已完成' },
      { code: -2, title: '售后', afterSale: '/app/local/after-sale/index' },
    ],
  },
]

const kindsByQuery: Record<string, number | undefined> = { 1: SERVICES, 2: LOCAL }

/** The kind and the index of the state with which the list opens. */
export function initialTabs({ isvr = '', orderType = '' }: { isvr?: string; orderType?: string }) {
  const kind = kindsByQuery[isvr] ?? GOODS
  const state = kinds[kind]!.states.findIndex(({ code, afterSale }) => String(code || '') === orderType && !afterSale)
  return { kind, state: Math.max(0, state) }
}
