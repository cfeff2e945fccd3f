import { card, field, heading, image, type Link, line, page, picture, text, view } from './widgets'

/* What operators run at the moment, behind a banner of the home page. */

export const EVENTS = 4630

const banner = (name: string, link: Link) =>
  image(picture('banner', name, [702, 280]), [702, 280], { margin: '0 24rpx 24rpx', borderRadius: 24 }, link)

const low = { height: 160, marginBottom: 16, display: 'flex', alignItems: 'center' }
type Field = [title: string, note: string, icon: string, ground: string, path: string]
const pair = (...both: Field[]) =>
  view(
    { display: 'flex', justifyContent: 'space-between', margin: '0 24rpx' },
    both.map(([title, note, icon, ground, path]) => field(title, note, icon, ground, 88, page(path), low)),
  )

const themes = [
  ['9.9爆款', 'fire', 37],
  ['主粮量贩', 'food', 38],
  ['运动装备', 'toy', 39],
  ['牙齿护理', 'tooth', 40],
  ['眼耳护理', 'medical', 41],
  ['营养保健', 'nutrition', 42],
  ['保障卡', 'card', 43],
  ['美味零食', 'snack', 72],
] as const
const theme = ([name, icon, tag]: (typeof themes)[number]) =>
  view(
    { width: 163, padding: '16rpx 0', textAlign: 'center' },
    [
      image(picture('icon', icon), [88, 88], { margin: '0 auto' }),
      line(name, { fontSize: 24, color: '#0e0e0e' }, { marginTop: 8 }),
    ],
    page(`/app/mall/page/tagReasult?type=${tag}`),
  )

export const events = {
  title: '本周活动',
  styles: { backgroundColor: '#f8f8f8', paddingTop: 24, paddingBottom: 48 },
  children: [
    banner(
      '直播间专享价-边看边买再减10元-food',
      page('/app/activity/live/good-detail/index?goods_id=200101&coupon_id=901'),
    ),
    heading('玩一玩'),
    pair(
      ['星际藏品', '登陆星球，集齐藏品', 'nft', '#e8eaff, #c9cffb', '/app/activity/nft/countdown'],
      ['消费有礼', '满额领藏品和好券', 'gift', '#fff1d6, #ffdb99', '/app/activity/nft/coupon'],
    ),
    pair(
      ['领养代替购买', '生成我的支持海报', 'love', '#ffeced, #ffccd1', '/app/activity/poster/index?id=1'],
      ['云逛医院', '足不出户看诊室', 'medical', '#e6f8f4, #bfe9e0', '/app/activity/live/video/index'],
    ),
    heading('找到同好'),
    pair(
      ['爱宠福利群', '每天领专属券', 'coupon', '#fff1d6, #ffdb99', '/app/activity/qw-community/index?activityType=1'],
      [
        '抗疫补给站',
        '和附近的宠友互相照应',
        'dog',
        '#e6f8f4, #bfe9e0',
        '/app/activity/qw-community/index?activityType=2',
      ],
    ),
    heading('专题好物'),
    card(themes.map(theme), { display: 'flex', flexWrap: 'wrap', padding: '16rpx 24rpx' }),
    card(
      [text('有什么想玩的？告诉我们 ›', { fontSize: 26, color: '#5b5b5b' })],
      {},
      page('/app/center/help-center/feedback'),
    ),
  ],
}
