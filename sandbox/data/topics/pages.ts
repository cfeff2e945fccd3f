import { markup } from './articles'
import {
  ACCENT,
  card,
  heading,
  image,
  line,
  page,
  picture,
  QUIET,
  richText,
  text,
  topic,
  view,
  widget,
  type Link,
} from './widgets'

/* Pages with more than text. */

const ground = { backgroundColor: '#f8f8f8', paddingTop: 24, paddingBottom: 48 }

const tool = (title: string, note: string, icon: string, link: Link) =>
  card(
    [
      image(picture('icon', icon), [88, 88], { marginRight: 24 }),
      view({ flex: 1 }, [text(title, { fontSize: 30, fontWeight: 600 }), text(note, { fontSize: 24, color: QUIET })]),
      text('›', { fontSize: 36, color: QUIET }),
    ],
    { display: 'flex', alignItems: 'center' },
    link,
  )

const tools = {
  title: '健康工具',
  styles: ground,
  children: [
    tool('疫苗本', '记录每一针，到期提醒', 'vaccine', page('/app/pet/record/vaccine')),
    tool('驱虫指南', '按季节和体重选对驱虫药', 'deworm', topic(1201)),
    tool('体检常识', '多久查一次，查什么', 'checkup', topic(4028)),
    tool('口腔护理', '三岁以上的猫八成有牙周问题', 'tooth', topic(4029)),
    tool('预防档案', '疫苗、驱虫、体检，缺什么一眼看到', 'article', page('/app/pet/preventive/pet-archives')),
    tool('附近医院', '看环境、看医生、在线预约', 'shop', page('/pages/tabs/hospital')),
    tool('医院地图', '在地图上找最近的一家', 'hospital-position', page('/app/hospital/hos-map')),
    tool('口碑医院', '看看其他家长都推荐谁', 'evaluate', page('/app/hospital/praise-hos')),
  ],
}

const about = {
  title: '关于Tavro宠物',
  styles: { backgroundColor: '#fff', paddingBottom: 60 },
  children: [
    view({ textAlign: 'center', paddingTop: 72 }, [
      image(picture('avatar', 'cat-tavro'), [160, 160], { borderRadius: 40 }),
      line('Tavro宠物', { fontSize: 40, fontWeight: 600 }, { marginTop: 24 }),
      text('您身边的养宠管家', { fontSize: 26, color: QUIET }),
    ]),
    richText(
      markup([
        '我们是一家宠物医院集团，在全国有上百家医院和近千名执业兽医。',
        '从它到家的第一天起，Tavro宠物陪您记录成长、按时防疫、就近看诊，也把医生信得过的粮和用品送到家。',
        '# 我们相信',
        '- 预防比治疗更重要',
        '- 每一笔费用都应当说清楚',
        '- 每一只动物都值得被温柔对待',
      ]),
      { padding: '40rpx 48rpx 0' },
    ),
    view({ padding: '24rpx 48rpx', display: 'flex', justifyContent: 'center' }, [
      text('用户协议', { fontSize: 26, color: ACCENT, padding: 20 }, topic(1066)),
      text('隐私政策', { fontSize: 26, color: ACCENT, padding: 20 }, topic(1064)),
      text('帮助与注销', { fontSize: 26, color: ACCENT, padding: 20 }, page('/app/center/help')),
    ]),
  ],
}

const plan = (name: string, price: string, terms: string, goods: number) =>
  card(
    [
      view({ display: 'flex', justifyContent: 'space-between', alignItems: 'baseline' }, [
        text(name, { fontSize: 34, fontWeight: 600 }),
        text(price, { fontSize: 34, fontWeight: 600, color: '#f94c27' }),
      ]),
      line(terms, { fontSize: 26, color: '#5b5b5b' }, { marginTop: 12 }),
    ],
    {},
    page(`/app/mall/page/goodsDetail?goods_id=${goods}`),
  )

const insurance = {
  title: '选购宠保卡',
  styles: ground,
  children: [
    image(picture('banner', '看病能减免-就诊时直接抵扣-insurance', [702, 280]), [702, 280], {
      margin: '0 24rpx 24rpx',
      borderRadius: 24,
    }),
    plan('基础版', '¥269/年', '全年保额1万元\n疾病与意外报销六成', 260101),
    plan('升级版', '¥599/年', '全年保额3万元\n疾病与意外报销八成\n包含先天性疾病', 260201),
    card([text('哪些商品能用医保抵扣 ›', { fontSize: 28 })], {}, page('/app/vip/mall?is_insurance=1')),
    heading('购买前请阅读'),
    card([text('《权益使用规则》', { fontSize: 28 }, topic(4765))]),
    card([text('《健康告知》', { fontSize: 28 }, topic(4764))]),
  ],
}

/** A long page that needs nothing of any service: hundreds of goods stand in it. */
const long = {
  title: '全场清仓',
  styles: ground,
  children: Array.from({ length: 100 }, (_, row) => [
    heading(`第${row + 1}排`),
    widget('MpGoodsList', {
      attributes: {
        listStyle: 2 + (row % 2),
        goodsSpace: 24,
        cardStyle: 1,
        radius: true,
        goodsNameVisible: true,
        goodsPriceVisible: true,
        listData: {
          type: 'item',
          list: Array.from({ length: row % 2 ? 6 : 4 }, (_, index) => ({
            goods_id: 200101,
            title: `清仓好物 ${row + 1}-${index + 1}，数量有限先到先得`,
            image: picture('goods', `toy-${row}-${index}`),
            price: `${((row * 7 + index * 3) % 90) + 9}.90`,
          })),
        },
      },
    }),
  ]).flat(),
}

export const pages = new Map<number, object>([
  [4603, tools],
  [5029, about],
  [3318, insurance],
  [1299, long],
])
