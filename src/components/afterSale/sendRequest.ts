import { bus } from '@/platform/bus'
import type { Page } from '@/platform/pages'
import { accepted } from '@/utils/accepted'
import { readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { showMayBeSent } from '@/utils/mayBeSent'

/**
 * Sends the request for money that the user has filled in on `page`. Answers whether the mall has it. If that is
 * unknown, the user is led to `list`, the page with their requests, since a second request could be for the same money.
 * `changeEvent` tells the pages that show the order.
 */
export async function sendRequest(
  page: Page,
  call: Promise<unknown>,
  { list, changeEvent }: { list: string; changeEvent: 'OrderStatusChange' | 'VrOrderStatusChange' },
) {
  const [reason] = await readReply(call, accepted)
  // a user who has gone back meanwhile still looks at the order as it was
  if (!reason) bus.emit(changeEvent)
  if (reason && wasLost(reason)) await showMayBeSent(page, '申请', { text: '查看申请', to: list })
  else if (reason) tellRefusal(reason)
  return !reason
}
