import { subject, table, time, timeText } from '../core'
import { findSku } from '../data/goods'
import { openGroups } from '../data/promotions'
import { findVoucher } from '../data/vouchers'
import { groupAsSeen, groupSkus, groupsOf, joinAsGuest, leaveGroup } from '../shop/groups'
import { grantVoucher } from '../shop/vouchers'

/** The voucher that every member of a group gets when it ends. */
const ENVELOPE = 904
const ENDED = [30, 40]

const opened = table<{ userId: string; order: string }>('groupEnvelopes', () => [])

export default subject({
  'GET /mall/pin-order/get-group-list': ({ me, answer, page }) => {
    const { rows } = page(groupsOf(me))
    return answer(null, { details: rows })
  },
  // The payment asks it too, until the order counts as paid.
  'GET /mall/pin-order/get-group-detail': ({ user, text, refuse }) => {
    const group = groupAsSeen(text('pin_order_sn'), user)
    if (!group) return refuse('拼团不存在')
    const isOpened = opened.some(({ userId, order }) => userId === user?.userId && order === group.pin_order_sn)
    const hasEnvelope = group.is_add_group && ENDED.includes(group.status)
    return { ...group, is_coupon: isOpened ? 1 : 0, success_coupon: hasEnvelope ? String(ENVELOPE) : '' }
  },
  'POST /mall/pin-order/cancel': ({ me, text, refuse }) => {
    const refused = leaveGroup(text('pin_order_sn'), me)
    return refused ? refuse(refused) : null
  },

  'GET /product-api/product/group-buy/skus': ({ text, user }) => {
    const sku = findSku(text('skuId'))
    return sku ? groupSkus(sku, user) : []
  },
  'GET /mall/pin-order/get-group-participant': ({ number }) =>
    openGroups
      .filter(({ gid }) => gid === number('group_id'))
      .map(({ name, portrait }, index) => ({
        type: 1 + (index % 3),
        open_name: name,
        portrait,
        create_time: timeText(time().subtract(2 + index * 11, 'minute')),
      })),

  'mall member_voucher/voucher_freeex_list': ({ me, text, refuse }) => {
    const group = groupAsSeen(text('order_sn'), me)
    const isKnown = opened.some(({ userId, order }) => userId === me.userId && order === text('order_sn'))
    if (!group?.is_add_group || !ENDED.includes(group.status) || isKnown || text('tid') !== String(ENVELOPE))
      return refuse('红包已领完')
    grantVoucher(findVoucher(ENVELOPE)!, me)
    opened.push({ userId: me.userId, order: group.pin_order_sn })
    return 1
  },

  /* ---- for tests ---- */

  /** A guest joins the group that the order `group` has opened. */
  'POST /sandbox/join-group': ({ text, json }) => {
    joinAsGuest(text('group'))
    return json({ missing: groupAsSeen(text('group'))?.participant_number })
  },
})
