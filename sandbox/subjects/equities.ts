import { subject } from '../core'
import { levelOf } from '../data/cards'
import { memberLevels } from '../data/equities'
import { giftBags } from '../data/giftBags'

export default subject({
  // The user's level stands beside the levels.
  'GET /customer-api/member/equity/index': ({ me, answer }) =>
    answer(memberLevels, {
      level_id: levelOf(me.healthValue).level_id,
      health_val: me.healthValue,
      user_level_etime: 0,
      notification_state: 0,
    }),

  'GET /customer-api/vip/gift/list': ({ number, query }) =>
    giftBags.filter(
      ({ id, stock }) => (!query.id || id === number('id')) && (number('stock_state') !== 1 || stock > 0),
    ),
})
