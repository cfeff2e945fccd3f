import { field } from '@/utils/appRequest/outcomes'

/** Why the mall refuses a purchase, and the way out that it offers. */
export interface Refusal {
  error?: string
  action_text?: string
  /** 1 try again with fresh data, 2 back to the goods, 5 leave the page */
  action?: number | string
}

/** An `action`: the offer does not hold for this user, who may buy at the ordinary price. */
export const WITHOUT_OFFER = 401

/** The refusal in a failed reply, if it offers a way out, which `PopDeposit` shows. */
export function actionableRefusal(reason: unknown) {
  const refusal = field(reason, 'datas') as Refusal | undefined
  return refusal?.error && refusal.action ? refusal : undefined
}
