/*
 * Answers the mall's questions about goods: the page of a SKU, lists by class, keyword, tag or
 * voucher, evaluations, and what members get for less. A list usually takes one path: request
 * fields become filters for `findGoods`, `inOrder` sorts, `pageOf` cuts out a page and a record
 * function writes the rows. Lists hold products, and in a row the first SKU stands for its
 * product. Prices depend on the user, who may be missing, so the user is handed along to the step
 * that writes the row.
 */
import { type Call, pageOf, subject } from '../core'
import { readCareTags } from '../data/careTags'
import { childrenOf, classOf, type GoodsClass, goodsClasses } from '../data/categories'
import { type Evaluation, evaluationsOf } from '../data/evaluations'
import { findSku, findSpu, fullName, isInMall, pictureOf, type Sku, specText, type Spu } from '../data/goods'
import { creditGoods, healthPlans } from '../data/promotions'
import type { User } from '../data/users'
import { findVoucher, fitsVoucher } from '../data/vouchers'
import { goodsBody, goodsPage, shownEvaluation, similarTo } from '../shop/goodsPage'
import { findGoods, inOrder, numbers, type Order } from '../shop/lists'
import { presaleOf, refusalOf, shownMemberPrice } from '../shop/prices'
import { feedGoods, mallGoods, yuan } from '../shop/records'

function wantedSku({ text, refuse }: Call): Sku {
  const sku = findSku(text('goods_id'))
  if (!sku) throw refuse('商品不存在')
  return sku
}

/** A page of the mall, whose `page` is the size and `curpage` the number. */
function mallPage({ number, user, answer }: Call, list: Spu[], index = number('curpage', 1)) {
  const size = number('page', 10)
  const { rows, total, more } = pageOf(list, { index, size })
  // 23 goods at size 10 make `page_total` ceil(2.3) = 3. `total` counts the whole list, not the
  // page.
  return answer(
    { goods_list: rows.map(({ skus }) => mallGoods(skus[0]!, user)), total },
    { hasmore: more, page_total: Math.ceil(total / size) },
  )
}

/** Sort codes of the category page; the mall's other lists write `goods_price desc`. */
const orderCodes: Order[] = ['mixed', 'sales', 'cheap', 'dear']
function writtenOrder(text: string): Order {
  // Sales know one direction only, whatever follows the field name. A price without asc at its end
  // is sorted from dear to cheap.
  if (text.startsWith('goods_salenum')) return 'sales'
  if (text.startsWith('goods_price')) return text.endsWith('asc') ? 'cheap' : 'dear'
  return 'mixed'
}

const classFields = ({ id, name, parent, deep }: GoodsClass) => ({
  gc_id: id,
  gc_name: name,
  gc_parent_id: parent,
  deep,
})
/** First-level classes that hold some of the goods, with their groups. */
function classTree(list: Spu[]) {
  // `classId` is a third-level class and its parent the group, so a group is filled when goods lie
  // one level below it.
  const filled = (id: number) => list.some(({ classId }) => classOf(classOf(classId)!.parent)!.id === id)
  return goodsClasses
    .filter(({ deep }) => deep === 1)
    .map(top => ({
      ...classFields(top),
      children: childrenOf(top.id)
        .filter(({ id }) => filled(id))
        .map(classFields),
    }))
    .filter(({ children }) => children.length)
}

/**
 * Results count as true or false only: kind 4 returns the number of pictures, where 0 means left
 * out.
 */
const evaluationKinds: Record<string, (evaluation: Evaluation) => unknown> = {
  1: ({ stars }) => stars > 3,
  2: ({ stars }) => stars === 3,
  3: ({ stars }) => stars < 3,
  4: ({ pictures }) => pictures.length,
  5: ({ again }) => again,
}

/**
 * Holds the product objects themselves, since membership is tested by identity later.
 */
const creditSpus = creditGoods.map(id => findSpu(id)!)
/**
 * Judged by the first SKU and by the user, so it has to be worked out for each request.
 */
const memberSpus = (user?: User) => findGoods({}).filter(({ skus }) => shownMemberPrice(skus[0]!, user))

export default subject({
  'mall goods/goods_detail': call =>
    goodsPage(wantedSku(call), call.user, {
      origin: `http://${call.headers.host}`,
      activity: call.number('activity_type'),
      power: call.number('power_id'),
      // the page of a live room has a name of its own for it
      voucher: call.number('voucher_live', call.number('voucher_mid')),
    }),
  'mall goods/goods_body': call => call.file(goodsBody(wantedSku(call))),

  'mall goods/getHealthPlanGoodSpecs': () =>
    Object.fromEntries(
      [...healthPlans].map(([id, types]) => {
        // SKUs, values of the first specification and `types` are matched by position and must
        // keep the same order. The result is keyed by pet, so a second plan for the same pet would
        // replace the first.
        const { name, jingle, pet, specs, skus } = findSpu(id)!
        const children = skus.map((sku, index) => ({
          skuid: String(sku.id),
          name: specs[0]!.values[index]!.name,
          type: types[index],
        }))
        return [pet, [{ name, desc: jingle, children }]]
      }),
    ),

  'mall goods/check_buy': call => {
    const sku = wantedSku(call)
    // Checked before the ordinary refusal, because here the app has to load the goods again:
    // action 1 instead of 0.
    if (call.number('activity_type') === 1 && !presaleOf(sku.spu))
      return { error: '预售已结束，商品恢复原价', action: 1, action_text: '刷新商品' }
    const error = refusalOf(sku, 1, call.user)
    return error ? { error, action: 0, action_text: '我知道了' } : {}
  },

  // what a service was sold with; the sandbox keeps no older texts
  'mall goods/snapshot': ({ number, refuse }) => {
    const sku = findSku(number('id'))
    if (!sku) return refuse('快照不存在')
    return {
      goods_id: sku.id,
      goods_image: pictureOf(sku),
      goods_package_body: `<p>${fullName(sku)} ${specText(sku)}</p>`,
      goods_body: '<p>请提前一天预约，到店出示兑换码。</p>',
      goods_use_body: '<p>全国Tavro宠物医院通用。</p>',
    }
  },

  'mall goods/goods_evaluate': call => {
    // Evaluations belong to the product, so each of its SKUs shows the same ones.
    const { spu } = wantedSku(call)
    const size = call.number('page', 10)
    // A type outside 1 to 5 filters nothing.
    const chosen = evaluationsOf(spu).filter(evaluationKinds[call.text('type')] ?? (() => true))
    const { rows, total, more } = pageOf(chosen, { index: call.number('curpage', 1), size })
    return call.answer(
      { goods_eval_list: rows.map(evaluation => shownEvaluation(evaluation, spu)) },
      { hasmore: more, page_total: Math.ceil(total / size) },
    )
  },

  'mall goods/getTagClassGoods': call => {
    const { text, number } = call
    // A tag group that can be read decides the filters together with the area; class, tag and pet
    // are then ignored. Otherwise the request falls through to the ordinary filters.
    const care = text('tag_group') && readCareTags(text('tag_group'))
    if (care) return mallPage(call, inOrder(findGoods({ ...care, area: text('area_c_id') })))
    const [classes, tag] = [numbers(text('gc_id')), number('tag_id')]
    // `service` is true or left undefined, never false: without the flag, goods and services are
    // not told apart.
    const list = findGoods({
      classes,
      tag,
      pet: ({ 1: 'cat', 2: 'dog' } as const)[number('gc_type')],
      area: text('area_c_id'),
      service: number('is_virtual') === 1 || undefined,
    }).filter(spu => number('is_presale') !== 1 || presaleOf(spu))
    // all services of a city are paged from 0, every other list from 1
    const index = number('curpage', 1) + (classes.length || tag ? 0 : 1)
    // Order types 0 to 3 pick an entry of `orderCodes`. A class list with `curpage` 1 asks for
    // page 1, and so do city services with `curpage` 0, by 0 + 1.
    return mallPage(call, inOrder(list, orderCodes[number('order_type')]), index)
  },

  'mall goods/getGoodsList': ({ text, user }) => ({
    goods_list: numbers(text('goods_id'))
      .map(findSku)
      .filter(sku => sku && isInMall(sku.spu))
      .map(sku => mallGoods(sku!, user)),
  }),

  'mall goods/goods_list': call => {
    const found = findGoods({ keyword: call.text('keyword'), classes: numbers(call.text('gc_id')) })
    return mallPage(call, inOrder(found, writtenOrder(call.text('order_by'))))
  },

  'mall voucher_goods/goods_list': call => {
    const kind = findVoucher(call.text('voucher_t_id'))
    const found = findGoods({ keyword: call.text('keyword'), classes: numbers(call.text('gc_id')) })
    // An unknown voucher covers nothing here, whereas the class tree below then takes all goods
    // found.
    const covered = found.filter(spu => kind && fitsVoucher(kind, spu))
    return mallPage(call, inOrder(covered, writtenOrder(call.text('order_by'))))
  },

  'mall goods_class/tree_by_search': ({ text }) => {
    const kind = findVoucher(text('voucher_t_id'))
    const found = findGoods({ keyword: text('keyword') }).filter(spu => !kind || fitsVoucher(kind, spu))
    // Flattens the tree: a first-level class loses its children, and its groups follow it as
    // entries of their own, keyed by `gc_id`.
    const classes = classTree(found).flatMap(({ children, ...top }) => [top, ...children])
    return {
      goods_class: Object.fromEntries(classes.map(item => [item.gc_id, item])),
      voucher_text: kind ? `以下商品可使用满${yuan(kind.limit)}减${yuan(kind.price)}的优惠券` : '',
    }
  },

  'mall goods/recommend_by_goods': call => mallPage(call, similarTo(wantedSku(call).spu)),

  'mall cwxcx_recom/homeTagList': call => {
    const size = call.number('page', 20)
    const found = inOrder(findGoods({ tag: call.number('tag_id') }))
    // Paged here and not by `mallPage`, as the rows are the data itself, without `goods_list`
    // around them.
    const { rows, total, more } = pageOf(found, { index: call.number('curpage', 1), size })
    return call.answer(
      rows.map(({ skus }) => mallGoods(skus[0]!, call.user)),
      { hasmore: more, page_total: Math.ceil(total / size) },
    )
  },

  // What the health card's service credit pays: members pay the goods price, others the list price.
  'mall goods/insurance_goods_list': ({ text, number, user, answer }) => {
    const [classes, keyword] = [numbers(text('gc_ids')), text('keyword')]
    const found = findGoods({ classes, keyword }).filter(spu => creditSpus.includes(spu))
    const { rows, more } = pageOf(found, { index: number('curpage', 1), size: number('page', 10) })
    const goods_list = rows.map(({ skus: [sku] }) => {
      // The promotion price is overwritten with the goods price, so a promotion doesn't show in
      // this list.
      const goods = mallGoods(sku!, user)
      return { ...goods, goods_promotion_price: goods.goods_price }
    })
    return answer({ goods_list }, { hasmore: more })
  },

  /* ---- goods that members get for less ---- */

  'GET /product-api/product/shop-cate/list': ({ user }) => classTree(memberSpus(user)),
  'GET /product-api/product/shop-cate/list-by-classify': ({ number, user }) =>
    number('type', 1) === 2
      ? classTree(creditSpus).flatMap(({ children }) =>
          children.map(({ gc_id, gc_name }) => ({ gc_name, gc_ids: String(gc_id) })),
        )
      : classTree(memberSpus(user)).map(({ gc_id, gc_name }) => ({ gc_name, gc_ids: String(gc_id) })),

  'GET /product-api/product/shop-goods/list': ({ text, number, user, answer }) => {
    const wanted = findGoods({ keyword: text('good_name'), classes: numbers(text('gc_id')) })
    const found = memberSpus(user).filter(spu => wanted.includes(spu))
    const price = ({ 1: 'cheap', 2: 'dear' } as const)[number('price_state')]
    // A chosen price order wins over `sales_state`.
    const sorted = inOrder(found, price ?? (number('sales_state') === 1 ? 'sales' : 'mixed'))
    const { rows, total } = pageOf(sorted, { index: number('page_index', 1), size: number('page_size', 10) })
    return answer(
      rows.map(({ skus }) => feedGoods(skus[0]!, user)),
      { total },
    )
  },

  'GET /mall/goods/class/list': ({ number, user }) => {
    const top = classTree(memberSpus(user))
    // Without `gc_id` this is the first level; with one, the groups below it, or an empty list if
    // it isn't there.
    const list = number('gc_id') ? (top.find(({ gc_id }) => gc_id === number('gc_id'))?.children ?? []) : top
    return list.map(({ gc_id, gc_name }) => ({ gc_id, gc_name }))
  },
  'GET /mall/goods/list': ({ text, number, user, answer }) => {
    // Dropping 0 lets `gc_id=0` mean all classes.
    const classes = numbers(text('gc_id')).filter(Boolean)
    const wanted = findGoods({ keyword: text('goods_name'), classes })
    const found = memberSpus(user).filter(spu => wanted.includes(spu))
    // Indexed by `type`: 0 leaves the order to `inOrder`, 1 is sales and 2 is price, where `sort`
    // 2 turns cheap into dear.
    const order = [undefined, 'sales', number('sort') === 2 ? 'dear' : 'cheap'] as const
    const { rows, total } = pageOf(inOrder(found, order[number('type')]), {
      index: number('page_index', 1),
      size: number('page_size', 10),
    })
    return answer(
      rows.map(({ skus }) => mallGoods(skus[0]!, user)),
      { total },
    )
  },
})
