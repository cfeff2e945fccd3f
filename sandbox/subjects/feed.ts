import { type Call, pageOf, subject } from '../core'
import { articles } from '../data/articles'
import { findSku } from '../data/goods'
import { hash } from '../data/places'
import { findShop, goodsOf } from '../data/shops'
import { LIN, type User } from '../data/users'
import { findGoods, inOrder } from '../shop/lists'
import { shopFeedGoods } from '../shop/localPrices'
import { feedGoods } from '../shop/records'
import { tipFields, videoFields } from './articles'

/* The contents of the home and mall tabs. */

const petOf = (type: string) => ({ 猫: 'cat', 犬: 'dog' })[type] as 'cat' | 'dog' | undefined

/** Goods of the mall, and for every five of them one from the nearest shop. */
function recommended({ text, user }: Call) {
  const pet = petOf(text('pet_type'))
  const area = text('adcode')
  const far = inOrder(findGoods({ pet, area }))
  const shop = findShop(text('finance_code'))
  const near = shop ? inOrder(goodsOf(shop), 'sales').filter(spu => !pet || spu.pet === pet || spu.pet === 'both') : []
  return far.flatMap((spu, index) => {
    const own = index % 5 === 3 ? near[(index - 3) / 5] : undefined
    return [feedGoods(spu.skus[0]!, user), ...(own && shop ? [fromShop(own.skus[0]!.id, shop.code, user)] : [])]
  })
}
const fromShop = (id: number, finance_code: string, user?: User) => ({
  ...shopFeedGoods(findSku(id)!, user),
  data_type: 4,
  finance_code,
})

/** Tips that matter to every pet, each with a page of its own. */
const importantTips = [
  { type: 'vaccines', title: '该打疫苗了吗？三分钟看懂免疫', picture: 'vaccine-疫苗' },
  { type: 'deworm', title: '每月驱虫，别忘了它', picture: 'deworm-驱虫' },
  { type: 'sterilization', title: '绝育前后要知道的事', picture: 'medical-绝育' },
]

/** Articles among goods have square covers, like the pictures of the goods. */
const withSquareCover = <Article extends { cover_url: string }>(article: Article) => ({
  ...article,
  cover_url: article.cover_url.replace(/(@\w+)?\.png$/, '@690x690.png'),
})

/** Articles in an order that depends on `articleRandNum`. Users with a pet see an important tip first. */
function articlesFor({ text, number }: Call) {
  const type = text('pet_type')
  const seed = number('articleRandNum')
  const list = articles
    .filter(({ species }) => !type || type.includes(species))
    .sort((a, b) => hash(`${seed} ${a.id}`) - hash(`${seed} ${b.id}`))
    .map(videoFields)
  const { picture, ...tip } = importantTips[seed % 3]!
  const cover_url = `/sandbox-picture/story/${picture}-${type === '犬' ? 'dog' : 'cat'}.png`
  return (text('pet_id') ? [{ article_id: 'importantTip', ...tip, cover_url }, ...list] : list).map(withSquareCover)
}

const shortcuts = [
  ['附近医院', 'hospital-position', '/app/health/hospitals/index'],
  ['预约挂号', 'medical', '/app/hospital/doctor-list'],
  ['健康主粮', 'food', '/app/mall/category/index?id=2&index=0'],
  ['内外驱虫', 'deworm', '/app/mall/category/index?id=4&index=1'],
  ['到家', 'delivery', '/app/local/index'],
  ['限时秒杀', 'fire', '/app/mall/page/secondsKill-fixed-id'],
  ['积分商城', 'points', '/app/points/mall/index', 'login'],
  ['养宠百科', 'pawledge', '/app/pawledge/index'],
  ['宠物防丢', 'nose', '/app/pet/pet-lose-prevent'],
  ['优惠券', 'coupon', '/app/coupon/index', 'login'],
]

/** Themes of the mall, each with pictures that lead to goods. */
const channels = [
  {
    id: 1,
    title: '猫咪健康',
    sub_title: '吃好喝好',
    themes: ['化毛季 1 1', '泌尿关爱 2 3', '幼猫到家 2 2', '口腔护理 7 3'],
  },
  {
    id: 2,
    title: '狗狗健康',
    sub_title: '跑跳自如',
    themes: ['关节养护 1 2', '肠胃调理 1 3', '磨牙洁齿 3 5', '出门装备 7 5'],
  },
  { id: 3, title: '驱虫防护', sub_title: '每月一次', themes: ['体外驱虫 4 1', '皮肤护理 4 2', '居家常备 4 3'] },
  { id: 4, title: '干净之家', sub_title: '少味少毛', themes: ['猫砂囤货 7 4', '洗澡梳毛 7 2'] },
].map(({ themes, ...channel }) => ({
  ...channel,
  items: themes.map((theme, index) => {
    const [name, id, place] = theme.split(' ')
    return {
      id: channel.id * 100 + index,
      image: `/sandbox-picture/banner/${name}-${channel.title}专题@686x240.png`,
      link_url: `mini://app/mall/category/index?id=${id}&index=${place}`,
      sort: index + 1,
    }
  }),
}))

export default subject({
  'GET /customer-api/navigation-bar': () =>
    shortcuts.map(([name, picture, mini_url, login]) => ({
      name,
      icon_img: `/sandbox-picture/icon/${picture}.png`,
      mini_url,
      is_login: login ? 1 : 0,
    })),

  'GET /personalized-api/product/recommend-product': call => {
    const { number, answer } = call
    const goods = call.page(recommended(call), 6)
    const texts = pageOf(articlesFor(call), {
      index: number('articlePageIndex', 1),
      size: number('articlePageSize', 1),
    })
    return answer(null, { details: goods.rows, articles: { totalCount: texts.total, data: texts.rows } })
  },

  'GET /personalized-api/product/laster-buy': ({ user, answer }) =>
    answer(null, { details: user?.userId === LIN ? [242501, 200901].map(id => feedGoods(findSku(id)!, user)) : [] }),

  // Goods below a tip, with another tip after every four.
  'GET /personalized-api/product/recommend-tips-details': call => {
    const { text, answer, page } = call
    const pet = text('pet_type')
    const tips = articles.filter(({ species }) => !petOf(pet) || pet === species)
    const mixed = recommended(call).flatMap((item, index) =>
      index % 4 === 3 ? [item, { data_type: 3, ...tipFields(tips[(index * 7) % tips.length]!) }] : [item],
    )
    const { rows } = page(mixed)
    return answer(null, { details: rows })
  },

  'GET /mall/channel/list': ({ number }) => ({
    list: channels.map(({ items, ...channel }) => ({ ...channel, item_list: items.slice(0, number('item_size', 10)) })),
  }),
  'GET /mall/channel/item/list': ({ number, page }) => {
    const items = channels.find(({ id }) => id === number('channel_id'))?.items ?? []
    const { rows, total } = page(items)
    return { list: rows, total }
  },
  'GET /mall/goods/channel-cards': ({ text }) => {
    const spu = findSku(text('goods_id'))?.spu
    const channel = channels[spu?.pet === 'dog' ? 1 : 0]!
    return { list: spu?.service ? [] : channel.items }
  },
  'GET /mall/ad-float/info': ({ answer }) =>
    answer(null, {
      ad_goods_detail: {
        status: 1,
        image: '/sandbox-picture/icon/redhb-packet@160x160.png',
        path: '/app/mall/page/newUserZone',
      },
    }),
})
