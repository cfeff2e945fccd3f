/*
 * Lets users collect digital pictures and runs the campaign around them. A user first registers an
 * identity, which is required for claiming a picture or a coupon; what was claimed is kept in a
 * table of owners, while each series counts down what is left. The flag sent to the app is worked
 * out from both on each request. Venues add goods that are unlocked by buying them or by friends
 * opening a shared link, and these opens are kept in a table too.
 */
import { subject, table, time } from '../core'
import { findSku, findSpu, fullName, pictureOf, specText } from '../data/goods'
import { goodsOrders } from '../data/orders'
import { isMobile, LIN, type User } from '../data/users'
import { findVoucher } from '../data/vouchers'
import { claimVoucher, hasClaimed } from '../shop/vouchers'

/* Pictures that users collect, and the campaign around them. */

const [LOCKED, CLAIMABLE, CLAIMED, NONE_LEFT] = [-1, 0, 1, 2]
/**
 * Sent as the code of a refusal, so that the app can tell a missing identity check from other
 * reasons.
 */
const NOT_BOUND = 401
/**
 * This many different friends opening a shared link unlock the goods in a venue.
 */
const FRIENDS = 5

interface Series {
  series_id: string
  name: string
  image_url: string
  desc: string
  /** where it is shown: 1 a list, 2 with a coupon, 3 in a venue */
  type: number
  /**
   * Pieces that can still be claimed; at 0 the series shows as NONE_LEFT to those who do not own
   * it.
   */
  left: number
  /** only for members who have spent enough */
  closed?: true
}
const art = (name: string, words: string) => `/sandbox-picture/story/${name}-${words}@600x600.png`
const notice = '藏品为虚拟数字商品，非实物。领取前需完成身份验证，同一身份每款限领一份，不得用于商业用途。'

const series = table<Series>('collectibleSeries', () =>
  (
    [
      ['S1', '太空喵一号', 'cat', 1, 920],
      ['S2', '星球汪队长', 'dog', 1, 920],
      ['S3', '银河布偶', 'cat', 1, 0],
      ['S4', '彗星柯基', 'dog', 2, 300],
      ['S5', '月球奶牛猫', 'cat', 2, 300],
      ['S6', '一号星守护者', 'cat', 3, 920],
    ] as const
  ).map(([series_id, name, words, type, left]) => {
    // The field closed is true for S5 and undefined otherwise, never false, as its type demands.
    return {
      series_id,
      name,
      image_url: art(name, words),
      desc: notice,
      type,
      left,
      closed: series_id === 'S5' || undefined,
    }
  }),
)

const owned = table<{ userId: string; series_id: string }>('collectibles', () => [{ userId: LIN, series_id: 'S2' }])
/** users whose identity was checked; their documents are not kept */
const bound = table<{ userId: string }>('collectibleHolders', () => [{ userId: LIN }])
/**
 * Starts with three friends for goods 2430 in venue 1, so two more are needed to reach FRIENDS.
 */
const shareOpens = table<{ venue: number; goods: number; sharer: string; friend: string }>('venueShares', () =>
  [1, 2, 3].map(friend => ({ venue: 1, goods: 2430, sharer: LIN, friend: `F${friend}` })),
)

/**
 * Without a user the comparison is with undefined, which matches no owner, so guests own nothing.
 */
const has = (user: User | undefined, id: string) =>
  owned.some(({ userId, series_id }) => userId === user?.userId && series_id === id)
/**
 * Owning comes before stock: someone who took the last piece sees CLAIMED and not NONE_LEFT.
 * Coupons use the same rule.
 */
const claimState = (isClaimed: boolean, left: number) => {
  if (isClaimed) return CLAIMED
  return left ? CLAIMABLE : NONE_LEFT
}
function flagOf({ series_id, left, closed }: Series, user?: User) {
  const isClaimed = has(user, series_id)
  // The lock applies only to those who do not own the series. S5 is LOCKED for a user without it,
  // although 300 are left, and S3 is NONE_LEFT with its 0.
  return closed && !isClaimed ? LOCKED : claimState(isClaimed, left)
}

/**
 * Leaves out type, left and closed; the app learns of them only through the flag.
 */
const shown = (entry: Series, user?: User) => ({
  series_id: entry.series_id,
  name: entry.name,
  image_url: entry.image_url,
  desc: entry.desc,
  flag: flagOf(entry, user),
})

const coupons = [
  { series_id: 'S4', coupon_id: 904, desc: '单笔消费满92元，领取藏品与优惠券' },
  { series_id: 'S5', coupon_id: 902, desc: '单笔消费满920元，领取藏品与优惠券' },
]

/**
 * The ids follow from the position, starting at 1, so the third entry is venue 3 with state 2.
 */
const venues = [1, 1, 2, 0, 0].map((state, index) => ({ venue_id: index + 1, state }))
const venueGoods = [
  { goods_id: 2430, goods_desc: '它从一号星带回来的第一件宝物，抱着睡觉会梦见流星。' },
  { goods_id: 2101, goods_desc: '星际旅行的口粮，开罐的声音在真空里也听得见。' },
  { goods_id: 2434, goods_desc: '着陆时铺在脚下的软垫，据说是云做的。' },
]

/**
 * An order counts from state 20, the state that a paid order gets. Lines hold skus, so any variant
 * of the goods will do.
 */
const isBought = (user: User | undefined, spu: number) =>
  goodsOrders.some(
    ({ userId, state, lines }) =>
      userId === user?.userId && state >= 20 && lines.some(({ sku }) => findSku(sku)?.spu.id === spu),
  )

export default subject({
  'POST /nft-api/digital/register': ({ me, text, refuse }) => {
    // The name only has to be present. The number needs 15 digits, or 17 followed by a digit or a
    // capital X.
    if (!text('person_name') || !isMobile(text('mobile')) || !/^(\d{15}|\d{17}[\dX])$/.test(text('id_card')))
      return refuse('身份信息有误，请检查后重试')
    // Registering twice adds no second row, and only the user id is stored.
    if (!bound.some(({ userId }) => userId === me.userId)) bound.push({ userId: me.userId })
    return 'ok'
  },
  'GET /nft-api/digital/user_nft_list': ({ me }) => {
    const list = series
      .filter(({ series_id }) => has(me, series_id))
      .map(({ name, image_url }) => ({ name, display_url: image_url }))
    return { list, total: list.length }
  },
  'GET /nft-api/digital/nft_select': ({ user, text, refuse }) => {
    const found = series.find(({ series_id }) => series_id === text('series_id'))
    return found ? shown(found, user) : refuse('藏品不存在')
  },
  'POST /nft-api/digital/nft_pick': ({ me, text, refuse }) => {
    if (!bound.some(({ userId }) => userId === me.userId)) return refuse('请先验证身份', NOT_BOUND)
    const found = series.find(({ series_id }) => series_id === text('series_id'))
    // CLAIMABLE is 0 and so the only flag that passes this test; locked, claimed and exhausted
    // series are all refused. Changing these constants would change who may claim.
    if (!found || flagOf(found, me)) return refuse('暂不能领取该藏品')
    // The check above guarantees that something is left, so the count does not fall below 0. It
    // must go down together with the new row for the owner.
    found.left--
    owned.push({ userId: me.userId, series_id: found.series_id })
    return '领取成功'
  },

  /** With a type the series of that list, without one the series that come with a coupon. */
  'GET /nft-api/digital/nft_cost_select': ({ user, text, number }) => {
    // The text is tested because number gives no way here to tell a missing type from a given one.
    if (text('type'))
      return series
        .filter(({ type }) => type === number('type'))
        .map(entry => ({ desc: entry.desc, nft_info: shown(entry, user) }))
    return coupons.map(({ series_id, coupon_id, desc }) => {
      // Each entry in coupons must name a voucher and a series that exist, since neither lookup is
      // checked.
      const kind = findVoucher(coupon_id)!
      const entry = series.find(other => other.series_id === series_id)!
      // The period shown starts today and ends after the days of the voucher, so it moves on with
      // the clock.
      const day = (days: number) => time().add(days, 'day').format('YYYY.MM.DD')
      return {
        desc,
        nft_info: shown(entry, user),
        coupon: {
          coupon_id,
          coupon_price: kind.price / 100,
          coupon_name: kind.title,
          coupon_date: `${day(0)}-${day(kind.days)}`,
          flag: claimState(hasClaimed(kind, user), kind.left),
        },
      }
    })
  },
  'GET /nft-api/digital/coupon_pick': ({ me, number, refuse }) => {
    if (!bound.some(({ userId }) => userId === me.userId)) return refuse('请先验证身份', NOT_BOUND)
    const refused = claimVoucher(findVoucher(number('coupon_id')), me)
    return refused ? refuse(refused) : 'ok'
  },

  'GET /nft-api/digital/venue_list': () => venues,
  'GET /nft-api/digital/venue_detail': ({ user, number, refuse }) => {
    const venue = venues.find(({ venue_id }) => venue_id === number('venue_id'))
    if (!venue) return refuse('场馆不存在')
    // The venues share one guardian, the first series of type 3, which has to exist.
    const guardian = series.find(({ type }) => type === 3)!
    return {
      nft_info: shown(guardian, user),
      venue_goods: venueGoods.map(({ goods_id, goods_desc }) => {
        const spu = findSpu(goods_id)!
        // Counts opens for this user, these goods and this venue alone; opens of the same goods in
        // another venue do not add to it.
        const share_count = shareOpens.filter(
          ({ sharer, goods, venue: at }) => sharer === user?.userId && goods === goods_id && at === venue.venue_id,
        ).length
        return {
          goods_id,
          goods_image: pictureOf(spu.skus[0]!),
          goods_desc,
          flag: isBought(user, goods_id) || share_count >= FRIENDS ? 1 : 0,
          share_count,
          goods_sku: spu.skus.map(sku => ({ sku_id: sku.id, sku_name: specText(sku) || fullName(sku) })),
        }
      }),
    }
  },
  /** A friend has opened a shared link. */
  'POST /nft-api/digital/venue_collect': ({ user, text, number }) => {
    const open = { venue: number('venue_id'), goods: number('goods_id'), sharer: text('scrm_user_id') }
    // Visitors who are not signed in share one name, so together they count as a single friend for
    // the same sharer and goods.
    const friend = user?.userId ?? 'guest'
    // The venue is not compared: a friend counts once for a sharer and goods, in the venue where
    // the link was first opened.
    const isKnown = shareOpens.some(
      entry => entry.friend === friend && entry.sharer === open.sharer && entry.goods === open.goods,
    )
    // Opening one's own link adds nothing, and the reply is null either way.
    if (!isKnown && friend !== open.sharer) shareOpens.push({ ...open, friend })
    return null
  },
  'GET /nft-api/digital/venue_subcribe': ({ me }) => Boolean(me),
})
