import { oneAtATimeEach } from '@/hooks/guards'
import { bus } from '@/platform/bus'
import { showModal, showToast } from '@/platform/feedback'
import { askFor } from '@/utils/askFor'
import { cancelVrRefundApi } from '@/utils/services/mall'

/** Takes a request for the money of a service back, once the user has confirmed it. */
export const useCancel = (reload: () => unknown) =>
  oneAtATimeEach(String, async (refund_sn: string) => {
    if ((await showModal({ content: '确定取消退款吗？', cancelText: '再想想', confirmText: '取消退款' })) !== 'confirm')
      return
    if (await askFor(cancelVrRefundApi({ refund_sn }, { hideError: true }))) {
      showToast('取消成功')
      bus.emit('VrOrderStatusChange')
    }
    await reload()
  })
