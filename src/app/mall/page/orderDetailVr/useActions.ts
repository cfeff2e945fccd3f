import type { Ref } from 'vue'
import { claimInsurance, openAfterSale, payService } from '@/components/order/orderActions'
import { type OrderDetail, useOrderActions } from '@/components/order/orderPage'
import { isHealthCard } from '@/domain/order/orderTypes'
import type { ServiceAction } from '@/domain/order/serviceOrderActions'
import { bus } from '@/platform/bus'
import { showModal } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { field } from '@/utils/appRequest/outcomes'
import { askFor, readReply, tellRefusal } from '@/utils/askFor'
import type { MallVrOrder } from '@/domain/order/mallOrders'
import { push } from '@/utils/router'
import type { FormerRefund } from './RefundSheets.vue'

interface Page {
  reload: () => unknown
  buyAgain: (order: MallVrOrder) => unknown
  /** asks the user to confirm the refund of a health card, which gives back so many yuan */
  confirmCardRefund: (amount: string) => unknown
  showFormerRefunds: (refunds: FormerRefund[]) => unknown
}

interface RefundTerms {
  /** yuan; less than was paid where something of it was used */
  allow_refund_amount?: string
}

/** The actions of an order for a service. */
export function useActions(detail: Readonly<Ref<OrderDetail<MallVrOrder> | undefined>>, page: Page) {
  const openForm = ({ order_id, erp_order_sn }: MallVrOrder, type = '') =>
    push({ path: '/app/mall/refund/refund-all-vr', query: { orderId: order_id, type, erp_order_sn } })

  /** Opens the refund form if the mall allows it. After two refunds in a year it refuses and sends the former refunds. */
  async function refund(order: MallVrOrder) {
    const screen = currentPage()
    const call = $http.mall.get<MallReply<{ order?: RefundTerms }>>(
      $api.member_vr_refund,
      { order_id: order.order_id },
      { hideError: true },
    )
    const [refusal, form] = await readReply(call)
    if (currentPage() !== screen) return
    const former = field(refusal, 'data')
    if (Array.isArray(former) && former.length) return page.showFormerRefunds(former)
    if (refusal) {
      tellRefusal(refusal)
      // a hospital may have taken the code meanwhile
      return page.reload()
    }
    if (isHealthCard(order)) page.confirmCardRefund(form.datas.order?.allow_refund_amount ?? order.order_amount)
    else openForm(order)
  }

  const { act, busy } = useOrderActions<ServiceAction, MallVrOrder>(detail, {
    insurance: ({ order }) => order.pet_insurance && claimInsurance(order.pet_insurance),
    async cancel({ order: { order_id } }) {
      const question = { title: '提示', content: '确定要取消订单吗？', cancelText: '再想想', confirmText: '取消订单' }
      if ((await showModal(question)) !== 'confirm') return
      const call = $http.mall.post($api.order_cancel_vr, { order_id }, { hideError: true })
      if (!(await askFor(call, page.reload))) return
      bus.emit('VrOrderStatusChange')
      await page.reload()
    },
    pay: ({ order }) => payService(order),
    refund: ({ order }) => refund(order),
    refundState: ({ refund }) => openAfterSale('app/mall/refund/vr/detail', 'refund_sn', refund?.refund_sn),
    again: ({ order }) => page.buyAgain(order),
  })
  const refundCard = () => detail.value && openForm(detail.value.order, 'vip')
  return { act, busy, refundCard }
}
