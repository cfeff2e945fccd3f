import { pageOf, subject } from '../core'
import { articles } from '../data/articles'
import { goods, type Spu } from '../data/goods'
import { BEIJING, hospitals, nearestFirst } from '../data/hospitals'
import { findShop, goodsOf } from '../data/shops'
import { findGoods, inOrder, matching, type Order, wordsOfGoods } from '../shop/lists'
import { shopFeedGoods } from '../shop/localPrices'
import { feedGoods } from '../shop/records'
import { tipFields } from './articles'

/** The mall among the shops. */
const MALL = '000000'
/** Sort codes of the search page. */
const orders: Record<number, Order> = { 2: 'cheap', 3: 'dear', 4: 'sales' }

const hot = ['猫粮', '驱虫', '猫砂', '疫苗', '洗澡', '冻干', '体检', '益生菌', '牵引绳', '绝育']
const known = [
  ...new Set([...hot, ...goods.map(({ name }) => name), ...hospitals.map(({ name }) => name.replace('Tavro', ''))]),
]

/** Goods with the keyword in their name come before those that only match otherwise. */
const bestFirst = (list: Spu[], keyword: string) => {
  const isNamed = ({ brand, name }: Spu) => `${brand} ${name}`.includes(keyword)
  return list.toSorted((a, b) => Number(isNamed(b)) - Number(isNamed(a)))
}

export default subject({
  'GET /customer-api/search/default-word': () =>
    [
      ['换季化毛，来点猫草', '猫草', ''],
      ['体外驱虫每月一次', '驱虫', ''],
      ['新人一元起', '新人', '/app/mall/page/newUserZone'],
    ].map(([name, real_name, path_url]) => ({ name, real_name, path_url })),
  'GET /customer-api/search/hot-word': () => hot.map((name, index) => ({ name, is_recom: index < 3 ? 1 : 0 })),

  'GET /product-api/index/queryword': ({ text, number, answer }) => {
    const found = matching(known, word => word, text('key_words'))
    const Data = found.slice(0, number('size', 10)).map(token => ({ token }))
    return answer(null, { Data })
  },

  'GET /product-api/index/search': ({ text, number, user }) => {
    const keyword = text('key_words').trim()
    const paging = { index: number('page_index', 1), size: number('page_size', 10) }
    const here = { lat: number('lat', BEIJING.lat), lng: number('lon', BEIJING.lng) }

    const places = matching(
      hospitals,
      ({ name, district, address, tags, speciality }) => [name, district, address, speciality, ...tags].join(' '),
      keyword,
    )
    const StoreDetail = pageOf(nearestFirst(places, here), paging).rows.map(({ hospital, distance }) => ({
      StoreInfo: {
        hospital_code: hospital.code,
        hospital_avatar: `sandbox-picture/hospital/${hospital.name.replace('Tavro', '')}.png`,
        name: hospital.name,
        hospital_type: hospital.type,
        hospital_address: hospital.district + hospital.address,
        distance,
        tags: hospital.tags.join(),
      },
    }))

    const codes = text('finance_code').split(',').filter(Boolean)
    const order = orders[number('sort', 1)]
    const sorted = (list: Spu[]) => (order ? inOrder(list, order) : bestFirst(inOrder(list), keyword))
    const kind = number('is_product_type')
    const inMall = codes.includes(MALL)
      ? sorted(findGoods({ keyword, area: text('adcode'), service: kind ? kind === 2 : undefined }))
      : []
    const shop = codes.map(findShop).find(Boolean)
    const inShop = shop ? sorted(matching(goodsOf(shop), wordsOfGoods, keyword)) : []
    const tips = inMall.length && shop ? articles.filter(({ title }) => title.includes(keyword)).slice(0, 1) : []

    const ProductDetail = [
      // goods that arrive within an hour come first; a few are enough when the mall has some too
      ...inShop.slice(0, inMall.length ? 4 : undefined).map(({ id, skus: [sku] }) => ({
        ...shopFeedGoods(sku!, user),
        data_type: inMall.length ? 1 : 4,
        finance_code: shop!.code,
        product_id: id,
        channel_category_id: feedGoods(sku!).gc_id_2,
      })),
      ...tips.map(article => ({ data_type: 3, ...tipFields(article) })),
      ...inMall.map(({ skus: [sku] }) => feedGoods(sku!, user)),
    ]
    return { ProductDetail: pageOf(ProductDetail, paging).rows, StoreDetail }
  },
})
