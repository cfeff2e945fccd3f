import { markup } from './articles'
import {
  ACCENT,
  card,
  heading,
  image,
  type Link,
  line,
  page,
  picture,
  QUIET,
  richText,
  text,
  view,
  widget,
  type Widget,
} from './widgets'

/* Topics that pages of the app hold as a part of themselves. */

const banner = (name: string, height: number, link?: Link, width = 702) =>
  image(picture('banner', name, [width, height]), [width, height], { margin: '0 24rpx', borderRadius: 24 }, link)
const words = (...lines: string[]) => richText(markup(lines))

const questions: [question: string, answer: string, more?: [text: string, path: string]][] = [
  ['怎么修改预约时间？', '到店前3小时可以在“我的—预约”中取消，再重新预约；更晚请致电门店。'],
  ['商品什么时候发货？', '每天16点前付款的订单当天发出，周日和节假日顺延。1小时达商品由附近门店配送。'],
  ['退款多久到账？', '审核通过后1至3个工作日原路退回，储值卡支付的退回卡内。'],
  ['优惠券为什么不能用？', '请检查有效期、使用门槛和适用范围；预售商品只能在付尾款时使用。'],
  ['如何转移宠物档案？', '请在“账号合并”中验证两个手机号，档案、积分和卡券会一并转移。'],
  ['在哪里看问诊的回复？', '医生的回复和问诊进度都在“我的问诊”里。', ['我的问诊', '/app/center/my-consulting']],
  ['怎么关闭推荐或注销账号？', '都可以在“帮助”里自己办理，也可以在那里找客服。', ['去办理', '/app/center/help']],
]
const help = questions.map(([question, answer, more]) =>
  view({ marginBottom: 28 }, [
    text(question, { fontSize: 30, fontWeight: 600 }),
    line(answer, { fontSize: 26, color: '#5b5b5b' }, { marginTop: 8 }),
    ...(more ? [text(`${more[0]} ›`, { fontSize: 26, color: ACCENT, padding: '16rpx 0' }, page(more[1]))] : []),
  ]),
)

const face = { cardStyle: 1, radius: true, goodsSpace: 24, goodsNameVisible: true, goodsPriceVisible: true }
const goods = (listStyle: number, ...ids: number[]) =>
  widget('MpGoodsList', {
    attributes: {
      ...face,
      listStyle,
      count: 6,
      listData: { type: 'more', moreList: ids.map(goods_id => ({ goods_id })) },
    },
  })

const shelf = (categoryId: number) => page(`/app/mall/category/index?id=${categoryId}`)
/** The goods that a voucher is for. */
const spend = (voucher: number) => page(`/app/mall/page/searchReasult?keyword=&voucher_t_id=${voucher}`)
const hospitals = page('/app/health/hospitals/index')
/**
 * The top of a category's page, whose words leave room for the phone's bar and the page's own, and the strip under its
 * sort bar.
 */
const shelves: [first: number, head: string, line: string, link: Link][] = [
  [3190, '营养保健-换季呵护从内到外-nutrition', '全场满99减10', spend(901)],
  [3192, '健康主粮-看得见的鲜肉-food', '主粮满299减40', spend(903)],
  [3194, '馋嘴零食-奖励它的每一次听话-snack', '零食满59减8', spend(904)],
  [3196, '驱虫药品-医生同款放心用-deworm', '驱虫满120减20', spend(906)],
  [3198, '看病美容-附近门店随时约-medical', '明码标价-先选一家附近的医院', hospitals],
  [3200, '生活用品-让家更舒服一点-toy', '用品满79减12', spend(909)],
]

const benefits = [
  banner('下单有礼-送你一张洗护券-gift', 200, page('/app/coupon/index')),
  view({ height: 20 }, []),
  banner('健康卡会员-本单可再省8元-vip', 160, page('/pages/tabs/member')),
]

export const modules = new Map<number | string, Widget[]>([
  [4616, [banner('会员日-每月8号积分翻倍-vip', 216, page('/app/points/mall/index'))]],
  [4687, [heading('会员专享福利', page('/app/vip/vip-welfare')), goods(3, 220101, 210101, 241701)]],
  [
    3189,
    [
      banner('主粮囤货节-满299减40-food', 220, shelf(2)),
      view({ height: 24 }, []),
      heading('医生推荐', shelf(1)),
      goods(6, 220201, 221101, 230201, 220801, 221401),
    ],
  ],
  [4409, [banner('洗澡造型-会员第二件半价-bath', 220, shelf(6))]],
  ['AD_UserCenter', [banner('健康卡-全年会员价-免费体检-card', 176, page('/app/vip/checkstand'))]],
  [
    'AD_MemberCenter',
    [banner('做任务得健康值-每天都有新奖励-point', 152, page('/app/center/member-center/daily-task/index'))],
  ],
  [
    'AD_GroupBooking',
    [
      card([
        words(
          '# 拼团怎么玩',
          '- 选择商品开团，邀请好友在24小时内参加。',
          '- 人数凑齐即成团，商家开始发货。',
          '- 未成团自动退款，原路返回。',
        ),
      ]),
    ],
  ],
  ['AD_WechatHelp', help],
  [
    'AD_mallGoodsDetail',
    [
      words(
        '# 价格说明',
        '划线价为商品的参考价，并非原价；实际成交价以订单结算页为准。',
        '# 售后说明',
        '签收后7天内，商品完好不影响二次销售的，可以申请退货。处方药和已拆封食品除外。',
      ),
    ],
  ],
  [
    3202,
    [line('正品保障 · 医生严选 · 7天无理由 · 极速退款', { fontSize: 24, color: QUIET }, { padding: '12rpx 28rpx' })],
  ],
  [3203, [banner('放心买-每件商品都可追溯-medical', 160)]],
  [
    4617,
    [
      words(
        '备用手机号是找不到您时的联系方式，不能用来登录。',
        '- 最多添加两个备用手机号',
        '- 备用手机号不能再注册新账号',
        '- 删除后立即失效，请先确认不再需要',
      ),
    ],
  ],
  [4985, [words('- 退款后会员权益立即失效', '- 已领取的开卡礼包需退回', '- 款项在1至3个工作日内原路退回')]],
  [4611, [banner('家庭医生-一个电话就能问-doctor', 216)]],
  [4612, [view({ height: 24 }, []), banner('他们都说好-九成家庭选择续费-love', 216), view({ height: 24 }, [])]],
  [4490, [banner('专家门诊-疑难病例多学科会诊-medical', 240)]],
  [4515, [banner('上海专家团-三十年临床经验-medical', 240)]],
  [4516, [banner('上海医生专区-线上先问再到院-medical', 200)]],
  [
    4761,
    [
      card([
        words(
          '# 激活码在哪里？',
          '在实体卡背面刮开涂层，或在购买短信中查看12位激活码。',
          '# 激活之后',
          '权益立即生效，可在会员页领取开卡礼包。',
        ),
      ]),
    ],
  ],
  [4686, [banner('一张卡照顾它一整年-vip', 180)]],
  [4633, [banner('权益不够用-看看其他会员怎么省-gift', 180, page('/app/vip/money-saving-calc'))]],
  [4082, [banner('一枚爱心币-一顿热饭-love', 280)]],
  [3012, [line('加入爱宠福利群，每天领专属券', { fontSize: 34, fontWeight: 600 }, { padding: '24rpx 36rpx' })]],
  [3023, [line('加入附近宠友群，一起遛弯一起学', { fontSize: 34, fontWeight: 600 }, { padding: '24rpx 36rpx' })]],
  [
    3261,
    [
      banner('您的意见-帮它获得更好的照顾-love', 300),
      card(
        [words('# 这次就诊还满意吗？', '只需一分钟，告诉我们医生、环境和等候时间怎么样。您的回答会直接交给医院院长。')],
        {
          marginTop: 24,
        },
      ),
    ],
  ],
  ...[3801, 3802, 3803].map((id): [number, Widget[]] => [id, benefits]),
  ...shelves.flatMap(([first, head, words, link]): [number, Widget[]][] => [
    [first, [image(picture('banner', head, [750, 600]), [750, 600])]],
    [first + 1, [banner(`${words}-coupon`, 140, link)]],
  ]),
])
