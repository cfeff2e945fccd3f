import type { Id } from '@/utils/wire'

/** A kind of message, which the user may get as often as they have agreed to it. */
export interface NoticeSubscription {
  message_type: number
  message_title: string
  /** how many more may come */
  number: Id
  template_id: string
}

/** How the service calls the kinds when they are switched on. */
export const noticeKeys: Record<number, string | undefined> = {
  1: 'user_level',
  2: 'integral',
  3: 'voucher',
  4: 'queuing',
  5: 'register',
  6: 'service',
  7: 'vr_code_use',
  8: 'vr_code_expire',
  9: 'vip_card_expire',
}
