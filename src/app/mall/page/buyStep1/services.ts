import type { OrderNumbers } from '@/components/payment/KvPayButton.vue'
import type { Refusal } from '@/components/payment/refusal'
import type { MallReply, Reply } from '@/utils/appRequest'
import { $api } from '@/utils/api'
import { askForPair } from '@/utils/services/endpoint'
import type { CycleDelivery, OrderGoods, Pricing } from './pricing'

/** An order, or why there is none: goods that are out of stock, or a refusal that the buyer can react to. */
export type Creation = Partial<OrderNumbers> & Refusal & { is_stock?: unknown; datas?: Record<string, OrderGoods[]> }

// the page shows waiting and failures itself
const options = { hideError: true }
export const priceOrderApi = askForPair<MallReply<Pricing & Refusal>>('mall', 'post', $api.buy_step1, options)
export const createOrderApi = askForPair<MallReply<Creation>>('mall', 'post', $api.buy_step2, options)
export const createFlashOrderApi = askForPair<Reply & OrderNumbers>('local', 'post', $api.setOrdersubmit, {
  channel_id: 5,
  ...options,
})
export const bindOpenIdApi = askForPair('mall', 'post', $api.setOpenId, options)
export const removeGoodsApi = askForPair<MallReply>('mall', 'post', $api.remove_goods, { hideError: true })
export const getDeliveriesApi = askForPair<MallReply<CycleDelivery[]>>('mall', 'get', $api.getDelivery, {
  hideError: true,
})
