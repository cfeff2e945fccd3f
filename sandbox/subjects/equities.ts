import { type Call, subject, time } from '../core'
import { levelOf, levels } from '../data/cards'
import { equityDetails, equityPictures, memberLevels } from '../data/equities'
import { giftBags } from '../data/giftBags'
import { goodsOrders } from '../data/orders'
import { healthRecords } from '../data/healthRecords'
import { emoji } from '../pictures/drawings'
import { emojiFor } from '../pictures/words'

/** The addresses of the equities' pictures do not say what to draw. */
const pictures = equityPictures.map((words, index) => [
  `GET /tavro/center/member/icon-equity-${index + 1}.png`,
  ({ file }: Pick<Call, 'file'>) => {
    const drawn = emoji(emojiFor([words]) ?? '🎁', 50, 52, 52)
    return file(
      `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"><rect width="100" height="100" fill="#fff3d6"/>${drawn}</svg>`,
      'image/svg+xml',
    )
  },
])

export default subject({
  ...Object.fromEntries(pictures),

  // The user's level stands beside the levels.
  'GET /customer-api/member/equity/index': ({ user, answer }) =>
    answer(memberLevels, {
      level_id: levelOf(user?.healthValue ?? 0).level_id,
      health_val: user?.healthValue ?? 0,
      user_level_etime: user?.healthValue ? time().add(210, 'day').unix() : 0,
      notification_state: 0,
    }),

  // The list stands beside the data.
  'GET /mall/user/level/list': ({ answer }) => answer(null, { list: levels }),
  'GET /customer-api/member/user/equity': () => equityDetails,

  'GET /customer-api/member/health/detail': ({ me, number, answer, page }) => {
    const own = healthRecords.filter(
      ({ userId, type }) => userId === me.userId && (!number('type') || type === number('type')),
    )
    const { rows, total } = page(own)
    return answer(rows, { total })
  },

  'GET /customer-api/vip/gift/info': ({ me, text }) => {
    const taken = goodsOrders.find(
      order => order.userId === me.userId && order.because === text('order_sn') && order.state,
    )
    const bag = giftBags.find(({ goods_id }) => goods_id === taken?.lines[0]!.sku)
    return taken && bag ? { ...bag, order_sn: taken.order_sn } : null
  },
  'GET /customer-api/vip/gift/list': ({ number, query }) =>
    giftBags.filter(
      ({ id, stock }) => (!query.id || id === number('id')) && (number('stock_state') !== 1 || stock > 0),
    ),
})
