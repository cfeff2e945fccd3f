import { ref } from 'vue'
import { bus } from '@/platform/bus'
import { hideLoading, type ModalOptions, showLoading, showModal, showToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { accepted, replyMessage } from '@/utils/accepted'
import { field } from '@/utils/appRequest/outcomes'
import { tellRefusal } from '@/utils/askFor'
import { yuan2fen } from '@/utils/money'
import { ordersRoute } from '@/utils/payment/orders'
import { replace } from '@/utils/router'
import { remarkFor } from './bill'
import type { OrderGoods } from './pricing'
import { createFlashOrderApi, createOrderApi, getPinOrderStatusApi, type OrderNumbers } from './services'
import type { Checkout } from './useCheckout'

const HELP_IS_OVER = '助力补贴活动已结束'
/** Keeps taps away too: what is ordered is what the screen showed when the buyer said so. */
export const showWaiting = () => showLoading('正在提交订单')
const isSound = (line: OrderGoods) => line.state && line.storage_state

/** Makes the order of a checkout: once, however often it is asked for. */
export function useOrder(checkout: Checkout) {
  const { query, flash, state, cycle, order, invalid, invalidShown } = checkout
  const [root, mall] = [useRootStore(), useMallStore()]
  const remark = ref('')
  const agreed = ref(false)

  /** Whether the buyer agrees. */
  async function ask(question: ModalOptions) {
    hideLoading()
    const agrees = (await showModal(question)) === 'confirm'
    if (agrees) showWaiting()
    return agrees
  }

  /** An order whose answer was lost may stand all the same; whoever sends it again then has two. */
  const isLost = (failure: unknown) => field(failure, 'response') !== undefined && !field(failure, 'statusCode')
  async function tellLost(): Promise<undefined> {
    const content = '网络不稳定，订单可能已经提交，请先查看订单'
    if (!(await ask({ content, cancelText: '留在此页', confirmText: '查看订单' }))) return
    const flag = (value: unknown) => (value ? 'true' : 'false')
    replace(ordersRoute({ pageType: 'mall', pintuan: flag(query.isSpell), isPeriod: flag(query.cycle_num) }))
  }

  async function isGroupOpen() {
    const [error] = await getPinOrderStatusApi({ pin_head_order_sn: query.pin_head_order_sn })
    if (!error) return true
    const content = '抱歉，团已取消，请参与其他团'
    if (await ask({ content, showCancel: false, confirmText: '查看拼团商品' })) checkout.toGoods()
    return false
  }

  /** What keeps the order from being sent; the user has read it then. */
  async function isReady() {
    if (query.pin_head_order_sn && !(await isGroupOpen())) return false
    if (checkout.bill.value?.presale && !agreed.value) {
      showToast('请阅读并勾选协议，否则无法进行操作', { duration: 3000 })
      return false
    }
    // a price that is on its way may differ from the one on the screen
    const seen = checkout.bill.value?.payable
    if (!(await checkout.isPriced())) return false
    if (!checkout.address.value) {
      showToast('请先添加收货地址', { duration: 6000 })
      return false
    }
    if (invalid.value.length) {
      invalidShown.value = true
      return false
    }
    if (seen !== checkout.bill.value?.payable) {
      showToast('订单金额有更新，请确认后再提交', { duration: 3000 })
      return false
    }
    return true
  }

  const system = () => root.systemName as 'ios' | 'android'

  async function createOrdinary(): Promise<OrderNumbers | undefined> {
    const [pricing, bill, address] = [checkout.pricing.value!, checkout.bill.value!, checkout.address.value!]
    const { ds_uid } = root.pageCrm
    const { userAvatar = '', userName = '' } = root.userinfo
    const [error, reply] = await createOrderApi({
      member_buy_id: '',
      ifcart: query.ifcart,
      cart_id: query.cart_id,
      address_id: address.address_id,
      'chain[id]': '',
      'chain[buyer_name]': '',
      'chain[mob_phone]': '',
      'chain[tel_phone]': '',
      log_id: '',
      buyer_id: '',
      vat_hash: pricing.vat_hash,
      offpay_hash: pricing.address_api?.offpay_hash,
      offpay_hash_batch: pricing.address_api?.offpay_hash_batch,
      pay_name: 'online',
      invoice_id: '0',
      voucher: bill.vouchers,
      pd_pay: '0',
      password: '',
      fcode: '',
      rcb_pay: '0',
      rpt: '',
      pay_message: remarkFor(
        bill.stores.map(({ id }) => id),
        remark.value,
      ),
      reciver_date_msg: '',
      source: { ios: 10, android: 9 }[system()] ?? 2,
      dis_id: mall.dis_id,
      ds_uid: ds_uid || mall.dis_member_id,
      dis_type: ds_uid ? 2 : mall.dis_type,
      is_live: state.fromLive ? '1' : '0',
      first_order: pricing.first_order,
      power_id: query.power_id,
      power_state: state.originalPrice ? 1 : '',
      pin_head_order_sn: query.pin_head_order_sn,
      pin_type: query.pin_head_order_sn ? 1 : 0,
      gid: query.gid,
      pintuan: query.isSpell ? 1 : 0,
      wx_name: userName,
      wx_img: userAvatar,
      cycle_num: query.cycle_num || '',
      delivery_interval: cycle.interval,
      activity_type: query.activity_type,
      from_scene: query.from_scene,
      consult_order_sn: query.consult_order_sn,
      recommend_id: query.recommend_id,
    })
    if (isLost(error)) return tellLost()
    if (replyMessage(error, '') === HELP_IS_OVER) return buyAtOriginalPrice()
    const datas = checkout.heard(reply, error)
    if (datas?.order_sn || datas?.pay_sn) {
      mall.SET_DIS_ID('')
      const { order_sn = '', pay_sn, order_id } = datas
      return query.isSpell ? { order_sn, pay_sn: order_sn, order_id: order_sn } : { order_sn, pay_sn, order_id }
    }
    const missing = datas?.is_stock ? Object.values(datas.datas ?? {}).flat() : []
    invalid.value = [...invalid.value, ...missing.filter(line => !isSound(line))]
    if (invalid.value.length) invalidShown.value = true
    // whatever was refused, the buyer goes on from how things stand now
    else if (error) void checkout.price()
    return undefined
  }

  async function buyAtOriginalPrice() {
    const content = '非常遗憾，助力补贴活动已结束'
    const buttons = { showCancel: true, confirmText: '原价购买', cancelText: '放弃支付' }
    if (!(await ask({ content, ...buttons }))) return undefined
    state.originalPrice = true
    return (await checkout.price()) ? createOrdinary() : undefined
  }

  async function createFlash(): Promise<OrderNumbers | undefined> {
    const { goods, price, cid } = flash!
    const { goods_info, store_info, goods_image = '' } = goods
    const [pricing, bill, address] = [checkout.pricing.value!, checkout.bill.value!, checkout.address.value!]
    const parts = pricing.child_product_list ?? []
    const number = Number(query.buynum)
    const [error, reply] = await createFlashOrderApi({
      order: {
        user_agent: { ios: 2, android: 1 }[system()] ?? 3,
        channel_id: 5,
        address_id: address.address_id,
        shop_name: store_info?.store_name,
        shop_id: store_info?.store_id,
        privilege: 0,
        freight: bill.freight,
        total: bill.payable,
        goods_total: price * number,
        buyer_memo: remark.value,
        tel_phone: address.mob_phone,
        source: 2,
        order_type: 9,
        receiver_date_msg: '',
        dis_id: mall.dis_id,
        ds_uid: mall.dis_member_id,
        dis_type: Number(mall.dis_type),
        first_order: String(pricing.first_order ?? ''),
        sk_freight_encrypt: pricing.sk_freight_encrypt,
      },
      order_promotions: [],
      order_products: [
        {
          product_id: goods_info.goods_commonid,
          product_name: goods_info.goods_name,
          sku: goods_info.goods_id,
          price,
          number,
          image: goods_image.split(',')[0],
          product_type: parts.length ? 3 : Number(goods_info.is_virtual) ? 2 : 1,
          promotion_type: 11,
          promotion_id: cid,
          child_product_list: parts,
          ...(parts.length && { combine_type: 31 }),
        },
      ],
    })
    if (isLost(error)) return tellLost()
    if (accepted(reply)) return { order_sn: reply.order_sn, pay_sn: reply.pay_sn, order_id: reply.order_id }
    tellRefusal(error ?? reply)
    return undefined
  }

  /** The order's numbers, or nothing when there is no order; the user has read why. */
  async function create() {
    if (order.value) return order.value
    if (!(await isReady())) return undefined
    const created = flash ? await createFlash() : await createOrdinary()
    if (!created) return undefined
    order.value = created
    if (query.ifcart) bus.emit('CartStatusChange')
    tellWay(String(created.order_sn))
    return created
  }

  /** Tells how the user came to the order; nothing waits for it. */
  function tellWay(order_sn: string) {
    const { presale, payable } = checkout.bill.value!
    const amount = presale ? yuan2fen(presale.book_price) : payable
    void decoratePromise(root.setPageLink({ order_sn }))
    void decoratePromise(root.reportPageLinkV2({ order_sn, product_type: 1, amount }))
  }

  return { remark, agreed, create }
}
