import { type Call, pageOf, subject, time, timeText } from '../core'
import { classPath } from '../data/categories'
import { findSpu } from '../data/goods'
import { vrOrders } from '../data/orders'
import { batchOfCode, issueServiceCard, type ServiceCardBatch, serviceCards } from '../data/serviceCards'
import { serviceOrders, useCode } from '../shop/serviceOrders'

/** Goods that are cards for several visits. */
const CARDS = 3055

/** A hospital takes a redeem code: the service is done, or the buyer gets their card. */
function redeemCode(code: string) {
  const order = serviceOrders.find(({ code_list }) => code_list.some(({ vr_code }) => vr_code === code))
  if (!order || !useCode(order, code)) return false
  if (classPath(findSpu(order.goods_commonid)!.classId).includes(CARDS)) issueServiceCard(order)
  return true
}

function own({ me, text, refuse }: Call) {
  const card = serviceCards.find(({ userId, batchCode }) => userId === me.userId && batchCode === text('batchCode'))
  if (!card) throw refuse('没有找到这张卡')
  return card
}

/** The rights that come with a kind of card; a returned card has none. */
function rightsOf({ batchCode, batchStatus, cardType, categoryName, isNew }: ServiceCardBatch) {
  if (batchStatus === 3) return {}
  const right = (index: number, categoryDetailName: string, purchaseTimes: number, leftTimes: number) => ({
    categoryDetailName,
    purchaseTimes,
    leftTimes: isNew ? purchaseTimes : leftTimes,
    batchDetailCode: `${batchCode}-${index}`,
  })
  if (cardType === 5) return { batchDetailInfos: [right(1, categoryName.replace(/(十次)?卡$/, ''), 10, 7)] }
  return {
    batchDetailInfos: [right(1, '基础体检', 2, 1), right(2, '体内外驱虫', 12, 9)],
    cardsCategoryDiscounts: [
      { productTypeName: '洗护美容', discount: 0.85 },
      { productTypeName: '门诊检查', discount: 0.9 },
    ],
    cardsCategoryCoupons: [{ templateName: '疫苗抵扣券', givingChannel: '办卡赠送', putAmount: 2, couponValue: 50 }],
    cardsCategoryPresents: [{ productName: '宠物牵引绳', refundPrice: 39 }],
    cardsCategoryMembershipServers: [{ serviceName: '专属健康顾问', introduction: '工作日9点至21点在线答疑' }],
  }
}

/** When the card was bought, and each use of a right. */
function recordsOf(card: ServiceCardBatch, detailCode: string) {
  const right = rightsOf(card).batchDetailInfos?.find(({ batchDetailCode }) => batchDetailCode === detailCode)
  if (!right) return []
  const record = (operateType: number, timesChange: number, occurTime: string) => ({
    productName: right.categoryDetailName,
    operateType,
    remark: '',
    timesChange,
    occurHospitalName: card.hospitalName,
    occurTime,
  })
  const uses = right.purchaseTimes - right.leftTimes
  return [
    ...Array.from({ length: uses }, (_, index) => record(2, 1, timeText(time().subtract(8 + 14 * index, 'day')))),
    record(1, right.purchaseTimes, card.startDate),
  ]
}

export default subject({
  'POST /scrm-mini-api/ensurecards/queryCardBatchList': ({ me, body, number }) => {
    const wanted = (list: unknown, value: number) => !Array.isArray(list) || list.map(Number).includes(value)
    const own = serviceCards.filter(
      card =>
        card.userId === me.userId &&
        wanted(body.cardTypeList, card.cardType) &&
        wanted(body.batchStatusList, card.batchStatus),
    )
    const { rows, total } = pageOf(own, { index: number('pageIndex', 1), size: number('pageSize', 10) })
    return { result: rows, total }
  },

  'POST /scrm-mini-api/ensurecards/queryWrittenOffUseInfo': ({ me, text }) => {
    const batch = batchOfCode(text('writtenOffCode'))
    return { batchInfo: batch?.userId === me.userId ? batch : null }
  },

  'POST /scrm-mini-api/ensurecards/queryCardDetail': call => rightsOf(own(call)),

  // The number of all records stands beside the result.
  'POST /scrm-mini-api/ensurecards/queryCardBatchRecords': call => {
    const { number, text, answer } = call
    const all = recordsOf(own(call), text('batchDetailCode'))
    const { rows, total } = pageOf(all, { index: number('pageIndex', 1), size: number('pageSize', 10) })
    return answer({ result: rows }, { total })
  },

  // "1": the user has bought the order themselves
  'mall member_vr_order/cardVerify': ({ me, text }) =>
    vrOrders.some(({ userId, order_id }) => userId === me.userId && String(order_id) === text('order_id')) ? '1' : '0',

  /* ---- for tests ---- */

  /** A hospital takes a redeem `code`. */
  'POST /sandbox/redeem-code': ({ text, json }) =>
    redeemCode(text('code')) ? json({ done: true }) : json({ message: 'no such code, or it is used' }, 409),
})
