import type { MyGroupItem } from '../../services'

/** 0 running, 1 succeeded, 2 failed. The service updates its status late, so the amount and the time decide first. */
export function statusOf({ status, surplus_time, pay_monery, min_amount }: MyGroupItem) {
  if (pay_monery > min_amount) return 1
  return pay_monery < min_amount && surplus_time < 0 ? 2 : status
}
