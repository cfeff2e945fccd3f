import type { Ref } from 'vue'
import { useModal } from '@/platform/feedback'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { tellRefusal } from '@/utils/askFor'
import type { Id } from '@/utils/wire'
import type { Checkout } from './useCheckout'

export interface RefusedGoods {
  sku_id: Id
  /** 1 out of stock, 2 and 4 no longer valid, 3 taken off the shelf */
  status: number
}

interface Ways {
  /** goods that the shop does not sell as they are in the order */
  refused: Ref<RefusedGoods[]>
  chooseAddress: () => unknown
}

/** Makes a function that tells why the shop refuses an order, and offers what helps. */
export function useOrderRefusal(checkout: Checkout, { refused, chooseAddress }: Ways) {
  const { check } = checkout
  const showModal = useModal()
  return async function showRefusal(reason: unknown) {
    // a refusal comes as an answer, or in the body of a failed request
    const bodies = [reason, field(reason, 'data')]
    const code = bodies.map(body => codeOf(body)).find(found => !Number.isNaN(found))
    const goods = bodies.map(body => field(body, 'cannot_products')).find(Array.isArray) as RefusedGoods[] | undefined
    if (code === 4001) {
      const content = '收货地址超出配送范围'
      if (checkout.isPlaceGiven) {
        const answer = await showModal({ content, showCancel: false, confirmText: '返回店铺' })
        if (answer === 'confirm') check.toShop()
        return
      }
      const answer = await showModal({ content, cancelText: '返回店铺', confirmText: '修改收货地址' })
      if (answer === 'confirm') chooseAddress()
      if (answer === 'cancel') check.toShop()
    } else if (code === 4002) await check.leave('下手晚了，店铺已打烊')
    else if (code === 4003) await check.leave('店铺关闭了Tavro到家服务')
    else if ((code === 4004 || code === 4005) && goods?.length) refused.value = goods
    else if (code === 4006 || code === 4007) {
      await checkout.refreshGoods()
      await checkout.loadPrice()
      const what = checkout.isPickup.value ? '商品价格' : '商品价格或者配送费'
      await showModal({ content: `${what}发生改变，请查看后再次提交订单`, showCancel: false, confirmText: '我知道了' })
    } else if (code === 4008) {
      const content = '店铺关闭了自提服务'
      const answer = await showModal({ content, showCancel: false, confirmText: '选择同城配送' })
      if (answer === 'confirm') checkout.isPickup.value = false
    } else tellRefusal(reason)
  }
}
