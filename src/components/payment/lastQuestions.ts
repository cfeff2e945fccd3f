import { isAnswerLost } from '@/domain/payment/answers'
import { type ModalAnswer, type ModalOptions, showToast } from '@/platform/feedback'
import { accepted, needsSignIn, replyMessage } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { readReply, tellRefusal } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'
import type { Id } from '@/utils/wire'

/*
 * What every checkout asks before it orders something. `ask` shows a question on the checkout's own page, as `useModal`
 * does.
 */
type Ask = (question: ModalOptions) => Promise<ModalAnswer>

/** Whether an order costs what its buyer has seen. If not, they are told so, and look at it again before they order. */
export function costsWhatWasShown(shown: Id | undefined, now: Id | undefined) {
  if (Number(shown) === Number(now)) return true
  showToast('订单金额有更新，请确认后再提交', { duration: 3000 })
  return false
}

const getGroupState = askForPair('mall', 'post', $api.getPinOrderStatus, { hideError: true })

/**
 * Whether orders of a group can still be made and paid; `pin_head_order_sn` is the order that has opened it. If not, the
 * buyer has read why, and may go on to the group's goods.
 */
export async function isGroupOpen(pin_head_order_sn: Id, ask: Ask, openGoods: () => unknown) {
  const [reason] = await readReply(getGroupState({ pin_head_order_sn }), accepted)
  if (!reason) return true
  // only the mall can say that the group is over
  if (isAnswerLost(reason) || needsSignIn(reason)) {
    tellRefusal(reason)
    return false
  }
  const question = { content: '抱歉，团已取消，请参与其他团', showCancel: false, confirmText: '查看拼团商品' }
  if ((await ask(question)) === 'confirm') openGoods()
  return false
}

const HELP_IS_OVER = '助力补贴活动已结束'
/** Whether an order was refused since friends can no longer help to pay it. */
export const isHelpOver = (reason: unknown) => replyMessage(reason, '') === HELP_IS_OVER

/** Whether the buyer pays the ordinary price then. */
export async function buysWithoutHelp(ask: Ask) {
  const buttons = { confirmText: '原价购买', cancelText: '放弃支付' }
  return (await ask({ content: `非常遗憾，${HELP_IS_OVER}`, ...buttons })) === 'confirm'
}
