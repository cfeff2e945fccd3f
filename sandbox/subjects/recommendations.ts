/*
 * Shows the goods that doctors recommend: the list goes from a recommendation's number to its
 * SKUs, while the detail takes any known SKU, recommended or not.
 */
import { subject } from '../core'
import { findSku, pictureOf, specText } from '../data/goods'

/* What doctors recommend in their chats: SKUs by the number of the recommendation. */
const recommendations: Record<number, number[]> = { 1: [230801, 230701, 231401], 2: [231401] }

/**
 * Only an unknown recommendation is refused. A SKU missing from the goods is dropped by `flatMap`,
 * so a list may come out shorter or even empty.
 */
export default subject({
  'GET /user-api/consult/recommend-goods-list': ({ number, refuse }) =>
    recommendations[number('recommend_id')]?.map(findSku).flatMap(sku =>
      sku
        ? {
            sku_id: sku.id,
            goods_name: `${sku.spu.brand} ${sku.spu.name} ${specText(sku)}`,
            goods_cover: pictureOf(sku),
          }
        : [],
    ) ?? refuse('推荐已失效'),

  'GET /user-api/consult/recommend-goods-detail': ({ text, refuse }) => {
    const sku = findSku(text('sku_id'))
    if (!sku) return refuse('商品不存在')
    const image = pictureOf(sku)
    // The price leaves here as a number in yuan: 12800 becomes 128.
    return {
      goods_name: `${sku.spu.brand} ${sku.spu.name}`,
      images: [image, image],
      specify: specText(sku),
      brand: sku.spu.brand,
      price: sku.price / 100,
      content: `<p>${sku.spu.jingle}</p><p><img style="width:900px" width="900" src="${image}"></p><p>请在医生指导下使用，使用前仔细阅读说明书。</p>`,
    }
  },
})
