import { EVENTS } from './events'
import { ACCENT, type Link, card, field, heading, image, page, picture, text, topic, view, widget } from './widgets'

/* The operators' part of the home page: below the pet's card and the services, above what the app recommends. */

const slide = (name: string, link: Link) =>
  widget('MpSwiperItem', {
    children: [image(picture('banner', name, [702, 280]), [702, 280], { marginLeft: 24, borderRadius: 24 }, link)],
  })

const banners = widget('MpSwiper', {
  styles: { width: 750, height: 280 },
  attributes: { interval: 4000 },
  children: [
    slide('四季驱虫-体内外同驱低至49元-deworm', page('/app/mall/category/index?id=4')),
    slide('本周活动-好玩的都在这里-gift', topic(EVENTS)),
    slide('给它一次全面体检-九项检查只要198元-checkup', page('/app/mall/category/index?id=5&name=体检检查')),
    slide('Tavro健康卡-全年会员价-免费体检-vip', page('/app/vip/checkstand')),
    slide('积分抽好礼-手气好的都在这里-lottery', page('/app/activity/lottery/index')),
  ],
})

const notice = card(
  [
    text('提醒', {
      flex: 'none',
      padding: '4rpx 12rpx',
      margin: '0 16rpx 0 0',
      fontSize: 22,
      fontWeight: 600,
      color: ACCENT,
    }),
    text('天冷也别忘了驱虫，室内的跳蚤不冬眠 ›', { fontSize: 26, color: '#5b5b5b' }),
  ],
  { margin: '20rpx 24rpx 24rpx', padding: '18rpx 20rpx', display: 'flex', alignItems: 'center', borderRadius: 16 },
  topic(1201),
)

const low = { height: 160, marginBottom: 16, display: 'flex', alignItems: 'center' }
const fields = view({ display: 'flex', justifyContent: 'space-between', margin: '0 24rpx 16rpx' }, [
  field('洗澡造型', '会员第二件半价', 'bath', '#fff1d6, #ffdb99', 184, page('/app/mall/category/index?id=6'), {
    height: 336,
  }),
  view({}, [
    field(
      '疫苗套餐',
      '全程立减30',
      'vaccine',
      '#e6f8f4, #bfe9e0',
      88,
      page('/app/mall/category/index?id=5&name=疫苗注射'),
      low,
    ),
    field('新手养猫', '第一周怎么过', 'cat', '#ffeced, #ffccd1', 88, topic(1202), low),
  ]),
])

const flashSales = '8800,8810,8812,8819'
const face = {
  cardStyle: 1,
  radius: true,
  goodsSpace: 24,
  goodsNameVisible: true,
  goodsPriceVisible: true,
  goodsSaleNumVisible: true,
}
const picked = (...ids: number[]) => ({ type: 'more', moreList: ids.map(goods_id => ({ goods_id })) })

export const home = {
  title: 'Tavro宠物',
  styles: { backgroundColor: '#f8f8f8' },
  share: { title: 'Tavro宠物，您身边的养宠管家', image: picture('card', '一起科学养宠-cat') },
  attributes: { navigationBarBackgroundColor: '', navigationBarBackgroundImage: '', navigationBarTextStyle: '#0e0e0e' },
  children: [
    banners,
    notice,
    fields,
    heading('领券再下单', page('/app/coupon/index'), '我的券 ›'),
    view({ margin: '0 32rpx 28rpx' }, [
      widget('MpVoucher', {
        styles: { width: 686 },
        attributes: { tid: '901, 904, 905', listStyle: 3, chooseStyle: 'red' },
      }),
    ]),
    heading('限时秒杀', page(`/app/mall/page/secondsKill?spikeIds=${flashSales}`)),
    view({ margin: '0 24rpx 28rpx', backgroundColor: '#fff', borderRadius: 24 }, [
      widget('MpSpike', {
        attributes: {
          ...face,
          goodsSaleNumVisible: false,
          cardStyle: 4,
          goodsSpace: 12,
          spikeId: flashSales,
          timeBackground: '#f94c27',
          timeColor: '#fff',
          listStyle: 3,
        },
      }),
    ]),
    {
      ...image(
        picture('banner', '新人专享-首单满39减10-gift', [702, 200]),
        [702, 200],
        { margin: '0 24rpx 28rpx', borderRadius: 24 },
        page('/app/mall/page/newUserZone'),
      ),
      newUserOnly: true,
    },
    heading('大家都在囤', page('/app/mall/category/index?id=2')),
    widget('MpGoodsList', {
      attributes: {
        ...face,
        listStyle: 2,
        count: 6,
        goodLabelStyle: 0,
        listData: picked(200901, 210401, 242501, 230201, 240701, 211201),
      },
    }),
    heading('猜它喜欢'),
  ],
}
