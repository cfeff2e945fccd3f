import { pageOf, subject } from '../core'
import { batchOfCode, redeemCode, serviceCards } from '../data/serviceCards'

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

  /* ---- for tests ---- */

  /** A hospital takes a redeem `code`. */
  'POST /sandbox/redeem-code': ({ text, json }) =>
    redeemCode(text('code')) ? json({ done: true }) : json({ message: 'no such code, or it is used' }, 409),
})
