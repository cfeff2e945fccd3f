/*
 * Parses a text table of hospital staff into `Doctor` objects once, when the module loads, and
 * derives lookups and display texts from them. Prices and fees follow from the level, while score,
 * talks and reply time come from a hash of the name. The order of the rows matters: it sets the
 * codes, and the filtered lists keep it for other modules that pick doctors by position.
 */
import { time } from '../core/state'
import { findHospital, type Hospital } from './hospitals'
import { hash } from './places'

/**
 * Ids count from 1 in this order, so 内科 is 1 and 猫科 is 12; a name inserted in the middle shifts
 * all ids after it.
 */
export const departments = '内科 外科 皮肤科 眼科 牙科 骨科 心脏科 肿瘤科 神经科 中兽医科 异宠科 猫科'
  .split(' ')
  .map((name, index) => ({ id: index + 1, name }))

/** A veterinarian or groomer of a hospital. Veterinarians may answer questions online as well. */
export interface Doctor {
  /** in the hospital, and online; the second is empty for who does not answer there */
  code: string
  online: string
  name: string
  woman: boolean
  /**
   * True for level 0 in the table; `level` itself then reads 1, so test this field to tell
   * groomers from assistants.
   */
  groomer: boolean
  hospital: Hospital
  /** 1 assistant, 2 practising, 3 expert committee, 4 specialist */
  level: 1 | 2 | 3 | 4
  /** years of practice */
  years: number
  /** 1 dogs, 2 cats, 3 exotic pets */
  skilled: number[]
  /**
   * Names, not ids. Groomers have 造型 or 洗护 here, which are not among `departments`.
   */
  departments: string[]
  /** what they are good at, one line */
  good: string
  honours: string[]
  /** takes questions right now */
  awake: boolean
  /** fen for a talk by text, telephone and video */
  prices: [text: number, phone: number, video: number]
  /** fen for a visit */
  fee: number
  /** tenths of a star */
  score: number
  consultations: number
  /** seconds to the first reply */
  reply: number
}

/* hospital | name, 男 or 女, level, years, 狗猫异, departments, 线 who answers online, 休 who rests | good at | honours */
const table = `
BJ001 | 沈知远 男 4 22 狗猫 心脏科,内科 线 | 心力衰竭、心律失常与心脏超声判读 | 心脏学组组长,主讲心脏超声判读课程
BJ001 | 林书宁 女 3 16 猫 猫科,内科 线 | 猫慢性肾病、甲亢与老年猫管理 | 猫友好金牌医师
BJ001 | 赵一鸣 男 2 9 狗猫 外科 线 | 软组织外科、绝育与异物取出 |
BJ001 | 何嘉 女 2 7 狗猫 内科 线 | 呕吐腹泻、胰腺炎与日常体检 |
BJ001 | 郑未 男 1 3 狗猫 内科 | 幼宠免疫与驱虫方案 |
BJ002 | 苏晴 女 2 11 猫 猫科 线 | 猫咪应激、泌尿道疾病与口炎 | 猫友好医师认证
BJ002 | 周屿 男 2 6 狗猫 皮肤科 线 | 真菌、螨虫与过敏性皮炎 |
BJ004 | 顾清和 男 4 19 狗猫 眼科 线 | 白内障超声乳化、角膜溃疡修复 | 眼科学组成员,累计眼科手术三千余例
BJ004 | 唐妍 女 2 8 狗猫 眼科 | 泪溢、结膜炎与青光眼管理 |
BJ005 | 马晓冬 男 2 10 狗 外科 线 | 犬绝育、疝气与外伤处理 |
BJ005 | 陈果 女 1 4 狗猫 内科 线 | 换粮、软便与幼犬成长 |
BJ006 | 叶知秋 女 3 15 狗猫 皮肤科 线 | 特应性皮炎、耳炎与食物过敏排查 | 小动物皮肤病研修班讲师
BJ006 | 董昊 男 2 7 狗猫 内科 线 休 | 发热、咳嗽与呼吸道感染 |
BJ007 | 秦岚 女 4 17 狗猫 牙科 线 | 猫口炎全口拔牙、根管治疗 | 兽医牙科进修结业
BJ007 | 许诺 女 2 6 狗猫 牙科 | 超声波洁牙与乳牙滞留 |
BJ008 | 宋怀瑾 女 3 20 狗猫 内科 线 | 糖尿病、库欣与老年病长期管理 | 年度优秀医师
BJ008 | 韩冬 男 2 8 狗 内科 线 休 | 犬细小、犬瘟与术后护理 |
BJ009 | 白露 女 2 9 猫狗 猫科 线 | 猫咪疫苗、绝育与行为问题 | 可用英语沟通
BJ010 | 陆峥 男 4 23 狗猫 骨科,神经科 线 | 椎间盘突出、髌骨脱位与骨折固定 | 骨科学组组长,完成骨科手术五千余例
BJ010 | 方可 女 3 14 狗猫 神经科 线 休 | 癫痫、前庭综合征与核磁判读 | 兽医神经病学硕士
BJ010 | 程野 男 2 8 狗猫 外科 | 微创腹腔镜与膀胱结石 |
BJ011 | 彭小雨 女 1 5 狗猫 内科 线 | 幼宠免疫、驱虫与喂养 |
BJ012 | 田甜 女 2 7 狗猫 内科 线 | 常规体检与常见病 |
BJ013 | 曹景天 男 3 26 狗猫 中兽医科 线 | 针灸、瘫痪康复与慢性疼痛 | 中兽医针灸传承人
BJ014 | 温迪 女 4 13 异 异宠科 线 | 兔、龙猫、仓鼠的肠胃与牙病 | 异宠医学专科认证
BJ014 | 罗布 男 2 6 异 异宠科 线 | 鹦鹉、龟与蜥蜴的日常疾病 |
SH001 | 江澜 女 4 21 狗猫 肿瘤科,外科 线 | 乳腺肿瘤、淋巴瘤化疗方案 | 肿瘤学组成员
SH001 | 俞曼 女 3 15 狗猫 内科 线 | 贫血、肝胆疾病与输血治疗 | 内科学组组长
SH001 | 钱一诺 女 2 7 狗猫 外科 线 | 绝育、剖腹产与急诊外科 |
SH002 | 沈暖 女 2 9 猫 猫科 线 | 猫传腹、猫鼻支与长期用药 | 猫友好医师认证
SH003 | 戴维安 男 2 8 狗猫 皮肤科 线 | 过敏原检测与脱敏治疗 |
SH004 | 骆承 男 4 18 狗猫 骨科 线 | 十字韧带断裂、髋关节发育不良 | 关节镜认证医师
GZ001 | 黎卓 男 3 17 狗猫 外科,内科 线 | 急诊重症、中毒与胃扭转 | 重症监护认证医师
GZ001 | 梁心怡 女 2 8 狗猫 内科 线 | 焦虫病、心丝虫与肠胃病 |
GZ002 | 冯巧 女 1 4 狗猫 内科 线 | 幼宠疫苗与营养 |
SZ001 | 欧阳明 男 3 16 狗猫 外科 线 | 腹腔镜绝育与胆囊手术 | 微创外科讲师
SZ002 | 曾佳 女 2 9 狗猫 牙科,内科 线 | 口腔炎症与体检解读 |
CD001 | 蒋川 男 3 15 狗猫 心脏科 线 | 二尖瓣疾病与高血压 | 心脏超声认证医师
CD002 | 廖小满 女 2 8 猫 猫科 线 | 猫咪泌尿、便秘与减重 |
HZ001 | 章念 女 2 7 狗猫 皮肤科 线 | 马拉色菌、耳螨与脱毛 |
BJ001 | 小崔 男 0 8 狗猫 造型 | 雪纳瑞与贵宾造型 |
BJ001 | 阿May 女 0 6 猫 洗护 | 长毛猫洗护与去浮毛 |
BJ002 | 琳琳 女 0 5 狗猫 洗护 | 幼宠第一次洗澡 |
BJ003 | 老秦 男 0 14 狗 造型 | 赛级比熊、贝灵顿修剪 | 宠物造型比赛银奖
BJ003 | 小鹿 女 0 4 狗猫 洗护 | 精油SPA与护毛 |
BJ005 | 阿杰 男 0 7 狗 造型 | 泰迪、马尔济斯造型 |
BJ008 | 美美 女 0 5 狗猫 洗护 | 药浴与敏感肌护理 |
SH001 | Coco 女 0 9 狗猫 造型 | 韩系造型与染色 |
SH005 | 大熊 男 0 10 狗 造型 | 中大型犬手剪 |
GZ001 | 阿珍 女 0 6 狗猫 洗护 | 猫咪剃毛与洗护 |
CD001 | 幺妹 女 0 5 狗猫 洗护 | 去油去味深层清洁 |
`

/**
 * The skills column is read character by character in its order: 猫狗 becomes [2, 1].
 */
const kinds: Record<string, number> = { 狗: 1, 猫: 2, 异: 3 }
/**
 * Indexed by the level in the table. The empty first entry is for groomers, who get three zeros
 * instead.
 */
const prices = [[], [990, 1990, 2990], [1990, 3900, 4900], [4900, 7900, 9900], [9900, 12900, 16900]]
const fees = [0, 2000, 3000, 10000, 20000]

/**
 * Trimming first keeps the line breaks at both ends from becoming doctors. Codes count every row,
 * online or not: the fifth row has D2005 and no online code, and the sixth has V8006, so online
 * codes have gaps. A row inserted in the middle renumbers those below it.
 */
export const doctors: Doctor[] = table
  .trim()
  .split('\n')
  .map((line, index) => {
    // Splitting at ` |` without a space after it lets a row that ends in a bar yield empty honours
    // instead of keeping the bar in the text before.
    const [code = '', person = '', good = '', honours = ''] = line.split(' |').map(part => part.trim())
    // Fields go by position, separated by single spaces; whatever follows the departments is a
    // sign, in any order.
    const [name = '', sex, level, years, pets = '', fields = '', ...signs] = person.split(' ')
    // A remainder below `span`. The word in front gives each use its own value for the same
    // doctor, and renaming a doctor changes them all.
    const chance = (what: string, span: number) => hash(`${what} ${name}`) % span
    const rank = Number(level)
    // With a chance of 100, a doctor of level 4 has 80 + 100 × 5 = 580 talks. Squaring pulls
    // replies towards the quick end: a chance of 50 gives 40 + 0.25 × 1100 = 315 seconds, not 590.
    // The hospital code must exist, since `introductionOf` reads the hospital's name.
    return {
      code: `D${2001 + index}`,
      online: signs.includes('线') ? `V${8001 + index}` : '',
      name,
      woman: sex === '女',
      groomer: rank === 0,
      hospital: findHospital(code)!,
      level: (rank || 1) as Doctor['level'],
      years: Number(years),
      skilled: [...pets].map(pet => kinds[pet]!),
      departments: fields.split(','),
      good,
      honours: honours.split(',').filter(Boolean),
      awake: signs.includes('线') && !signs.includes('休'),
      prices: (prices[rank]?.length ? prices[rank] : [0, 0, 0]) as Doctor['prices'],
      fee: fees[rank]!,
      score: 46 + chance('score', 5),
      consultations: 80 + chance('talks', 900) * (rank + 1),
      reply: 40 + Math.round((chance('reply', 100) / 100) ** 2 * 1100),
    }
  })

export const vets = doctors.filter(({ groomer }) => !groomer)
export const onlineDoctors = vets.filter(({ online }) => online)
/**
 * Takes either code and searches groomers too. The check of `code` matters: doctors who are not
 * online have an empty online code, so an empty text would otherwise find the first of them.
 */
export const findDoctor = (code: unknown) =>
  doctors.find(doctor => code && [doctor.code, doctor.online].includes(String(code)))

/**
 * Uses the hospital code because the online one can be empty.
 */
export const portraitOf = ({ code, woman, groomer }: Doctor) =>
  `/sandbox-picture/${groomer ? 'avatar/person' : 'doctor/doctor'}-${woman ? 'nv' : 'nan'}-${code}.png`
/**
 * The two extra months put the date safely past the anniversary, so counting full years from it
 * gives `years` again.
 */
export const practiceSince = ({ years }: Doctor) =>
  time().subtract(years, 'year').subtract(2, 'month').format('YYYY-MM-DD')
/** What a hospital calls its people, by what they are online. */
export const titleOf = ({ level }: Doctor) => ['', '兽医师', '主治兽医师', '主任兽医师', '知名专家'][level]!
/**
 * Each honour becomes a sentence of its own, and none adds nothing. Groomers bypass `titleOf`,
 * which would call them 兽医师 for their level of 1.
 */
export const introductionOf = (doctor: Doctor) =>
  `${doctor.name}，${doctor.groomer ? '资深宠物美容师' : titleOf(doctor)}，从业${doctor.years}年，现任职于${doctor.hospital.name}。擅长${doctor.good}。${doctor.honours.map(honour => `${honour}。`).join('')}对每一只来到面前的小动物都耐心以待，也乐意把道理讲给家长听。`
