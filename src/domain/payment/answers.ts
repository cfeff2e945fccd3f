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

/** Whether a payment was refused because the order had been paid before, for example on another phone. */
export const isPaidAlready = (reason: unknown) => replyMessage(reason, '').includes('已支付')

/** Whether it was refused because the order has run out, or was cancelled elsewhere. */
export const isCancelled = (reason: unknown) => replyMessage(reason, '').includes('已取消')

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
