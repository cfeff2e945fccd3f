/*
 * Answers the requests around community groups: opening one, showing it to visitors, listing the
 * groups of a shop, and letting the leader follow orders, hand them out and cash out commission.
 * The handlers read and change the shared `communityGroups` list in place, so what one request
 * writes, the next one sees. A member is tied to an order of the sandbox by `order_sn`; where
 * there is no such order, goods and address are made up from the member's own numbers. Amounts
 * paid are summed from the members at each request, and what a leader may do next depends on
 * `groupState`.
 */
import type { GroupMemberOrder, MyGroupItem } from '@/app/center/my-community-group/services'
import { type Call, newId, now, subject, timeText } from '../core'
import {
  accountOf,
  cashouts,
  commissionIn,
  commissionOf,
  groupsInMonth,
  hasCommission,
  withdraw,
} from '../data/commissions'
import {
  type CommunityGroup,
  communityGroups,
  findGroup,
  type GroupMember,
  groupState,
  secondsLeft,
  shownGroup,
} from '../data/communityGroups'
import { findSku, goods, pictureOf, specText } from '../data/goods'
import { localOrders } from '../data/localOrders'
import { findShop } from '../data/shops'
import { moveLocalOrder } from '../shop/localOrders'
import { isRequestOpen } from '../shop/requests'

/**
 * Counted from the moment of opening: `until` becomes now plus 48 × 3,600,000 = 172,800,000
 * milliseconds.
 */
const OPEN_HOURS = 48
/** How many members the page of a group shows at first. */
const FEW = 6

/**
 * Takes the page size from the handler and passes the total on beside the rows. Filter the list
 * before calling this, as the total comes from the list handed in.
 */
const paged = <Row>({ answer, page }: Call, list: Row[], size: number) => {
  const { rows, total } = page(list, size)
  return answer(rows, { total })
}

/**
 * Sums the payments anew at each call, so members who paid 3000 and 4500 give 7500 and a group
 * without members gives 0. A group with no seconds left gets -1 as `surplus_time` instead of 0.
 * The activity list of the shop reuses this sum to work out the amount still missing.
 */
const listed = (group: CommunityGroup) => {
  const shop = findShop(group.finance_code)
  return {
    id: group.id,
    status: groupState(group),
    surplus_time: secondsLeft(group) || -1,
    store_img: `/sandbox-picture/shop/${shop?.hospital.name.replace('Tavro', '')}.png`,
    store_name: shop?.hospital.name,
    final_take_type: group.final_take_type,
    receiver_address: group.receiver_address,
    pay_monery: group.members.reduce((sum, { pay_amount }) => sum + pay_amount, 0),
    min_amount: group.min_amount,
  } satisfies MyGroupItem
}

/**
 * Gives undefined for a member whose number is not among the local orders. Callers have to handle
 * that case, either with made-up values or by doing nothing.
 */
const orderOf = ({ order_sn }: GroupMember) =>
  localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === order_sn)

/** The goods that a member has ordered. Members without an order in the sandbox get goods of about the same price. */
function goodsOf(member: GroupMember) {
  const order = orderOf(member)
  if (order)
    return order.orderListInfo.productList.map(line => ({
      goods_img: line.productPic,
      goods_name: line.productName ?? '',
      specs: line.productSpecifica,
      goods_num: line.productCount,
    }))
  // Services are left out, and just the first SKU of each product competes. Each product that is
  // not a service must therefore have at least one SKU.
  const skus = goods.filter(({ service }) => !service).map(({ skus }) => skus[0]!)
  // The smallest distance to the paid amount wins, in either direction: for 5000 paid, a SKU at
  // 4800 (200 off) comes before one at 5500 (500 off).
  const sku = skus.toSorted((a, b) => Math.abs(a.price - member.pay_amount) - Math.abs(b.price - member.pay_amount))[0]!
  return [{ goods_img: pictureOf(sku), goods_name: sku.spu.name, specs: specText(findSku(sku.id)!), goods_num: 1 }]
}

/** What a member has entered, and for those without an order in the sandbox a door nearby. */
function placeOf(member: GroupMember) {
  // A member without an order and an order without `group_info` both end up with two empty
  // strings, which the `||` below then replaces.
  const { group_address = '', group_mobile = '' } = orderOf(member)?.orderListInfo.group_info ?? {}
  // Derived from the order id, so that the same member keeps the same address from one request to
  // the next. Id 100 gives door 10, which makes building 1 + 10 % 9 = 2 and room 100 × (2 + 10 %
  // 5) + 1 = 201; the made-up mobile then ends in 0100.
  const door = member.order_id % 90
  return {
    group_address: group_address || `花坞北里${1 + (door % 9)}号楼${100 * (2 + (door % 5)) + 1}`,
    mobile: group_mobile || `1380000${String(member.order_id).slice(-4).padStart(4, '0')}`,
  }
}

/** 1 ordered, 2 the money is asked back, 3 the group has failed, 4 the member has the goods */
function orderStatusOf(member: GroupMember, group: CommunityGroup) {
  // The order of the checks decides: goods handed out win over an open request, and an open
  // request wins over a failed group.
  if (member.done) return 4
  if (isRequestOpen(member.order_sn)) return 2
  return groupState(group) === 2 ? 3 : 1
}

/**
 * Throws the refusal instead of returning it, so a caller can use the group without a check of its
 * own. A group of somebody else gets the same answer as one that does not exist.
 */
const ownGroup = ({ me, number, refuse }: Call) => {
  const group = findGroup(number('id'))
  if (group?.userId !== me.userId) throw refuse('拼团不存在')
  return group
}

export default subject({
  'GET /mall/community-group/is-group': ({ me }) => ({
    is_group: communityGroups.some(({ userId }) => userId === me.userId),
    has_commission: hasCommission(me),
    is_show_open_btn: true,
  }),

  'GET /mall/community-group/detail': ({ user, text, number, refuse }) => {
    const group = findGroup(text('id'))
    if (!group) return refuse('拼团不存在')
    const shown = shownGroup(group, user)
    // Shortens the member list in a copy; the other fields of `shown` stay as they are.
    return number('return_detail') === 1 ? { ...shown, group_details: shown.group_details.slice(0, FEW) } : shown
  },
  'mall mini_program_api/miniQrCode': ({ text, json }) =>
    json({ code: 200, data: `/sandbox-picture/code/group-${text('group_id')}.png` }),
  'POST /mall/community-group/message-subscribe': ({ me, text, refuse }) => {
    // Here the id of the group arrives under the name `number`.
    const group = findGroup(text('number'))
    if (group?.userId !== me.userId) return refuse('拼团不存在')
    group.is_subscribe = 1
    return null
  },

  'POST /mall/community-group/open': ({ me, text, number, refuse }) => {
    const shop = findShop(text('store_finance_code'))
    if (!shop?.grouped) return refuse('该门店暂未开放社区团购')
    // Any value other than 1 counts as 0, which needs no receiver.
    const final_take_type = number('final_take_type') === 1 ? 1 : 0
    if (final_take_type && !(text('receiver_address') && text('receiver_mobile') && number('lat')))
      return refuse('请选择收货地址')
    // `is_dis` records whether the leader has commission at the time of opening, and the leader's
    // own list filters by it later. Empty names and pictures fall through to those of the user,
    // because `||` treats an empty text like a missing one.
    const group: CommunityGroup = {
      id: newId(),
      userId: me.userId,
      until: now() + OPEN_HOURS * 3600_000,
      is_subscribe: 0,
      min_amount: 10000,
      finance_code: shop.code,
      member_name: text('nick_name') || me.userName || '热心邻居',
      member_profile: text('avatar_url') || me.userAvatar,
      created_at: timeText(),
      final_take_type,
      is_dis: hasCommission(me) ? 1 : 0,
      receiver_name: text('receiver_name'),
      receiver_mobile: text('receiver_mobile'),
      receiver_address: text('receiver_address'),
      lat: number('lat'),
      lng: number('lng'),
      members: [],
    }
    // Added at the front, so that lists which keep this order show the new group first.
    communityGroups.unshift(group)
    return { group_id: group.id }
  },

  /* ---- in the shop ---- */

  'GET /mall/community-group/get-group-participant': ({ text }) =>
    communityGroups
      .filter(({ finance_code }) => finance_code === text('finance_code'))
      .flatMap(({ member_name, member_profile, created_at, members }) => [
        ...members.map(({ nick_name, profile, created_at: time }) => ({ nick_name, profile, time, type: 1 })),
        { nick_name: member_name, profile: member_profile, time: created_at, type: 0 },
      ]),
  'GET /mall/community-group/available-activity-list': call =>
    paged(
      call,
      communityGroups
        .filter(
          group => group.finance_code === call.text('finance_code') && groupState(group) < 2 && secondsLeft(group),
        )
        .map(group => ({
          id: group.id,
          profile: group.member_profile,
          nick_name: group.member_name,
          amount: Math.max(0, group.min_amount - listed(group).pay_monery),
          time: secondsLeft(group),
        })),
      100,
    ),

  /* ---- for the leader ---- */

  'GET /mall/community-group/my-group-list': call => {
    const { me, number } = call
    // With a month given, `is_dis` of the request is not looked at; without one, it splits the
    // leader's groups into two lists.
    const own = number('month')
      ? groupsInMonth(me, number('year'), number('month'))
      : communityGroups.filter(({ userId, is_dis }) => userId === me.userId && is_dis === number('is_dis'))
    return paged(call, own.map(listed), 6)
  },
  'GET /mall/community-group/my-group': ({ me, number, answer }) =>
    answer(null, commissionIn(me, number('year'), number('month'))),

  'GET /mall/community-group/member-order': call => {
    const group = ownGroup(call)
    const key = call.text('key').trim()
    // Rows are built for all members before the search, because the search runs over the finished
    // text. It finds order numbers, nicknames and the visible digits of a mobile, but not the four
    // masked ones. An empty key matches each row.
    const orders = group.members.map(member => {
      const { group_address, mobile } = placeOf(member)
      return {
        order_sn: member.order_sn,
        order_status: orderStatusOf(member, group),
        created_at: member.created_at,
        group_address,
        mbmber: `${member.nick_name} ${mobile.slice(0, 3)}****${mobile.slice(-4)}`,
        goods_list: goodsOf(member),
      } satisfies GroupMemberOrder
    })
    return paged(
      call,
      orders.filter(({ order_sn, mbmber }) => `${order_sn} ${mbmber}`.includes(key)),
      8,
    )
  },
  'POST /mall/community-group/member-completed': ({ me, text, refuse }) => {
    // Searching just the groups of this user keeps a leader from completing orders of other
    // groups.
    const group = communityGroups.find(
      ({ userId, members }) => userId === me.userId && members.some(({ order_sn }) => order_sn === text('order_sn')),
    )
    const member = group?.members.find(({ order_sn }) => order_sn === text('order_sn'))
    // `member` is tested first, so `group` is sure to exist when its state is read. Goods can be
    // handed out in state 1 alone.
    if (!member || groupState(group!) !== 1) return refuse('订单不存在，或还不能派发')
    // This has to come before `done` is set, since `orderStatusOf` would then show 4 and hide the
    // request.
    if (isRequestOpen(member.order_sn)) return refuse('该订单正在退款')
    member.done = true
    // the buyer has the goods
    const order = orderOf(member)
    // Moves the order on step by step until `moveLocalOrder` reports that nothing is left to do.
    // The loop relies on that falsy result to end; members without a local order skip it.
    while (order && moveLocalOrder(order));
    return null
  },

  'GET /mall/community-group/commission-info': ({ me }) => commissionOf(me),
  'POST /mall/community-group/commission-cashout-list': call => {
    const status = call.number('status', -1)
    // Without a status the default -1 lets all entries of the user through. The test is `< 0`
    // because 0 has to remain usable as a status.
    const own = cashouts.filter(entry => entry.userId === call.me.userId && (status < 0 || entry.status === status))
    return paged(
      call,
      own.map(entry => ({ ...entry, ...accountOf(call.me) })),
      5,
    )
  },
  'POST /mall/community-group/commission-cashout': ({ me, number, refuse }) => {
    // `withdraw` answers with the reason for a refusal, or with something falsy once it has gone
    // through.
    const refused = withdraw(me, number('cash_out'))
    return refused ? refuse(refused) : null
  },
})
