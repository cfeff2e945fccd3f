import { computed, type Ref, shallowRef } from 'vue'
import { claimInsurance, payService } from '@/components/order/orderActions'
import { oneAtATime } from '@/hooks/guards'
import { showModal } from '@/platform/feedback'
import { currentPage, pageBelow } from '@/platform/pages'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { field } from '@/utils/appRequest/outcomes'
import { askFor, readReply, tellRefusal } from '@/utils/askFor'
import type { MallVrOrder, OrderRefund } from '@/utils/mallOrders'
import { back, push } from '@/utils/router'
import { isHealthCard, type ServiceAction } from './order'
import type { FormerRefund } from './RefundSheets.vue'

interface Shown {
  order: MallVrOrder
  refund?: OrderRefund | null
}
interface Page {
  reload: () => unknown
  buyAgain: (order: MallVrOrder) => unknown
  /** asks whether a health card is to be given back */
  askToRefund: () => unknown
  showFormerRefunds: (refunds: FormerRefund[]) => unknown
}
const REFUND_DETAIL = 'app/mall/refund/vr/detail'

/** What the buttons of a service order do. */
export function useActions(shown: Readonly<Ref<Shown | undefined>>, page: Page) {
  async function openRefund({ order_id, erp_order_sn }: MallVrOrder, type = '') {
    const asked = $http.mall.get($api.member_vr_refund, { order_id }, { hideError: true })
    const screen = currentPage()
    const [refusal] = await readReply(asked)
    if (currentPage() !== screen) return
    const former = field(refusal, 'data')
    if (Array.isArray(former) && former.length) return page.showFormerRefunds(former)
    if (refusal) return tellRefusal(refusal)
    push({ path: '/app/mall/refund/refund-all-vr', query: { orderId: order_id, type, erp_order_sn } })
  }

  const actions: Record<ServiceAction, (shown: Shown) => unknown> = {
    insurance: ({ order }) => order.pet_insurance && claimInsurance(order.pet_insurance),
    async cancel({ order: { order_id } }) {
      if ((await showModal({ title: '提示', content: '确定要取消订单吗？' })) !== 'confirm') return
      if (await askFor($http.mall.post($api.order_cancel_vr, { order_id }, { hideError: true }))) await page.reload()
    },
    pay: ({ order }) => payService(order),
    refund: ({ order }) => (isHealthCard(order) ? page.askToRefund() : openRefund(order)),
    refundState({ refund }) {
      const below = pageBelow()
      if (below?.route === REFUND_DETAIL && below.query.refund_sn === refund?.refund_sn) return back()
      push({ path: `/${REFUND_DETAIL}`, query: { refund_sn: refund?.refund_sn } })
    },
    again: ({ order }) => page.buyAgain(order),
  }
  const chosen = shallowRef<ServiceAction>()
  const act = oneAtATime(async (action: ServiceAction) => {
    chosen.value = action
    if (shown.value) await actions[action](shown.value)
  })
  const busy = computed(() => (act.busy ? chosen.value : undefined))
  const refundCard = oneAtATime(async () => {
    if (shown.value) await openRefund(shown.value.order, 'vip')
  })
  return { act, busy, refundCard }
}
