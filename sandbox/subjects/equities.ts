import { subject, time } from '../core'
import { levelOf } from '../data/cards'
import { memberLevels } from '../data/equities'
import { giftBags } from '../data/giftBags'

export default subject({
  // The user's level stands beside the levels.
  'GET /customer-api/member/equity/index': ({ user, answer }) =>
    answer(memberLevels, {
      level_id: levelOf(user?.healthValue ?? 0).level_id,
      health_val: user?.healthValue ?? 0,
      user_level_etime: user?.healthValue ? time().add(210, 'day').unix() : 0,
      notification_state: 0,
    }),

  'GET /customer-api/vip/gift/list': ({ number, query }) =>
    giftBags.filter(
      ({ id, stock }) => (!query.id || id === number('id')) && (number('stock_state') !== 1 || stock > 0),
    ),
})
