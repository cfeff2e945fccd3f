import { makePhoneCall } from '@/platform/otherApps'
import { showToast } from '@/platform/feedback'

/** Calls a shop; not every shop has told its number. */
export function callShop(mobile?: string) {
  if (mobile) void makePhoneCall(mobile)
  else showToast('商家未设置电话')
}
