/*
 * Answers the lists and details of the mall's special offers: flash sales, group buys, purchases
 * in periods, presales, help campaigns and newcomer prices. A list route usually takes its offers
 * from the data module, drops those that are over, finds a SKU for each product and maps it to the
 * field names of that route. Whether an offer runs is worked out from the clock at each request.
 * The flash reminders are the one table this code owns and changes.
 */
import { type Call, now, pageOf, remove, subject, table, time, timeText } from '../core'
import { findSku, findSpu, fullName, pictureOf, type Sku, soldOf } from '../data/goods'
import {
  flashOffer,
  type FlashOffer,
  flashOffers,
  groupBuyOf,
  groupBuys,
  groupPrice,
  helpCampaigns,
  helpRequests,
  newcomerPrices,
  periodPrices,
  presales,
  type Session,
  sessionsAt,
} from '../data/promotions'
import type { User } from '../data/users'
import { findVoucher, fitsVoucher } from '../data/vouchers'
import { canJoin, joinableGroups } from '../shop/groups'
import { findGoods, inOrder, numbers } from '../shop/lists'
import { isNewcomer, leftInGroups } from '../shop/prices'
import { mallGoods, yuan } from '../shop/records'

/**
 * Needs the id of a known product and throws for an unknown one. The group buy list therefore
 * checks `findSpu` before it comes here.
 */
const firstSku = (spu: number) => findSpu(spu)!.skus[0]!

/* ---- flash sales ---- */

/** Users who want a notice when a slot begins. */
const reminders = table<{ userId: string; cid: number; sku: number }>('flashReminders')

/**
 * Indexed by the status of a session: 2 gives 抢购中, the same number that the stock route takes as
 * running.
 */
const stateTexts = ['', '即将开始', '抢购中', '已结束']
const session = ({ cid, status, begin, end }: Session) => ({
  cid,
  status,
  status_text: stateTexts[status],
  begin_point: time(begin).format('HH:mm'),
  begin_date: timeText(time(begin)),
  end_date: timeText(time(end)),
})

/**
 * The offer's SKU must exist and its slot must be among the current sessions, or this throws.
 * `sub_state` is 2 when this very user has a reminder for this SKU in this slot, and 1 otherwise.
 * A visitor gets 1, because an undefined user id matches no reminder.
 */
function flashGoods({ cid, sku, price, total, left, limit }: FlashOffer, user?: User) {
  const goods = findSku(sku)!
  const { begin, end } = sessionsAt().find(slot => slot.cid === cid)!
  return {
    cid,
    sku_id: sku,
    title: fullName(goods),
    product_name: fullName(goods),
    product_img: pictureOf(goods),
    seckill_price: price,
    original_price: goods.price,
    seckill_order_limit: limit,
    stock_total: total,
    stock_surplus: left,
    sub_state: reminders.some(one => one.userId === user?.userId && one.cid === cid && one.sku === sku) ? 2 : 1,
    begin_date: timeText(time(begin)),
    end_date: timeText(time(end)),
    now_date: timeText(),
  }
}

/* ---- lists of the product service, whose page fields have two spellings ---- */

function servicePage<T>({ number, answer }: Call, rows: T[]) {
  // The spelling with an underscore wins, then the other one, then the default. A request with
  // only `pageIndex=3` gets the third page of ten rows.
  const index = number('page_index', number('pageIndex', 1))
  const page = pageOf(rows, { index, size: number('page_size', number('pageSize', 10)) })
  return answer(page.rows, { total: page.total })
}

/** Goods of the first group are for cats, of the second for dogs, of the third are services. */
const groups: ((sku: Sku) => boolean)[] = [
  () => true,
  ({ spu }) => spu.pet === 'cat',
  ({ spu }) => spu.pet === 'dog',
  ({ spu }) => spu.service,
]
/**
 * A number without a group, such as 9, lets every SKU through: the missing test gives undefined,
 * which `??` turns into true. A false from an existing test stays false.
 */
const inGroup = (sku: Sku, group: number) => groups[group]?.(sku) ?? true

/**
 * Order 1 keeps the order given, and any other number puts the best sold first. Sorting works on a
 * copy, so the caller's array keeps its order.
 */
const sorted = (skus: Sku[], order: number) =>
  order === 1 ? skus : [...skus].sort((a, b) => soldOf(b.spu) - soldOf(a.spu))

/**
 * The SKU's product must have a group buy. With a price of 10000 and a group price of 8000,
 * `reduceMount` is 2000. The number of participants is no real count but a third of the sales, so
 * 100 sold gives 33.
 */
const groupGoods = (sku: Sku) => {
  const group = groupBuyOf(sku.spu)!
  const price = groupPrice(sku, group)
  return {
    gid: group.gid,
    skuId: sku.id,
    productId: sku.spu.id,
    name: fullName(sku),
    pic: pictureOf(sku),
    marketPrice: sku.price,
    groupBuyPrice: price,
    reduceMount: sku.price - price,
    successNum: group.people,
    partUserCount: Math.round(soldOf(sku.spu) / 3),
  }
}

/* ---- new users ---- */

const newcomerGoods = (sku: Sku, price: number) => ({
  goods_id: sku.id,
  goods_image_url: pictureOf(sku),
  goods_name: fullName(sku),
  goods_short_name: sku.spu.name,
  goods_price: yuan(price),
  goods_normal_price: yuan(sku.price),
  is_show_cart: 0,
})

/**
 * With 'voucher' this lists goods at their normal price that at least one of three vouchers fits,
 * 36 at most. Otherwise it lists the products that have a newcomer price. Those are left out of
 * the voucher list, so no product stands in both.
 */
function goodsForNewcomers(from: string) {
  if (from !== 'voucher') return [...newcomerPrices].map(([spu, price]) => newcomerGoods(firstSku(spu), price))
  // All three vouchers must exist in the data, since `fitsVoucher` is called with each result as
  // it is.
  const kinds = [911, 912, 913].map(id => findVoucher(id)!)
  return inOrder(findGoods({ service: false }))
    .filter(spu => !newcomerPrices.has(spu.id) && kinds.some(kind => fitsVoucher(kind, spu)))
    .slice(0, 36)
    .map(({ skus: [sku] }) => ({ ...newcomerGoods(sku!, sku!.price), is_show_cart: 1 }))
}

export default subject({
  'GET /product-api/product/seckill/recent': () =>
    sessionsAt()
      .map(({ cid }) => cid)
      .join(),
  'GET /product-api/product/seckill/list': ({ text }) => {
    const asked = numbers(text('cids'))
    return sessionsAt()
      .filter(({ cid }) => asked.includes(cid))
      .map(session)
  },
  'GET /product-api/product/seckill/product/list': call => {
    const asked = numbers(call.text('cids'))
    const offers = flashOffers.filter(({ cid }) => asked.includes(cid))
    return servicePage(
      call,
      offers.map(offer => flashGoods(offer, call.user)),
    )
  },
  'GET /product-api/product/seckill/product/sku-list': ({ text, user }) => {
    const offer = flashOffer(text('cid'), text('sku_id'))
    return offer ? [flashGoods(offer, user)] : []
  },
  'GET /product-api/product/seckill/product/stock': ({ text }) => {
    const offer = flashOffer(text('cid'), text('sku_id'))
    // An offer with 5 left shows 5 only while its slot runs, and 0 before and after. An unknown
    // offer makes the whole answer undefined.
    const running = sessionsAt().some(({ cid, status }) => cid === offer?.cid && status === 2)
    return offer && { stock_surplus: running ? offer.left : 0 }
  },
  'POST /product-api/product/seckill/product/notice': ({ me, number, text, refuse }) => {
    const [cid, sku] = [number('cid'), number('sku_id')]
    if (!flashOffer(text('cid'), text('sku_id'))) return refuse('活动商品不存在')
    // Removing first keeps one reminder at most for a user, slot and SKU, however often it is
    // asked for. A `type` other than 1 thus simply cancels it.
    remove(reminders, one => one.userId === me.userId && one.cid === cid && one.sku === sku)
    if (number('type') === 1) reminders.push({ userId: me.userId, cid, sku })
    return null
  },

  'GET /product-api/product/group-buy/list': call => {
    // `end` is compared with the current time as text, which works only while both are written in
    // the same sortable form.
    const skus = groupBuys
      .filter(({ spu, end }) => end > timeText() && findSpu(spu))
      .map(({ spu }) => firstSku(spu))
      .filter(sku => inGroup(sku, call.number('gid')))
    return servicePage(call, sorted(skus, call.number('orderBy', 1)).map(groupGoods))
  },
  'GET /product-api/product/group-buy/info': ({ text, user }) => {
    const sku = findSku(text('skuId'))
    const group = sku && groupBuyOf(sku.spu)
    // An unknown SKU and a product without a group buy both give an empty object, not a refusal.
    if (!group) return {}
    return {
      gid: group.gid,
      price: groupPrice(sku, group),
      marketPrice: sku.price,
      leftLimitNum: leftInGroups(group, user),
      buyLimitType: group.exactly ? 1 : 0,
      successNum: group.people,
      nowTime: timeText(),
      beginDate: group.begin,
      endDate: group.end,
    }
  },
  'GET /mall/pin-order/get-group-participant-list': ({ number, user, answer }) => {
    // A signed-in user sees only groups that he can join, a visitor sees all open ones. The list
    // has no pages, so `total_count` is just its length.
    const open = joinableGroups(number('group_id')).filter(group => !user || canJoin(group.pin_order_sn, user))
    const rows = open.map(group => ({
      pin_order_sn: group.pin_order_sn,
      pin_sku_id: group.sku,
      group_buy_id: group.gid,
      open_name: group.name,
      portrait: group.portrait,
      participant_number: group.missing,
      end_time: group.end,
    }))
    return answer(rows, { total_count: rows.length })
  },

  'GET /product-api/product/cycle-buy/list': call => {
    const skus = [...periodPrices.keys()].map(firstSku).filter(sku => inGroup(sku, call.number('gid')))
    return servicePage(
      call,
      sorted(skus, call.number('orderBy', 1)).map(sku => {
        // The SKU was found through a key of this map, so its prices exist. They are kept by the
        // number of periods: 3, 6 and 12.
        const prices = periodPrices.get(sku.spu.id)!
        return {
          sku_id: sku.id,
          product_id: sku.spu.id,
          product_name: fullName(sku),
          product_img: pictureOf(sku),
          SinglePrice: sku.price,
          ThreePrice: prices[3],
          SixPrice: prices[6],
          TwelvePrice: prices[12],
        }
      }),
    )
  },

  'GET /product-api/product/book-buy/list': call => {
    // `depositUntil` counts seconds and is scaled to the milliseconds of `now()`. A presale leaves
    // the list once its deposit time is over.
    const open = presales.filter(({ depositUntil }) => depositUntil * 1000 > now())
    const rows = open.map(({ spu, price, deposit }) => {
      const sku = firstSku(spu)
      return {
        skuId: sku.id,
        productId: spu,
        name: fullName(sku),
        pic: pictureOf(sku),
        marketPrice: sku.price,
        bookBuyPrice: price,
        deposit,
      }
    })
    // Any `orderBy` but 0 turns the list round. It must happen before paging, or only the rows
    // within a page would change places.
    return servicePage(call, call.number('orderBy') ? [...rows].reverse() : rows)
  },

  'mall goods/zlGoodList': ({ number, user, answer }) => {
    const skus = helpCampaigns.filter(({ until }) => until * 1000 > now()).map(({ spu }) => firstSku(spu))
    // In this route `page` is the size of a page and `curpage` its number.
    const { rows, more } = pageOf(skus, { index: number('curpage', 1), size: number('page', 10) })
    return answer({ goods_list: rows.map(sku => mallGoods(sku, user)) }, { hasmore: more })
  },
  'mall power/share_user_list': ({ number }) => {
    // An unknown number gives an empty list, like a request that no friend has helped yet.
    const request = helpRequests.find(({ id }) => id === number('power_id'))
    return {
      user_list: (request?.friends ?? []).map(({ name, portrait, at }) => ({
        help_member_name: name,
        help_member_img: portrait,
        addtime: at,
      })),
    }
  },

  'GET /mall/newpeople/goodslist': ({ text, number, user, answer }) => {
    const list = isNewcomer(user) ? goodsForNewcomers(text('from')) : []
    // Unlike in the help campaigns, `page` is the number of the page here, and `page_size` its
    // size.
    const page = pageOf(list, { index: number('page', 1), size: number('page_size', 10) })
    return answer(page.rows, { has_more: page.more })
  },
  'GET /mall/newpeople/banner': () => ({
    pic: '/sandbox-picture/banner/新人专享-全场低至1.9元-gift@750x420.png',
    end_date: time().add(7, 'day').unix(),
    sys_time: time().unix(),
    title: '新人专享好价，快来看看',
    cover: '/sandbox-picture/card/新人专享-gift.png',
  }),
})
