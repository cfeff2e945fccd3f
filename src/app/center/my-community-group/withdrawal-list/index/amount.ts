import { fenText, yuan2fen } from '@/utils/money'
import { decimalOf } from '@/utils/text'

/** fen */
const MIN_AMOUNT = 5000

/** What was typed, as an amount with at most two decimals. One that is pasted may read "￥1,200.00". */
export const amountText = (typed: string) =>
  /^\d*(\.\d{0,2})?/.exec(decimalOf(typed.replace(/^\s*[¥￥]\s*|,(?=\d{3})/g, '')))![0]

/** Why an amount cannot be withdrawn; nothing when it can. */
export function validateAmount(yuan: string, available: number): string | undefined {
  const fen = yuan2fen(yuan)
  if (!fen) return '提现金额不能为空!'
  if (fen < MIN_AMOUNT) return '最低提现金额50元!'
  return fen > available ? `您可提现额度：${fenText(available)}` : undefined
}
