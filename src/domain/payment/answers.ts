import type { ResultPair } from '@/platform/result'
import { accepted, needsSignIn, replyMessage } from '@/utils/accepted'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { readReply, type ServiceCall } from '@/utils/askFor'

/* Reads replies and failures of services that create or pay orders. */

const isServerFault = (code: number) => Math.floor(code / 100) === 5
const isCallersFault = (code: number) => Math.floor(code / 100) === 4

/**
 * Whether it is unknown what the service did: it broke down, or its answer was lost. The order may exist, or the money
 * may have been taken, so the same call must not simply be sent again.
 */
export function isAnswerLost(reason: unknown) {
  if (needsSignIn(reason)) return false
  const code = [reason, field(reason, 'data')].map(body => codeOf(body)).find(found => !Number.isNaN(found))
  // if the service itself said nothing, only a 4xx status proves that nothing was done
  return code === undefined ? !isCallersFault(codeOf(reason, 'statusCode')) : isServerFault(code)
}

// the services tell only in words why they refuse a payment; a card that has expired does not close the order
const PAID = /已经?(支付|付款)|重复(支付|付款)/
const CLOSED = /(订单|交易|团)(已|被|支付)*(取消|关闭|失效|过期|超时|结束|不存在)|订单(当前)?状态/

/** Whether a payment was refused because the order had been paid before, for example on another phone. */
export const isPaidAlready = (reason: unknown) => PAID.test(replyMessage(reason, ''))

/** Whether it was refused because the order has run out, or was cancelled elsewhere. */
export const isCancelled = (reason: unknown) => CLOSED.test(replyMessage(reason, ''))

/** The part of an accepted reply that the payment needs next. A reply without it counts as a failure. */
export function readPart<T, Part>(
  call: Promise<ResultPair<T>>,
  read: (reply: NonNullable<T>) => Part | null | undefined,
): Promise<ResultPair<Part>>
export function readPart<T, Part>(
  call: Promise<T>,
  read: (reply: NonNullable<T>) => Part | null | undefined,
): Promise<ResultPair<Part>>
export async function readPart<T, Part>(
  call: ServiceCall<T>,
  read: (reply: NonNullable<T>) => Part | null | undefined,
): Promise<ResultPair<Part>> {
  const [error, reply] = await readReply(call, accepted)
  const part = error ? undefined : read(reply)
  return part == null ? [error ?? true, undefined] : [undefined, part]
}
