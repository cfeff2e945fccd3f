/*
 * Shows a shop and its goods to the buyer: search around a place, shop page, categories, goods,
 * stock and the sums of a cart. Most routes first resolve the shop with wantedShop, then narrow
 * goodsOf(shop) and turn what is left into records through localGoods, so lists and detail pages
 * agree on prices. Nothing is changed here; stock, discounts and reductions are read from the
 * shared data at each call. Units need care, as internal amounts are in fen while many fields of
 * the answers are in yuan.
 */
import { type Call, subject, time, timeText } from '../core'
import { childrenOf, classOf, classPath } from '../data/categories'
import { findSku, isOfClass, needsPrescription, type Sku, type Spu, pictureOf, specText } from '../data/goods'
import { bundles } from '../data/promotions'
import {
  discountEnd,
  findShop,
  FREE_DELIVERY,
  goodsOf,
  hoursOf,
  reductions,
  type Shop,
  shopsAround,
  shopStock,
  timeDiscountOf,
  timeDiscounts,
} from '../data/shops'
import { inOrder, matching, wordsOfGoods } from '../shop/lists'
import { discountedPrice, localSum, memberPrice } from '../shop/localPrices'
import { isMember } from '../shop/prices'
import { yuan } from '../shop/records'

/**
 * Throws for an unknown code, so callers can use the shop at once. Most send it as `finance_code`,
 * the cart sum as `shopId`.
 */
function wantedShop({ text, refuse }: Call, name = 'finance_code'): Shop {
  const shop = findShop(text(name))
  if (!shop) throw refuse('店铺不存在')
  return shop
}

const weekdays = [1, 2, 3, 4, 5, 6, 7]

/**
 * Kept in fen in the data and shown in yuan: a reach of 3900 becomes 39.
 */
const fullReductions = reductions.map(({ reach, off }) => ({
  type: 1,
  reach_money: reach / 100,
  reduce_money: off / 100,
}))
const freeDelivery = { type: 3, reach_money: FREE_DELIVERY / 100, reduce_money: 0 }
/**
 * The same for every shop. The 800 is a rate on the scale of promotionRows, where percent is
 * multiplied by 10, so it means 80 percent.
 */
const shopPromotions = [
  ...fullReductions,
  { type: 2, timeDiscount_type: 0, timeDiscount_value: 800, timeDiscount_maxSkuCountByOrder: 0 },
  freeDelivery,
]

/**
 * Shared by search, shop page and goods detail. Only the search knows a distance; elsewhere the
 * field is an empty text.
 */
function shopFields(shop: Shop, distance?: number) {
  const { hospital } = shop
  const { open, close } = hoursOf(shop)
  // day() gives 0 for Sunday, while the list of weekdays calls it 7. Without this a shop that is
  // not serving today would still offer Sunday. On a Wednesday such a shop gets 1, 2, 4, 5, 6 and
  // 7.
  const today = time().day() || 7
  return {
    id: hospital.chain,
    finance_code: shop.code,
    shop_name: hospital.name.replace('Tavro', 'Tavro到家·'),
    shop_image: `/sandbox-picture/hospital/${hospital.name.replace('Tavro', '')}.png`,
    shop_mobile: shop.stopped ? '' : hospital.phones[0],
    shop_address: hospital.district + hospital.address,
    pointx: hospital.location.lng,
    pointy: hospital.location.lat,
    notice: shop.notice,
    shipping_fee: shop.fee / 100,
    min_charge: shop.least / 100,
    distance: distance ?? '',
    promotion: shopPromotions,
    is_self_lifting: shop.pickup,
    delivery_express: shop.express,
    service_open_time: open,
    service_close_time: close,
    service_date: weekdays.filter(day => shop.today || day !== today),
    service_status: shop.stopped ? 2 : 1,
    advance_order: shop.advance > 0,
    advance_date: [shop.today ? 0 : 1, shop.advance],
    stock_up_time: 15,
    activity_state: shop.grouped ? 2 : 1,
  }
}

/**
 * Adds banners and the group activity to the common fields; a shop without grouping gets null for
 * the activity.
 */
const shopDetails = (shop: Shop) => ({
  ...shopFields(shop),
  mini_banner: [
    { image_url: '/sandbox-picture/banner/满39减5-满79减12-gift@690x200.png', url: '', content: '满减优惠' },
    {
      image_url: '/sandbox-picture/banner/猫砂囤货节-送到家门口-litter@690x200.png',
      url: 'pages/tabs/mall',
      content: '',
    },
  ],
  promotion_group_activity: shop.grouped
    ? { take_type: 1, is_show: 1, poster_url: '/sandbox-picture/banner/邻居一起拼-满额成团-gift@688x1100.png' }
    : null,
})

/** What is off one goods. Shops write rates as 850 and prices in fen. */
function promotionRows({ id }: Spu) {
  const discount = timeDiscounts.find(({ spu }) => spu === id)
  // Stays undefined for goods without a time discount, and then no row is added below. A percent
  // of 85 becomes type 0 with value 850; a fixed price becomes type 1 and stays in fen.
  const row = discount && {
    type: 2,
    timeDiscount_type: discount.percent ? 0 : 1,
    timeDiscount_value: discount.percent ? discount.percent * 10 : discount.price,
    timeDiscount_endDate: timeText(discountEnd()),
    timeDiscount_limitCountByOrder: discount.perOrder,
    timeDiscount_limitCountByStock: discount.stock,
    timeDiscount_remainCountByStock: discount.left,
  }
  return [...fullReductions, ...(row ? [row] : []), freeDelivery]
}

/**
 * One piece of a bundle with the number of times it occurs. The id must belong to a known SKU, and
 * a SKU without a specification text gets the default wording.
 */
const part = (id: number, count: number) => {
  const sku = findSku(id)!
  return {
    group_product_id: sku.spu.id,
    group_sku_id: id,
    count,
    product_type: 1,
    discount_type: 1,
    discount_value: 90,
    market_price: sku.price,
    snapshot: {
      product: { name: sku.spu.name, pic: pictureOf(sku) },
      sku_info: [{ sku_id: id, skuv: [{ spec_value_value: specText(sku) || '默认规格' }] }],
    },
  }
}

/** Goods as a shop lists them and as its carts keep them; prices are yuan texts. */
function localGoods(sku: Sku) {
  const { spu } = sku
  // A discount with a fixed price supplies marketing_price directly. One that works by percent has
  // no such price and falls through to discountedPrice.
  const discount = timeDiscountOf(spu)
  // The ids of the SKUs in the bundle, repeated for each piece. [211001, 211001, 251601] becomes
  // two parts with the counts 2 and 1. Goods that are no bundle have no list and get product type
  // 1.
  const parts = bundles.get(spu.id)
  // The second step of the path is the group, which is the level that categories() offers as
  // children.
  const [, group] = classPath(spu.classId)
  return {
    id: spu.id,
    sku_id: sku.id,
    name: [spu.brand, spu.name, specText(sku)].filter(Boolean).join(' '),
    pic: pictureOf(sku),
    spec: specText(sku),
    price: yuan(sku.price),
    // a fixed price is the only amount that shops write in fen
    marketing_price: discount?.price ?? yuan(discountedPrice(sku)),
    vip_price: sku.member ? yuan(memberPrice(sku)) : '',
    only_vip_price: sku.member ? yuan(sku.member) : '',
    vip_state: 0,
    weight: sku.weight,
    product_type: parts ? 3 : 1,
    sku_group: parts ? [...new Set(parts)].map(id => part(id, parts.filter(own => own === id).length)) : undefined,
    is_prescribed_drug: needsPrescription(spu),
    is_self_lifting: true,
    promotion: promotionRows(spu),
    category_id: group,
    channel_last_category_name: classOf(group)!.name,
  }
}

/** The first category, which holds the goods with a time discount. */
const BARGAINS = 1

function categories(shop: Shop) {
  const all = goodsOf(shop)
  // Keeps a category out of the menu when the shop has nothing in it; the same test is applied to
  // its children.
  const sold = (id: number) => all.some(spu => isOfClass(spu, [id]))
  const node = (id: number) => ({ id, name: classOf(id)!.name, category_type: 0 })
  // The bargains come first and are listed even when no goods have a discount. The others follow
  // in this fixed order, not in that of their ids.
  return [
    { id: BARGAINS, name: '限时折扣', category_type: 1, children: [] },
    ...[3002, 3003, 3001, 3004, 3007].filter(sold).map(id => ({
      ...node(id),
      children: childrenOf(id)
        .filter(group => sold(group.id))
        .map(group => ({ ...node(group.id), children: [] })),
    })),
  ]
}

/**
 * Three cases: the bargains category picks by time discount, 0 keeps all goods of the shop, and
 * another id picks by class. The bargains must be tested first, because their id is no class of
 * goods.
 */
const inCategory = (shop: Shop, id: number) =>
  goodsOf(shop).filter(spu => (id === BARGAINS ? timeDiscountOf(spu) : !id || isOfClass(spu, [id])))

/**
 * Goods are cut to the page before the records are built, so only the rows shown are worked out.
 * The first SKU stands for the goods, which therefore need at least one.
 */
function goodsPage({ user, answer, page }: Call, list: Spu[]) {
  const { rows, total } = page(list)
  return answer(
    rows.map(({ skus }) => localGoods(skus[0]!)),
    { total, is_vip: isMember(user) ? 1 : 0 },
  )
}

/** `116.48,39.99`; 0,0 is nowhere. */
function placeOf(text: string) {
  // The text has the longitude first, the reverse of the usual spoken order. A missing half
  // becomes 0.
  const [lng = 0, lat = 0] = text.split(',').map(Number)
  return { lat, lng }
}

/**
 * The shape is only assumed of the request body; the count is passed through Number() before it is
 * used.
 */
interface CartLine {
  skuId: string
  count: number
}

export default subject({
  'GET /product-api/product/shop/search': call => {
    const { text, number, answer, page } = call
    // Trimmed, so that a search of blanks counts as no search and keeps the shops around.
    const wanted = text('keywords').trim()
    // With activity_state 1 grouped shops are left out. A keyword may match either the name of the
    // hospital or goods that the shop sells.
    const found = shopsAround(placeOf(text('lon_lat'))).filter(
      ({ shop }) =>
        (number('activity_state') !== 1 || !shop.grouped) &&
        (!wanted || shop.hospital.name.includes(wanted) || matching(goodsOf(shop), wordsOfGoods, wanted).length),
    )
    const { rows, total } = page(found)
    // The goods on a card are those that match the keyword, eight at most. A shop found by its
    // name alone therefore shows none.
    return answer(
      rows.map(({ shop, distance }) => ({
        ...shopFields(shop, distance),
        product: inOrder(matching(goodsOf(shop), wordsOfGoods, wanted))
          .slice(0, 8)
          .map(({ id, name, classId, skus: [sku] }) => ({
            id,
            name,
            category_id: classPath(classId)[1],
            pic: pictureOf(sku!),
            marketing_price: yuan(discountedPrice(sku!)),
          })),
      })),
      { total },
    )
  },
  'GET /product-api/shop/detail': call => [shopDetails(wantedShop(call))],

  'GET /product-api/category/list': call => categories(wantedShop(call)),
  'GET /product-api/category/product/list': call => {
    const list = inOrder(inCategory(wantedShop(call), call.number('category_id')))
    // The goods that the user came from are moved to the top, and the others keep their order. If
    // the category does not hold them, the list stays as it was.
    const first = call.number('product_id')
    return goodsPage(call, [...list.filter(({ id }) => id === first), ...list.filter(({ id }) => id !== first)])
  },
  'GET /product-api/product/search': call => {
    const list = matching(goodsOf(wantedShop(call)), wordsOfGoods, call.text('keywords'))
    return goodsPage(call, inOrder(list))
  },

  'GET /product-api/product/detail': call => {
    const shop = wantedShop(call)
    // hospitals name what they recommend by its SKU
    const ids = (call.text('product_id') || call.text('sku_id')).split(',').map(Number)
    // Filtering the goods rather than the ids keeps each one single, even if it is asked for by
    // both of its numbers. Ids that the shop does not sell are passed over, and only a wholly
    // empty result is refused.
    const found = goodsOf(shop).filter(({ id, skus }) => ids.includes(id) || ids.includes(skus[0]!.id))
    if (!found.length) return call.refuse('该商品已下架')
    const records = found.map(spu => ({
      ...localGoods(spu.skus[0]!),
      // without a distance, since the call does not say where the user is
      shop_detail: shopFields(shop),
      content_mobile: `<p>${spu.jingle}</p><p><img src="${pictureOf(spu.skus[0]!)}"></p>`,
    }))
    return call.answer(records, { is_vip: isMember(call.user) ? 1 : 0 })
  },

  'POST /product-api/product/stock_new': call => {
    const shop = wantedShop(call)
    // A body without a list counts as an empty one, and the answer then holds no stock.
    const asked = (Array.isArray(call.body.products_info) ? call.body.products_info : []) as { sku_id: unknown }[]
    const left = asked.map(({ sku_id }) => {
      const sku = findSku(sku_id)
      // An unknown SKU, or one that the shop has no stock of, is reported as 0 instead of failing
      // the whole call.
      return [sku_id, (sku && shopStock(shop, sku)?.left) ?? 0]
    })
    // The pairs become an object keyed by SKU, so a SKU asked for twice appears once.
    return [{ finance_code: shop.code, stock_info: Object.fromEntries(left) }]
  },
  'GET /product-api/product/updownstatus': call => {
    const shop = wantedShop(call)
    // Turned into texts because the ids of the request are texts too; includes() would never match
    // a number with one.
    const sold = goodsOf(shop).map(({ id }) => String(id))
    const states = call
      .text('product_id')
      .split(',')
      .map(id => [id, sold.includes(id) ? 1 : 0])
    return [{ finance_code: shop.code, state_info: Object.fromEntries(states) }]
  },
  'GET /product-api/product/recommend': call => {
    const shop = wantedShop(call)
    const best = inOrder(goodsOf(shop), 'sales').slice(0, call.number('size', 6))
    // The key of the answer is the code of the shop itself.
    return { [shop.code]: best.map(({ skus }) => localGoods(skus[0]!)) }
  },

  'POST /order-api/mirtDj/CalcPromotionMoney': call => {
    const { body, number, user, answer } = call
    const lines = (Array.isArray(body.promotionProduct) ? body.promotionProduct : []) as (CartLine | null)[]
    // Empty lines are dropped here, as flatMap takes an empty array for nothing.
    const wanted = lines.flatMap(line => (line ? [{ sku: line.skuId, count: Number(line.count) }] : []))
    const place = { lng: number('destinationX'), lat: number('destinationY') }
    // The place is passed on only with a longitude other than 0, so that a cart without an address
    // is not measured from 0,0.
    const sum = localSum(wantedShop(call, 'shopId'), wanted, user, place.lng ? place : undefined)
    const { reduction } = sum
    // Fields ending in MinUnit stay in fen, while these two and the title are in yuan. A reduction
    // with reach 3900 and off 500 gives 39 and 5 here, but 500 in reduceMoneyByMinUnit. Without a
    // reduction the list is empty.
    const reached = reduction ? [{ reachMoney: reduction.reach / 100, reduceMoney: reduction.off / 100 }] : []
    return answer(null, {
      actualMoneyByMinUnit: sum.goods,
      // the lines have their time discounts already
      reduceMoneyByMinUnit: reduction?.off ?? 0,
      mirtActualDjMoneyByMinUnit: sum.fee,
      mirtDjMoneyByMinUnit: sum.fullFee,
      totalWeight: sum.weight,
      promotionReduceList: reached,
      reduceDelivery: sum.fee < sum.fullFee ? { ReachMoney: FREE_DELIVERY / 100, ReduceMoney: 0 } : undefined,
      calcList: reduction
        ? [
            {
              promotionId: 1,
              promotionType: 1,
              promotionTitle: `满${reduction.reach / 100}减${reduction.off / 100}`,
              promotionFee: reduction.off,
            },
          ]
        : [],
      promotionProduct: sum.lines
        .filter(({ discounted }) => discounted)
        .map(({ sku, discounted, discountPrice }) => ({
          skuId: String(sku.id),
          promotionId: 2,
          promotionType: 2,
          discountCount: discounted,
          discountPrice,
        })),
    })
  },
})
