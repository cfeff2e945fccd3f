import { type Call, newId, subject, time } from '../core'
import { writtenEvaluations } from '../data/evaluations'
import { findSku, fullName, pictureOf, specText } from '../data/goods'
import { vrOrders } from '../data/orders'
import { findOrder } from '../shop/orders'

/* Evaluations of orders by their buyers. */

interface Entry {
  score?: unknown
  comment?: unknown
  anony?: unknown
  evaluate_image?: unknown
}
const entries = ({ body }: Call) => Object.entries((body.goods ?? {}) as Record<string, Entry>)
const pictures = ({ evaluate_image }: Entry) => Object.values((evaluate_image ?? []) as string[])

function write({ me }: Call, skuId: number, entry: Entry) {
  const sku = findSku(skuId)!
  const evaluation = {
    id: newId(),
    spu: sku.spu.id,
    name: Number(entry.anony) ? '匿名用户' : me.userName,
    portrait: Number(entry.anony) ? '' : me.userAvatar,
    stars: Number(entry.score) || 5,
    day: time().format('YYYY-MM-DD'),
    text: String(entry.comment || '此用户没有填写评价'),
    spec: specText(sku),
    pictures: pictures(entry),
  }
  writtenEvaluations.unshift(evaluation)
  return evaluation.id
}

function received(call: Call) {
  const order = findOrder(call.me, call.text('order_id'))
  if (order?.state !== 40) throw call.refuse('订单当前状态不能评价')
  return order
}
function redeemed(call: Call) {
  const { me, text } = call
  const order = vrOrders.find(({ userId, order_id }) => userId === me.userId && String(order_id) === text('order_id'))
  if (order?.state_desc !== '已完成') throw call.refuse('订单当前状态不能评价')
  return order
}

export default subject({
  'mall member_evaluate/index': call => {
    const order = received(call)
    if (order.evaluations) return call.refuse('您已经评价过了')
    return {
      order_goods: order.lines.map(({ rec_id, sku }) => {
        return { rec_id, goods_name: fullName(findSku(sku)!), goods_image_url: pictureOf(findSku(sku)!) }
      }),
    }
  },
  'mall member_evaluate/save': call => {
    const order = received(call)
    if (order.evaluations) return call.refuse('您已经评价过了')
    order.evaluations = entries(call).flatMap(([rec_id, entry]) => {
      const line = order.lines.find(line => String(line.rec_id) === rec_id)
      return line ? [write(call, line.sku, entry)] : []
    })
    return '1'
  },

  'mall member_evaluate/again': call => {
    const written = writtenEvaluations.filter(({ id, again }) => received(call).evaluations?.includes(id) && !again)
    if (!written.length) return call.refuse('没有可以追评的商品')
    return {
      evaluate_goods: written.map(({ id, spu }) => {
        const line = received(call).lines.find(({ sku }) => findSku(sku)!.spu.id === spu)!
        const sku = findSku(line.sku)!
        return { geval_id: id, geval_goodsname: fullName(sku), geval_goodsimage: pictureOf(sku) }
      }),
    }
  },
  'mall member_evaluate/save_again': call => {
    const order = received(call)
    for (const [id, entry] of entries(call)) {
      const written = order.evaluations?.includes(Number(id)) && writtenEvaluations.find(one => String(one.id) === id)
      if (!written || written.again) return call.refuse('您已经追评过了')
      written.again = { text: String(entry.comment), day: time().format('YYYY-MM-DD'), pictures: pictures(entry) }
    }
    return '1'
  },

  'mall member_evaluate/vr': call => {
    const { goods_id, goods_name, goods_image_url, if_evaluation } = redeemed(call)
    return if_evaluation ? { order_info: { goods_id, goods_name, goods_image_url } } : call.refuse('您已经评价过了')
  },
  'mall member_evaluate/save_vr': call => {
    const order = redeemed(call)
    if (!order.if_evaluation) return call.refuse('您已经评价过了')
    for (const [, entry] of entries(call)) write(call, Number(order.goods_id), entry)
    order.if_evaluation = false
    return '1'
  },
})
