/*
 * What a picture shows, by the words of its name: English ones, the pinyin that the app's own pictures are named with,
 * and Chinese ones. The first row that fits wins, so specific rows stand before general ones.
 */
const rows: [picture: string, words: string][] = [
  ['🥫', 'can tin guantou guantoushiliang 罐 湿粮'],
  ['🦴', 'bone chew jiechi moyajiechi jiangu 洁齿 磨牙 骨'],
  ['🍖', 'jerky rouleilingshi freeze 冻干 肉'],
  ['🥣', 'food kibble mian mainfood zhuliang 粮 主食'],
  ['🍪', 'snack snacks lingshi xiuxianlingshi nailaobingan 零食 饼干'],
  ['🌿', 'maobohe catnip 薄荷 猫草'],
  ['🧶', 'toy toys wanju yarn 玩具 逗猫'],
  ['🪣', 'litter maosha daily riyong 猫砂 日用'],
  ['🦮', 'leash harness huwai 牵引 户外 胸背'],
  ['🏡', 'bed nest wo 窝 笼'],
  ['🧴', 'shampoo lotion hufu skin cosmetology 香波 护毛 皮肤'],
  ['🛁', 'bath wash spa xizao xiyu gongnengxiyu xsyh 洗 浴'],
  ['✂️', 'grooming meimao huamao zaoxing xiujian 美容 造型 修剪'],
  ['💉', 'vaccine vaccines immune immunity mianyi zhushe ym 疫苗 免疫'],
  ['🪲', 'deworm deworming quchong quchon qc 驱虫'],
  ['💊', 'medicine drug pill yaopin chufang prescription 药 处方'],
  ['🥛', 'nutrition healthcare yingyang bugai changwei tiaoli 营养 保健 奶'],
  [
    '🩺',
    'medical diagnose consultation checkup tijian tele treatment zhiliao shoushu cure huli visit 体检 问诊 看诊 护理',
  ],
  ['🔬', 'lab check jiancha report 化验 检查'],
  ['🦷', 'teeth tooth kouqiang dental 口腔 洁牙'],
  ['🐽', 'nose nosenolose 鼻纹'],
  ['🔎', 'lost lose search 寻'],
  ['🧧', 'hb redhb packet 红包'],
  ['🎁', 'gift giveaway welfare present libao 礼'],
  ['🎟️', 'coupon coupons voucher vouchers discount quan 券 优惠'],
  ['🪙', 'points point integral jifen interg coin 积分 爱心币'],
  ['👑', 'vip member level bzk equity quanyi 会员 权益'],
  ['💳', 'card cards cika 卡'],
  ['🛵', 'delivery rider takewayer logist express fahuo yifahuo daifahuo dsh 配送 骑手 快递'],
  ['💰', 'refund refunding tuikuan tuihuotuikuan pay payment zhifu money dfk thh daifukuan 支付 退款'],
  ['🧾', 'invoice bill 发票 账单'],
  ['📦', 'order orders goods 订单 商品'],
  ['🛒', 'cart shopping shoppingmall mall 购物'],
  ['🏪', 'shop store 店'],
  ['📍', 'location local postion position map marker station anchor 地址 位置'],
  ['📞', 'phone telphone tel contact concat service 电话 客服'],
  ['💬', 'chat evaluate evaluation comment dpj wechat wx asked 评价 聊天'],
  ['🔔', 'notice bell message tips 通知'],
  ['🎬', 'video live play replay 视频 直播'],
  ['🏆', 'lottery winning prize pk 抽奖 奖'],
  ['🔥', 'fire hot huo sale seckill secondskill spike 秒杀 热卖 特价'],
  ['👭', 'spell pin group community qx qw team 拼团 团购 社群'],
  ['🖼️', 'nft venue 藏品'],
  ['💗', 'love charity collect collected donate 公益 爱心 收藏'],
  ['☂️', 'insurance baoxian 保险'],
  ['📚', 'pawledge owikipedia article knowledge baike 百科 知识'],
  ['🐱', 'cat kitten mao maogou cats 猫 喵'],
  ['🐶', 'dog puppy dong gou dogs 狗 犬 汪'],
  ['🐹', 'yichong yichon pet other hamster 异宠 仓鼠'],
  ['🐰', 'rabbit 兔'],
  ['🦜', 'bird parrot 鸟 鹦鹉'],
  ['🐢', 'turtle tortoise 龟'],
  ['🐟', 'fish 鱼'],
]

/**
 * Splits the words once, when the module loads, and keeps the order of the rows, on which the
 * lookup depends. A single space separates the words in a row.
 */
const table = rows.map(([picture, words]) => ({ picture, words: words.split(' ') }))
/**
 * Tests for one character in this range, anywhere in the text. It has no `g` flag on purpose of
 * reuse: with one, `test` would remember its last position and give changing answers for the same
 * word.
 */
const chinese = /[\u4e00-\u9fff]/

/** Words of a name in lower case: `dogAvatar_2-big` gives dog, avatar, 2, big. */
export const wordsOf = (name: string) =>
  name
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^\p{L}\d]+|(?<=\D)(?=\d)/u)
    .filter(Boolean)

/**
 * Finds the emoji for words as `wordsOf` returns them, in lower case. The order of the rows
 * decides, not that of the words: dog, food and food, dog both give 🥣, because the row of food
 * stands above that of dogs. Without a fitting row the result is undefined.
 */
export function emojiFor(words: string[]) {
  // Chinese is written without spaces, so `wordsOf` leaves 狗粮 in one piece and a row's word has to
  // be looked for inside it; 粮 then gives 🥣 before 狗 is reached. Latin words must be equal as a
  // whole, or cat would be found in location and pin in shopping.
  const fits = (word: string) => (chinese.test(word) ? words.some(own => own.includes(word)) : words.includes(word))
  // Stops at the first row with a fitting word, so a new general row placed too high hides the
  // specific ones below it.
  return table.find(row => row.words.some(fits))?.picture
}

/** The Chinese words of a name, which are written on the picture. */
export const writtenWords = (name: string) => name.split('-').filter(word => chinese.test(word))
