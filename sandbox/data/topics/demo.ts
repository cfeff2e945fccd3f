import { markup } from './articles'
import { card, heading, image, page, picture, richText, text, topic, view, widget } from './widgets'

/* One of each widget, for those who build them. */

const face = {
  cardStyle: 2,
  radius: true,
  goodsSpace: 24,
  goodsNameVisible: true,
  goodsPriceVisible: true,
  goodsSaleNumVisible: true,
  goodsHelpVisible: true,
  groupPriceVisible: true,
  groupPeopleNumberVisible: true,
  groupFlagVisible: true,
  periodFlagVisible: true,
}
const hour = 3600_000
const map = [720, 320] as const
const area = (x: number, id: number) => ({
  x,
  y: 0,
  width: map[0] / 2,
  height: map[1],
  imageWidth: map[0],
  imageHeight: map[1],
  link: topic(id),
})

export const demo = (now: number) => ({
  title: '组件大全',
  styles: { backgroundColor: '#f8f8f8', paddingBottom: 60 },
  share: { title: '组件大全', image: '' },
  children: [
    widget('MpSearchBox', {
      styles: { backgroundColor: '#fff' },
      attributes: { hotKeywords: '猫粮,驱虫,,洗澡,A&B', boxColor: '#f8f8f8', borderRadiusStyle: 2, height: 72 },
    }),

    heading('文字、图片与链接'),
    card([
      text('一段文字，点它打开购物车。', {}, { type: 'name', url: 'Cart' }),
      richText(markup(['# 富文本', '支持**加粗**、列表和[链接](https://www.example.com)。', '- 第一条', '- 第二条'])),
    ]),
    widget('MpImage', {
      styles: { width: 702, margin: '0 24rpx 24rpx', borderRadius: 24 },
      attributes: {
        src: picture('banner', '左边看驱虫-右边看养猫-cat', [...map]),
        usemap: [area(0, 1201), area(map[0] / 2, 1202)],
      },
    }),
    widget('MpImage', {
      styles: { width: 340, height: 340, marginLeft: 24, borderRadius: 24 },
      attributes: { src: picture('avatar', 'dog'), preview: true, longpress: true },
    }),
    widget('MpAnchor', {
      styles: { margin: 24, padding: 24, backgroundColor: '#fff6e0' },
      attributes: { link: { type: 'mpo', url: 'mp://wx0000000000000000/pages/index/index' } },
      children: [text('整块可点：打开另一个小程序')],
    }),
    widget('MpImageTextNavigation', {
      styles: { backgroundColor: '#fff' },
      attributes: {
        theme: 2,
        fontColor: '#5b5b5b',
        pages: [
          { title: '网页', link: { type: 'web', url: 'https://www.example.com/' } },
          { title: '图片', link: { type: 'image', url: picture('avatar', 'cat') } },
          { title: '小程序', link: { type: 'mpo', appId: 'wx0000000000000000', url: 'pages/index/index' } },
          { title: '视频', link: { type: 'video' } },
          { title: '直播', link: page('plugin-private://wx0000000000000000/pages/live-player-plugin?room_id=3100') },
        ],
      },
    }),

    heading('轮播与视频'),
    widget('MpSwiper', {
      styles: { width: 750, height: 300 },
      attributes: { interval: 3000 },
      children: ['第一张-cat', '第二张-dog', '第三张-rabbit'].map(name =>
        widget('MpSwiperItem', { children: [image(picture('banner', name, [750, 300]), [750, 300])] }),
      ),
    }),
    widget('MpVideo', {
      styles: { width: 702, height: 394, margin: '24rpx' },
      attributes: {
        src: '',
        poster: picture('banner', '居家洗护-bath', [702, 394]),
        title: '居家洗护',
        controls: true,
      },
    }),
    widget('MpWechatVideo', { styles: { width: 702, margin: '24rpx' }, attributes: { videoId: 'sph000000' } }),

    heading('商品'),
    ...[
      ['MpGoodsList', { type: 'category', gc_id: '1114' }],
      ['MpGroup', { type: '0' }],
      ['MpPeriodGoods', { type: '0' }],
      ['MpHandsel', { type: '0' }],
    ].map(([name, listData], index) =>
      widget(name as string, { attributes: { ...face, listStyle: [4, 2, 5, 6][index], count: 4, listData } }),
    ),
    widget('MpSpike', {
      attributes: {
        ...face,
        goodsNameVisible: false,
        listStyle: 3,
        spikeId: '8800,8810,8812,8819',
        timeBackground: '#f94c27',
        timeColor: '#fff',
      },
    }),
    ...[1, 2, 3, 0].map(listStyle =>
      view({ margin: '0 24rpx 24rpx' }, [
        widget('MpVoucher', {
          styles: { width: 702 },
          attributes: {
            tid: '901, 902,\n921, 922',
            listStyle,
            chooseStyle: ['red', 'blue', 'yellow', 'red'][listStyle],
          },
        }),
      ]),
    ),

    heading('直播、投票与客服'),
    ...[1, 0, 2].map(listStatus =>
      widget('MpLiveList', {
        attributes: {
          listStatus,
          count: 4,
          loadMore: listStatus === 2,
          hideArea: 0,
          showTitle: 1,
          title: ['即将开播', '正在直播', '精彩回放'][listStatus],
          listStyle: [3, 1, 2][listStatus],
          showMore: 1,
          link: topic(1201),
          cardStyle: 2,
          radius: true,
          liveNameVisible: true,
          liveNameLine: 1,
          liveAnchorVisible: true,
        },
      }),
    ),
    widget('MpSimpleVote', {
      attributes: {
        count: 'summer-shave',
        color: '#eca624',
        fColor: '#fb727a',
        AImg: picture('card', '该剃-dog', [320, 120]),
        BImg: picture('card', '不该剃-cat', [320, 120]),
        shareBtn: picture('card', '分享-gift', [320, 100]),
        hbBtn: picture('card', '海报-video', [320, 100]),
        hbBG: picture('card', '夏天该不该剃毛-dog', [750, 1200]),
      },
      children: [text('谢谢参与！', { textAlign: 'center' })],
    }),
    widget('MpContactUs', {
      attributes: { channel: '433', note: '组件大全', image: picture('icon', 'service', [120, 120]), fixed: true },
    }),

    heading('数据、条件与重复'),
    widget('MpInterface', {
      attributes: { api: '/scrm-company-api/wepage/hospitals' },
      children: [
        widget('MpRepeat', {
          attributes: { key: 'result.hospitals' },
          children: [
            text('<%= name %>，距离<%= distance %>公里', { padding: '12rpx 24rpx' }),
            widget('MpCondition', {
              attributes: { expression: '<%= distance < 3 && open %>' },
              children: [card([text('近！<%= address %>', { color: '#0b796d' }), image('<%= picture %>', [654, 240])])],
            }),
          ],
        }),
      ],
    }),

    heading('显示规则'),
    { ...card([text('只有新用户看得见')]), newUserOnly: true },
    { ...card([text('一小时后消失')]), display: 'timedhiding', timedhiding: now + hour },
    { ...card([text('一小时后才出现')]), display: 'timedDisplay', timedDisplay: now + hour },
    { ...card([text('一直隐藏')]), display: 'hide' },

    heading('坏掉的组件不影响别的'),
    widget('MpUnknown'),
    widget('MpImageTextNavigation', { attributes: { pages: [null] } }),
    widget('MpRepeat', { attributes: { key: 'constructor.constructor("x")()' }, children: [text('不该出现')] }),

    heading('子页面'),
    widget('MpSubPage', { attributes: { module: { id: 4082 } } }),
    widget('MpPageNavigation', {
      styles: { backgroundColor: '#f8f8f8' },
      attributes: {
        theme: 2,
        scrollX: 1,
        scrollTop: 1,
        fontColor: '#5b5b5b',
        activeColor: '#0e0e0e',
        pages: [
          { title: '养猫', link: { id: 1202 } },
          { title: '驱虫', link: { id: 1201 } },
          { title: '隐私', link: { id: 1064 } },
        ],
      },
    }),
  ],
})
