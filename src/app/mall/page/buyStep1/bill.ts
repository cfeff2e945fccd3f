import { isPresale } from '@/domain/goods/activities'
import { fenText, yuan2fen } from '@/utils/money'
import { type OrderStore, type OrderVoucher, type OrderPresale, type Pricing, record } from './pricing'

/** What the buyer has settled on since the order was priced, and what is special about the purchase. */
export interface Terms {
  /** vouchers chosen in place of those that the mall has applied, by store */
  vouchers?: Record<string, OrderVoucher>
  /** no voucher at all */
  noVoucher?: boolean
  /** friends have helped to buy, so there is no freight to pay */
  freeFreight?: boolean
  /** goods of a flash sale: fen for one piece, and how many */
  flash?: { price: number; count: number }
}

const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

const appliedTo = (store: OrderStore) => {
  const voucher = record(store.store_voucher_info)
  return voucher?.voucher_t_id ? voucher : undefined
}

/**
 * Computes all amounts of the checkout in one place: for the screen, for the order and for the payment.
 * Stores stand in ascending order of their ids.
 */
export function billOf(pricing: Pricing, { vouchers = {}, noVoucher, freeFreight, flash }: Terms = {}) {
  const freights = pricing.address_api?.content ?? {}
  const stores = Object.keys(pricing.store_cart_list)
    .sort((a, b) => Number(a) - Number(b))
    .map(id => {
      const store = pricing.store_cart_list[id]!
      const applied = appliedTo(store)
      const voucher = noVoucher || flash ? undefined : (vouchers[id] ?? applied)
      return {
        id,
        store,
        /** takes part in the choice of vouchers */
        hasVoucher: Boolean(applied) && !flash,
        voucher,
        /** how much more than priced the choice of the voucher costs, in fen */
        extra: yuan2fen(applied?.voucher_price) - yuan2fen(voucher?.voucher_price),
        freight: freights[id] ?? '0.00',
        goods: flash ? fenText(flash.price * flash.count) : store.store_goods_total,
      }
    })
  const freight = sum(stores.map(part => yuan2fen(part.freight)))
  const extra = sum(stores.map(part => part.extra))
  const total = flash ? flash.price * flash.count + freight : yuan2fen(pricing.order_amount) + extra

  const [first] = stores.at(-1)?.store.goods_list ?? []
  const presale = first && isPresale(first) && !flash ? (record(first.pre_info) ?? {}) : undefined
  return {
    stores,
    freight,
    presale: presale && withRest(presale, extra),
    /** fen to pay now */
    payable: presale ? yuan2fen(presale.deposit) : total - (freeFreight ? freight : 0),
    /** kind, store and worth of each voucher, as the order carries them */
    vouchers: stores
      .filter(({ voucher }) => voucher)
      .map(({ id, voucher }) => `${voucher!.voucher_t_id}|${id}|${voucher!.voucher_price}`)
      .join(),
  }
}
export type Bill = ReturnType<typeof billOf>
export type StoreBill = Bill['stores'][number]

/** The chosen vouchers that can still be used after the order was priced again. */
export const stillUsable = (vouchers: Record<string, OrderVoucher>, { store_cart_list }: Pricing) =>
  Object.fromEntries(
    Object.entries(vouchers).filter(([id, { voucher_id }]) =>
      Object.values(record(store_cart_list[id]?.store_voucher_list) ?? {}).some(
        offered => offered.voucher_id === voucher_id && Number(offered.is_usable) === 1,
      ),
    ),
  )

/** Vouchers lower what is paid later, never the deposit. */
const withRest = (presale: OrderPresale, extra: number) => ({
  ...presale,
  rest: fenText(yuan2fen(presale.rest) + extra),
})

/** 12.50 as 12.5, 12.00 as 12 */
export const faceValue = (price: string) => (price.includes('.') ? price.replace(/\.?0+$/, '') : price)

/** "1|remark,2|remark,": the remark for every store of the order. Separators within the remark are replaced. */
export function remarkFor(stores: string[], remark: string) {
  const text = remark.replaceAll('|', '｜').replaceAll(',', '，')
  return [...new Set(['1', ...stores])].map(id => `${id}|${text},`).join('')
}

/** All lines of the order, store after store. */
export const allGoods = (bill: Bill) => bill.stores.flatMap(({ store }) => store.goods_list)

/** Number of the pet insurance that comes with the order, which is part of its first promotion. */
export function policyOf(bill: Bill) {
  const [first] = bill.stores.at(-1)?.store.promotions ?? []
  return (first as { 2?: { type?: string } } | undefined)?.[2]?.type ?? ''
}
