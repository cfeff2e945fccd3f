import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { remarkFor } from './bill'
import type { Checkout } from './useCheckout'

/* The request bodies for the two services that create orders, made from what the checkout shows. */

const system = () => useRootStore().systemName as 'ios' | 'android'

/** All three are there: an order is only sent after it was priced and has an address. */
const shownIn = ({ pricing, bill, address }: Checkout) => [pricing.value!, bill.value!, address.value!] as const

export function ordinaryOrder(checkout: Checkout, remark: string) {
  const { query, state, cycle } = checkout
  const [root, mall] = [useRootStore(), useMallStore()]
  const [pricing, bill, address] = shownIn(checkout)
  const { ds_uid } = root.pageCrm
  const { userAvatar = '', userName = '' } = root.userinfo
  return {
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
      remark,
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
  }
}

export function flashOrder(checkout: Checkout, remark: string) {
  const { query, flash } = checkout
  const mall = useMallStore()
  const [pricing, bill, address] = shownIn(checkout)
  const { goods, price, cid } = flash.value!
  const { goods_info, store_info, goods_image = '' } = goods
  const parts = pricing.child_product_list ?? []
  const number = Number(query.buynum)
  const singleType = Number(goods_info.is_virtual) ? 2 : 1
  return {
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
      buyer_memo: remark,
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
        product_type: parts.length ? 3 : singleType,
        promotion_type: 11,
        promotion_id: cid,
        child_product_list: parts,
        combine_type: parts.length ? 31 : undefined,
      },
    ],
  }
}
