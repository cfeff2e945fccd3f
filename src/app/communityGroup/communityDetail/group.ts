import type { CanvasAttributes } from '@/components/picture/drawCanvas/poster'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { imagePath } from '@/utils/images'
import { fenText } from '@/utils/money'
import { askForPair } from '@/utils/services/endpoint'
import { sliceText } from '@/utils/text'

/** Neighbours who order from one shop together. Amounts in fen. */
export interface CommunityGroup {
  id: Id
  /** 0 running, 1 succeeded, else failed */
  status: number
  /** seconds left; one that has succeeded takes orders until then */
  time: number
  /** 1: the user leads it */
  is_grouper: number
  min_amount: number
  pay_amount: number
  finance_code: string
  member_name: string
  member_profile: string
  created_at: string
  /** not 0: the leader takes the goods for all */
  final_take_type: number
  receiver_name?: string
  receiver_mobile?: string
  receiver_address?: string
  /** the user's own */
  orders?: { order_sn: string; order_id: Id }[] | null
  group_details?: { profile: string; nick_name: string; pay_amount: number; created_at: string }[] | null
}

export const getCommunityGroup = askForPair<Reply<CommunityGroup | null>>('local', 'get', $api.getMallGroupDetail)
/** The picture of a code that opens the group. */
export const getGroupCode = askForPair<{ data?: string }>('mall', 'post', $api.getMiniQrCode, {
  hideError: true,
})

export const remaining = ({ min_amount, pay_amount }: CommunityGroup) => Math.max(0, min_amount - pay_amount)

export type GroupAction = 'join' | 'share' | 'poster' | 'orders' | 'groups'
const texts: Record<GroupAction, string> = {
  join: '我要参团',
  share: '邀请好友参团',
  poster: '生成海报',
  orders: '查看我的订单',
  groups: '查看我的团',
}

/** What the user can do with a group, in the order of the buttons. */
export function actionsOf({ status, time, is_grouper, orders }: CommunityGroup) {
  const isLeader = Number(is_grouper) === 1
  const hasOrders = Boolean(orders?.length)
  const takesOrders = time > 0 && status < 2
  const offered: [GroupAction, boolean][] =
    status === 1 && time > 0
      ? [
          ['join', true],
          ['share', true],
          ['poster', isLeader],
          ['orders', hasOrders],
          ['groups', isLeader],
        ]
      : [
          ['poster', status === 0 && isLeader],
          ['share', status === 0],
          ['join', takesOrders],
          ['orders', status === 1 && hasOrders],
          ['groups', status === 1 && isLeader],
        ]
  return offered.filter(([, isPossible]) => isPossible).map(([action]) => ({ action, text: texts[action] }))
}

/** The poster that invites neighbours; `code` is the picture of a code that opens the group. */
export function posterOf(group: CommunityGroup, code: string): CanvasAttributes {
  const amount = fenText(remaining(group))
  return {
    width: 343,
    height: 462,
    bg: `${imagePath.filePath}/tavro/communityGroup/group_bg.png`,
    children: [
      { type: 'text', text: '和邻居一起拼单', style: { left: 24, top: 96, fontSize: 32, color: '#7c5a1e' } },
      { type: 'text', text: '满额成团，好物一起送到家', style: { left: 24, top: 130, fontSize: 15, color: '#7c5a1e' } },
      { type: 'radiusBg', style: { left: 10, top: 234, width: 190, height: 46, borderRadius: 23, color: '#b9812a' } },
      { type: 'roundedImg', src: group.member_profile, style: { left: 16, top: 244, borderRadius: 13 } },
      {
        type: 'text',
        text: `${sliceText(group.member_name, 3)}@团长`,
        style: { left: 48, top: 261, fontSize: 12, color: '#fff' },
      },
      { type: 'bg', style: { left: 0, top: 316, width: 343, height: 146, color: '#fff' } },
      { type: 'text', text: '还差', style: { left: 16, top: 346, fontSize: 14, color: '#000' } },
      { type: 'text', text: amount, style: { left: 48, top: 346, fontSize: 14, color: '#f94c27' } },
      {
        type: 'text',
        text: '元成团，快来参团呀~',
        // after the amount, whose digits are 8 wide
        style: { left: 54 + 8 * amount.length, top: 346, fontSize: 14, color: '#000' },
      },
      { type: 'text', text: '长按识别，进入拼团', style: { left: 16, top: 396, fontSize: 12, color: '#999' } },
      { type: 'img', src: code, needed: true, style: { left: 267, top: 361, width: 60, height: 60 } },
    ],
  }
}
