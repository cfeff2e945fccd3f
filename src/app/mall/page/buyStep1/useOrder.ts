import { ref } from 'vue'
import { buysWithoutHelp, costsWhatWasShown, isGroupOpen, isHelpOver } from '@/components/payment/lastQuestions'
import { forgetLatestOrder, sendOrder } from '@/components/payment/sendOrder'
import { showOrderMayExist } from '@/components/payment/showOrderMayExist'
import { useIsInFront } from '@/hooks/whenInFront'
import { bus } from '@/platform/bus'
import { type ModalOptions, showToast, useModal, useWaiting } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { needsSignIn, replyMessage } from '@/utils/accepted'
import { tellRefusal } from '@/utils/askFor'
import { yuan2fen } from '@/utils/money'
import { isAnswerLost, readPart } from '@/domain/payment/answers'
import type { OrderGoods } from './pricing'
import { flashOrder, ordinaryOrder } from './requests'
import { createFlashOrderApi, createOrderApi } from './services'
import type { Checkout, MadeOrder } from './useCheckout'

const canBeBought = (line: OrderGoods) => line.state && line.storage_state
const flag = (value: unknown) => (value ? 'true' : 'false')

/** Creates the order of a checkout, and only one however often `create` is called. */
export function useOrder(checkout: Checkout) {
  const { query, flash, state, order, remark, invalid, invalidShown } = checkout
  const [root, mall] = [useRootStore(), useMallStore()]
  const agreed = ref(false)
  const page = usePage()
  const isInFront = useIsInFront()
  const showModal = useModal()
  const { showLoading, hideLoading } = useWaiting()
  /** It also blocks taps, so that nothing changes between the tap on the button and the order. */
  const showWaiting = () => showLoading('正在提交订单')

  async function ask(question: ModalOptions) {
    hideLoading()
    return showModal(question)
  }

  async function showLost(): Promise<undefined> {
    hideLoading()
    await showOrderMayExist(page, { pageType: 'mall', pintuan: flag(query.isSpell), isPeriod: flag(query.cycle_num) })
  }

  /** Whether the order can be sent. If not, the user has been told why. */
  async function isReady() {
    const { pin_head_order_sn } = query
    if (pin_head_order_sn && !(await isGroupOpen(pin_head_order_sn, ask, checkout.toGoods))) return false
    if (checkout.bill.value?.presale && !agreed.value) {
      showToast('请阅读并勾选协议，否则无法进行操作', { duration: 3000 })
      return false
    }
    // a price that is on its way may differ from the one on the screen
    const seen = checkout.bill.value?.payable
    const [isAtRest, seenAddress] = [!checkout.asking.value, checkout.address.value?.address_id]
    const chosen = mall.addressId
    if (!(await checkout.isPriced())) return false
    if (!checkout.address.value) {
      showToast('请先添加收货地址', { duration: 6000 })
      return false
    }
    // an address for which no price came before has not shown yet, and neither has one in place of a deleted one
    const { address_id } = checkout.address.value
    if (address_id !== seenAddress && (isAtRest || String(address_id) !== String(chosen))) {
      showToast('收货地址有更新，请确认后再提交', { duration: 3000 })
      return false
    }
    if (invalid.value.length) {
      invalidShown.value = true
      return false
    }
    return costsWhatWasShown(seen, checkout.bill.value?.payable)
  }

  /** What the buyer has chosen. An address keeps its id when it is corrected. */
  const wish = () => [
    // the first order ends the offer for newcomers, and with it this type
    { ...query, activity_type: undefined },
    flash.value?.cid,
    checkout.address.value,
    checkout.terms,
    checkout.cycle.interval,
    remark.value,
  ]

  async function createOrdinary(): Promise<MadeOrder | undefined> {
    const { payable } = checkout.bill.value!
    const [reason, made] = await sendOrder(wish(), () => {
      const call = createOrderApi(ordinaryOrder(checkout, remark.value))
      return readPart(call, ({ datas }) => datas && { ...datas, payable })
    })
    if (reason) return isAnswerLost(reason) ? showLost() : refuse(reason)
    const { order_sn = '', pay_sn, order_id, is_stock, datas: missing } = made
    if (order_sn || pay_sn) {
      mall.SET_DIS_ID('')
      const numbers = query.isSpell ? { pay_sn: order_sn, order_id: order_sn } : { pay_sn, order_id }
      return { order_sn, ...numbers, payable: made.payable }
    }
    // nothing was ordered
    forgetLatestOrder()
    if (!is_stock) return showLost()
    const lines = Object.values(missing ?? {}).flat()
    invalid.value = [...invalid.value, ...lines.filter(line => !canBeBought(line))]
    invalidShown.value = invalid.value.length > 0
    return undefined
  }

  async function refuse(reason: unknown): Promise<MadeOrder | undefined> {
    if (isHelpOver(reason)) return buyWithoutHelp()
    // prices, stock or the address may have changed
    if (!checkout.refuse(reason)) void checkout.price()
    return undefined
  }

  async function buyWithoutHelp() {
    if (!(await buysWithoutHelp(ask))) return undefined
    showWaiting()
    state.originalPrice = true
    return (await checkout.price()) && isInFront() ? createOrdinary() : undefined
  }

  async function createFlash(): Promise<MadeOrder | undefined> {
    const { payable } = checkout.bill.value!
    const [reason, made] = await sendOrder(wish(), () => {
      const call = createFlashOrderApi(flashOrder(checkout, remark.value))
      return readPart(call, ({ order_sn, pay_sn, order_id }) =>
        order_sn ? { order_sn, pay_sn, order_id, payable } : undefined,
      )
    })
    if (made) return made
    if (isAnswerLost(reason)) return showLost()
    await refuseFlash(reason)
    return undefined
  }

  /**
   * Asks for the price again. If the address or the amount has changed, that was the reason and the buyer can simply
   * send the order again; otherwise they can buy at the ordinary price.
   */
  async function refuseFlash(reason: unknown) {
    const shown = () => [checkout.address.value?.address_id, checkout.bill.value?.payable].join()
    const before = shown()
    const isPriced = !needsSignIn(reason) && (await checkout.price())
    if (!isPriced || shown() !== before) return tellRefusal(reason)
    const answer = await ask({ content: replyMessage(reason), cancelText: '原价购买', confirmText: '重新选择' })
    if (answer === 'confirm') checkout.toGoods()
    else if (answer === 'cancel') await checkout.leaveFlashSale()
  }

  /** The order's numbers. Without an order it answers with nothing, and the user has been told why. */
  async function create() {
    if (order.value) return order.value
    if (!(await isReady()) || !isInFront()) return undefined
    const created = flash.value ? await createFlash() : await createOrdinary()
    if (!created) return undefined
    order.value = created
    if (query.ifcart) bus.emit('CartStatusChange')
    reportOrigin(created)
    return created
  }

  /** Reports which pages led the user to the order. */
  function reportOrigin({ order_sn: number, payable }: MadeOrder) {
    const order_sn = String(number)
    const { presale } = checkout.bill.value!
    const amount = presale ? yuan2fen(presale.book_price) : payable
    void decoratePromise(root.setPageLink({ order_sn }))
    void decoratePromise(root.reportPageLinkV2({ order_sn, product_type: 1, amount }))
  }

  return { agreed, create, showWaiting, hideLoading }
}
