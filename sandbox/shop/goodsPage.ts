/*
 * Builds the record from which the app draws a goods page, and the HTML description that goes with
 * it. goodsPage starts from mallGoods for the chosen SKU and adds what the smaller helpers work
 * out: specs, related goods, bundle parts, vouchers, delivery, evaluations and gifts. Goods that
 * isRedeemed accepts take their own branch in several places, for example no freight, and service
 * fields instead of guarantees.
 */
import { type Evaluation, evaluationsOf } from '../data/evaluations'
import {
  findSku,
  findSpu,
  fitsPet,
  fullName,
  goods,
  isInMall,
  ONE_EACH,
  pictureOf,
  picturesOf,
  type Sku,
  soldOf,
  specText,
  type Spu,
  stockOf,
} from '../data/goods'
import { bargains, bundles, flashOffers, healthPlans, periodPrices, presents, relatives } from '../data/promotions'
import type { User } from '../data/users'
import { fitsVoucher, heldVoucher, isOver, voucherKinds } from '../data/vouchers'
import { freightFor } from './freight'
import { isNewcomer, scaled } from './prices'
import { helpFields, isRedeemed, mallGoods, yuan } from './records'
import { storeOf } from './stores'
import { hasClaimed } from './vouchers'

/* The mall's record for a goods page. */

/** Best sold first. */
export const byFame = (a: Spu, b: Spu) => soldOf(b) - soldOf(a)

/** Goods of the same class first, then of the same group for the same pet. */
export const similarTo = (spu: Spu) =>
  goods
    .filter(other => other !== spu && isInMall(other) && other.skus.some(({ id }) => stockOf(id).left))
    .filter(other => other.service === spu.service && fitsPet(other, spu.pet))
    .sort(byFame)
    .sort((a, b) => Number(b.classId === spu.classId) - Number(a.classId === spu.classId))

/** The ids of an SKU's values in ascending order, by which the app finds the SKU that was chosen. */
const keyOf = ({ values }: Sku) =>
  values
    .map(({ id }) => id)
    .filter(Boolean)
    .sort((a, b) => a - b)
    .join('|')

/**
 * Ids become string keys, and a later entry with the same id replaces an earlier one.
 */
const named = (list: { id: number; name: string }[]) => Object.fromEntries(list.map(({ id, name }) => [id, name]))

/**
 * Goods without specs get null for both maps. color_id falls back to 0, the same key that
 * goodsPage uses in spec_image for an SKU without values, so the two have to change together.
 */
function specFields({ spu, values }: Sku) {
  const choices = spu.specs.length > 0
  return {
    spec_name: choices ? named(spu.specs) : null,
    spec_value: choices ? Object.fromEntries(spu.specs.map(spec => [spec.id, named(spec.values)])) : null,
    goods_spec: named(values),
    color_id: values[0]?.id ?? 0,
  }
}

/**
 * Labels belong to goods by position, so spus and labels of a group must keep the same order. Each
 * SPU is represented by its first SKU, and an id that findSpu cannot resolve would throw. Goods
 * outside any group give undefined.
 */
function relevance(spu: Spu) {
  const group = relatives.find(({ spus }) => spus.includes(spu.id))
  return (
    group && {
      spec_name: group.name,
      spec_value: group.spus.map((id, index) => ({
        goods_id: String(findSpu(id)!.skus[0]!.id),
        goods_spec: group.labels[index],
      })),
    }
  )
}

/**
 * A price of 0 becomes an empty text instead of a zero amount, and goods without period prices
 * give undefined.
 */
function periods(sku: Sku) {
  const prices = periodPrices.get(sku.spu.id)
  const text = (fen: number) => (fen ? yuan(scaled(sku, fen)) : '')
  return prices && { three_price: text(prices[3]), six_price: text(prices[6]), twelve_price: text(prices[12]) }
}

/**
 * A bundle repeats an SKU id once for each piece. With ids 7, 7, 9 the Set leaves 7 and 9, and
 * goods_number becomes 2 and 1. Goods without a bundle give an empty list, because a Set made from
 * undefined is empty.
 */
export const parts = (spu: Spu) =>
  [...new Set(bundles.get(spu.id))].map(id => {
    const part = findSku(id)!
    return {
      ...mallGoods(part),
      goods_name: `${part.spu.brand} ${part.spu.name}`,
      spec_name: { 1: part.spu.specs[0]?.name ?? '规格' },
      spec_value: { 1: specText(part) || '默认规格' },
      goods_number: bundles.get(spu.id)!.filter(own => own === id).length,
      promotion_type: 0,
    }
  })

/** What comes free with each piece of the goods. */
export function giftsWith(spu: Spu) {
  const gift = findSku(presents.get(spu.id))
  if (!gift) return []
  return [
    {
      gift_id: gift.id,
      gift_goodsid: String(gift.id),
      gift_goodsname: fullName(gift),
      gift_amount: 1,
      goods_storage: stockOf(gift.id).left,
    },
  ]
}

/** Vouchers for these goods that the user can still claim or use. */
export const vouchersFor = (spu: Spu, user?: User) =>
  voucherKinds
    .filter(kind => fitsVoucher(kind, spu) && !isOver(kind) && (!kind.newcomer || (user && isNewcomer(user))))
    .filter(kind => heldVoucher(kind, user) || !hasClaimed(kind, user))
    .map(kind => ({
      voucher_t_id: kind.id,
      voucher_t_title: kind.title,
      voucher_t_price: yuan(kind.price),
      voucher_t_limit: yuan(kind.limit),
      voucher_day_text: `领取后${kind.days}天内有效`,
      voucher_t_total: kind.left,
      voucher_id: heldVoucher(kind, user)?.id ?? '',
      voucher_t_type: kind.classId ? 2 : 1,
    }))

/**
 * Ids count from 1 in list order, so inserting an entry before the end shifts the ids after it.
 */
const guarantees = ['正品保障', '七天无理由退货', '破损包赔'].map((cti_name, index) => ({
  cti_id: index + 1,
  cti_icon_url_60: '/sandbox-picture/icon/tick-green.png',
  cti_name,
}))

/**
 * goodsPage spreads these fields and then replaces the empty goods_package_body with the result of
 * included.
 */
const serviceFields = {
  validity_type: 0,
  virtual_indate: 180,
  virtual_invalid_refund: 1,
  goods_use_body:
    '<p>1. 下单后凭兑换码到店核销，建议提前一天预约。</p><p>2. 请携带宠物疫苗本；未完成免疫的幼宠请先咨询医生。</p><p>3. 到店后如需加项，医生会先告知价格。</p>',
  goods_package_body: '',
}

/**
 * Splits the jingle at both ， and 、 while goodsBody splits only at ，. A jingle "A，B、C" gives three
 * lines here and two there.
 */
const included = (spu: Spu) =>
  `<p><b>${spu.name}</b></p>` +
  spu.jingle
    .split(/[，、]/)
    .map(line => `<p>· ${line}</p>`)
    .join('')

/**
 * The follow-up fields are present even without a second evaluation, as empty texts and an empty
 * list. The trim removes the space that an empty spec would leave behind the name.
 */
export const shownEvaluation = (evaluation: Evaluation, spu: Spu) => ({
  geval_id: evaluation.id,
  member_avatar: evaluation.portrait,
  geval_frommembername: evaluation.name,
  geval_scores: evaluation.stars,
  geval_addtime_date: evaluation.day,
  geval_content: evaluation.text,
  goods_name_title: [spu.name, evaluation.spec].join(' ').trim(),
  geval_image_240: evaluation.pictures,
  geval_content_again: evaluation.again?.text ?? '',
  geval_addtime_again_date: evaluation.again?.day ?? '',
  geval_image_again_240: evaluation.again?.pictures ?? [],
})

/** Whether goods can be delivered, and when. */
function delivery({ id, spu }: Sku) {
  const { left } = stockOf(id)
  // Goods outside the mall count as unavailable even with stock, so goods_storage can be above 0
  // while if_store is false.
  const some = left > 0 && isInMall(spu)
  const content = isRedeemed(spu) ? '下单后即可预约到店' : '现在下单，预计2至3天送达'
  return { if_store: some, if_store_cn: some ? '有货' : '无货', content: some ? content : '', goods_storage: left }
}

/** Activities that a link to a goods page names: 3 a flash sale, 19 a gift that comes with a health card. */
const isOpen = (activity: number, sku: Sku) =>
  (activity === 3 && flashOffers.some(offer => offer.sku === sku.id)) || (activity === 19 && sku.spu.classId === 1193)

/** Goods with a video. */
const filmed = [2447, 2448]

interface Visit {
  /** makes picture addresses absolute, since the app splits their list where an address begins */
  origin: string
  /**
   * Taken over only if isOpen confirms it for this SKU; otherwise the activity_type from mallGoods
   * stays.
   */
  activity: number
  /** id of a request for help to buy */
  power: number
  /** the only kind of voucher to be offered, as the link from a live room names it; 0 for all */
  voucher: number
}

/**
 * Keys written after the spread of list replace those of mallGoods, so the spread has to come
 * first.
 */
export function goodsPage(sku: Sku, user: User | undefined, { origin, activity, power, voucher }: Visit) {
  const { spu } = sku
  const spoken = evaluationsOf(spu)
  // Four stars and more count as good. Ratings of 5, 4 and 3 give 2 of 3, shown as 67 percent;
  // goods without evaluations show 100.
  const good = spoken.filter(({ stars }) => stars > 3).length
  // Sorted once and cut twice below: up to ten entries for goods_commend_list and up to six for
  // recommends, with recommend_has_more set from the seventh on.
  const similar = similarTo(spu)
  // Its own activity_type is needed twice below: as the fallback for the activity of the link, and
  // for cart, which any value other than 0 turns off.
  const list = mallGoods(sku, user)
  // Judged by the ordinary price of a single piece: at 5000 fen the freight is 800, from 6900 on
  // it is 0, and the freight flag follows from that.
  const freight = isRedeemed(spu) ? 0 : freightFor(sku.price)
  return {
    goods_info: {
      ...list,
      activity_type: isOpen(activity, sku) ? activity : list.activity_type,
      health_plan_type: healthPlans.get(spu.id)?.[spu.skus.indexOf(sku)],
      ...specFields(sku),
      relevance: relevance(spu),
      goods_limit: spu.id === ONE_EACH ? 1 : 0,
      virtual_limit: isRedeemed(spu) ? 10 : 0,
      upper_limit: bargains.get(spu.id)?.upTo ?? 0,
      xianshi_is_loop: '0',
      xianshi_remaintime: 0,
      cycle_info: periods(sku),
      group_goods_list: parts(spu),
      cart: spu.service || list.activity_type ? 0 : 1,
      freight: freight ? 1 : 0,
      goods_freight: yuan(freight),
      voucher: vouchersFor(spu, user).filter(({ voucher_t_id }) => !voucher || voucher_t_id === voucher),
      ...(isRedeemed(spu)
        ? { ...serviceFields, goods_package_body: included(spu) }
        : { contract_1: '1', contract_2: '1', contract_3: '1', contractlist: guarantees }),
    },
    spec_list: Object.fromEntries(spu.skus.map(own => [keyOf(own), String(own.id)])),
    spec_image: Object.fromEntries(spu.skus.map(own => [own.values[0]?.id ?? 0, pictureOf(own)])),
    nw_spec_image: Object.fromEntries(spu.skus.map(own => [own.values[0]?.id ?? 0, pictureOf(own)])),
    goods_image: picturesOf(sku)
      .map(picture => encodeURI(origin + picture))
      .join(','),
    nw_goods_image: picturesOf(sku),
    goods_image_url: pictureOf(sku),
    video_path: filmed.includes(spu.id) ? `/sandbox-picture/video/${spu.id}.mp4` : '',
    goods_hair_info: delivery(sku),
    help_goods_info: helpFields(sku, user, power),
    goods_commend_list: similar.slice(0, 10).map(other => mallGoods(other.skus[0]!, user)),
    recommends: similar.slice(0, 6).map(other => mallGoods(other.skus[0]!, user)),
    recommend_has_more: similar.length > 6 ? 1 : 0,
    goods_evaluate_info: {
      all: spoken.length,
      good_percent: spoken.length ? Math.round((good / spoken.length) * 100) : 100,
    },
    goods_eval_list: spoken.slice(0, 3).map(evaluation => shownEvaluation(evaluation, spu)),
    gift_array: giftsWith(spu),
    insurance_infos: { gift_list: [], manjiansong_info: {} },
    is_agreement: spu.classId === 1192 ? 1 : 0,
    is_insurance: spu.classId === 1191 ? 1 : 0,
    store_info: { store_id: storeOf(spu).id, store_name: storeOf(spu).name },
  }
}

/** The manufacturer's description of goods, as HTML. */
export function goodsBody(sku: Sku) {
  const { spu } = sku
  const pictures = picturesOf(sku).map(picture => `<p><img src="${picture}"></p>`)
  const whom = { cat: '猫咪', dog: '狗狗', both: '猫咪、狗狗' }[spu.pet]
  // Rows with an empty value are dropped when the table is built, so redeemed goods show no shelf
  // life and an SKU without spec text no spec row.
  const rows = Object.entries({
    品牌: spu.brand,
    适用: whom,
    规格: specText(sku),
    保质期: isRedeemed(spu) ? '' : '18个月',
  })
  // The first picture stands above the title and the others follow the table. Without pictures the
  // first element is undefined, which join turns into an empty text.
  return [
    pictures[0],
    `<h3>${spu.name}</h3>`,
    ...spu.jingle.split('，').map(line => `<p>${line}</p>`),
    '<table>',
    ...rows.filter(([, value]) => value).map(([name, value]) => `<tr><td>${name}</td><td>${value}</td></tr>`),
    '</table>',
    ...pictures.slice(1),
  ].join('')
}
