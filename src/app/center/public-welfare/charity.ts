import type { CharityActivity } from '@/components/goods/publicWelfareList/activity'
import { useLoad } from '@/hooks/useLoad'
import type { Reply } from '@/utils/appRequest'
import { queryUserStatisticApi } from '@/utils/services/charity'

/* What the pages of the charity programme share. */

export interface ActivityListReply extends Reply<CharityActivity[] | null> {
  /** number of all activities */
  total?: number
}

/** What the signed-in user has given and has left. */
export interface CharityUserStatistic {
  /** projects */
  activity_num?: number
  /** coins given */
  vote_num?: number
  /** coins left */
  coin_num?: number
}
export const useStatistic = () =>
  useLoad(
    () => queryUserStatisticApi<Reply<CharityUserStatistic | null>>(),
    ({ data }) => data,
  )

/** For the shared dialog. */
export const coinRules = {
  title: '如何获取爱心币',
  showCancelButton: false,
  maskClick: true,
  content: [
    '1. Tavro注册新人，享受1分钱购买爱心币特权；',
    '2. 首次登录Tavro公益，赠送爱心币；',
    '3. 分享公益活动或活动海报给好友，并且好友首次投币献爱心，返给分享人爱心币；',
    '4. 积分兑换爱心币。',
  ]
    .map(line => `<p>${line}</p>`)
    .join(''),
}

/** The target of an activity in goods: "300袋猫粮". */
export const goodsText = ({ goods_count = '', goods_unit = '', goods_name = '' }: Partial<CharityActivity>) =>
  `${goods_count}${goods_unit}${goods_name}`

/** "2万", "1.2345万"; smaller numbers as they are. */
export function coinsText(coins = 0) {
  if (!coins) return ''
  return coins >= 10000 ? `${coins / 10000}万` : String(coins)
}
