import { envConfig } from '@/config/env'

/** The plan for one age: what it costs, what it includes, and what the items mean. */
interface Plan {
  title: string
  prices: string[]
  items: [item: string, count: string][]
  texts: string[]
}
interface Section {
  title: string
  texts?: string[]
  plans?: Plan[]
  /** what a single service costs; some come in several kinds */
  unitPrices?: { item: string; kinds: [kind: string, price: string][] }[]
  /** stands below in bold */
  strong?: string
  /** a list that ends the section */
  cases?: { title: string; list: string[] }
}

export const opening = '购买前请仔细阅读以下内容，购买即表示您已理解并同意。'

const prices = (cat: number, dog: number) =>
  [
    { brands: '国产疫苗 + 国产驱虫药', more: 0 },
    { brands: '进口疫苗 + 国产驱虫药', more: 100 },
    { brands: '进口疫苗 + 进口驱虫药', more: 300 },
  ].map(({ brands, more }) => `${brands}：猫${cat + more}元/年，犬${dog + more}元/年`)

const checkUp = '基础体检包括体温、体重、听诊、皮肤、耳道、口腔、眼睛和粪便检查。'
const deworming = '驱虫药按月发放，按体重选择规格。体内外同驱的进口滴剂每支另加30元。'
const vaccination = '疫苗可选国产或进口，狂犬疫苗每年一针，以门店现有品牌为准。'
const bloodCount = '血常规为三分类检查，改做五分类每次另加60元。'
const imaging = '尿检含尿比重和尿沉渣；超声检查腹部，不含心脏。'

const plans: Plan[] = [
  {
    title: '1. 幼年计划（一岁以下）',
    prices: prices(599, 699),
    items: [
      ['基础体检', '2次'],
      ['核心疫苗', '3针'],
      ['狂犬疫苗', '1针'],
      ['体外驱虫', '12次'],
      ['体内驱虫', '4次'],
      ['血常规', '1次'],
      ['在线问诊', '不限'],
    ],
    texts: [checkUp, deworming, vaccination, bloodCount],
  },
  {
    title: '2. 成年计划（一岁至七岁以下）',
    prices: prices(699, 799),
    items: [
      ['基础体检', '1次'],
      ['核心疫苗', '1针'],
      ['狂犬疫苗', '1针'],
      ['体外驱虫', '12次'],
      ['体内驱虫', '4次'],
      ['血常规', '1次'],
      ['尿检', '1次'],
      ['腹部超声', '1次'],
      ['在线问诊', '不限'],
    ],
    texts: [checkUp, deworming, vaccination, bloodCount, imaging],
  },
  {
    title: '3. 老年计划（七岁及以上）',
    prices: prices(899, 999),
    items: [
      ['基础体检', '2次'],
      ['核心疫苗', '1针'],
      ['狂犬疫苗', '1针'],
      ['体外驱虫', '12次'],
      ['体内驱虫', '4次'],
      ['血常规', '2次'],
      ['尿检', '2次'],
      ['腹部超声', '2次'],
      ['全套血液生化', '1次'],
      ['在线问诊', '不限'],
    ],
    texts: [
      checkUp,
      deworming,
      vaccination,
      bloodCount,
      imaging,
      '血液生化含肝、肾、血糖、血脂和电解质，需空腹八小时。',
    ],
  },
]

const hotline = envConfig.VUE_APP_HOTLINE

export const notice: Section[] = [
  {
    title: '一、计划与年龄',
    texts: [
      '计划按宠物年龄分为三种：一岁以下的幼年计划、一岁至七岁以下的成年计划、七岁及以上的老年计划。',
      '请如实告知宠物年龄。年龄与计划不符时，门店将按实际年龄调整计划并结算差额。',
    ],
    strong: '取消计划时，购买时赠送的礼品需退回或按市场价抵扣。',
  },
  { title: '二、计划内容', texts: ['各计划的年费如下，活动期间以商品页面显示为准。'], plans },
  { title: '三、优惠', texts: ['计划价格不再打折，也不与其他优惠同时使用。'] },
  {
    title: '四、适用对象',
    texts: ['计划适用于健康的猫和狗。购买人应为年满十八周岁的宠物主人，或经宠物主人授权的人。'],
  },
  {
    title: '五、开通条件与流程',
    texts: ['签署本须知，为宠物录入鼻纹，由医生检查并确认身体状况后开通服务。'],
  },
  {
    title: '六、开始、取消与结束',
    texts: [
      '服务自开通之日起满一年结束，未使用的项目不延期。',
      '取消计划需书面申请，并提供购买凭证和购买人身份证明。已使用的项目按下表全国统一单价计算：',
    ],
    unitPrices: [
      { item: '基础体检', kinds: [['', '198元/次']] },
      {
        item: '核心疫苗',
        kinds: [
          ['猫，国产', '120元/针'],
          ['猫，进口', '180元/针'],
          ['犬，国产', '100元/针'],
          ['犬，进口', '160元/针'],
        ],
      },
      { item: '狂犬疫苗', kinds: [['', '80元/针']] },
      {
        item: '体外驱虫',
        kinds: [
          ['国产', '79元/次'],
          ['进口', '109元/次'],
        ],
      },
      { item: '体内驱虫', kinds: [['', '39元/次']] },
      {
        item: '化验',
        kinds: [
          ['血常规', '120元/次'],
          ['尿检', '90元/次'],
          ['全套血液生化', '380元/次'],
        ],
      },
      { item: '腹部超声', kinds: [['', '260元/次']] },
    ],
    strong: '退款金额为实付金额减去已使用项目的市场价，多退少补。取消前请核对已使用的项目，以免造成损失。',
    cases: {
      title: '有下列情形之一的，服务结束：',
      list: [
        '服务年度届满；',
        '购买人书面取消，并已结清费用；',
        '宠物死亡，或走失满三个月；',
        '宠物转让给他人；',
        '购买人严重违反本须知。',
      ],
    },
  },
  {
    title: '七、使用规则',
    texts: [
      '使用时请带宠物到店，结算时识别鼻纹。',
      '一只宠物一份计划，以鼻纹或芯片为准；计划不可转让，也不可兑换现金。',
    ],
  },
  {
    title: '八、购买人的权利与义务',
    texts: ['购买人应按时付款、遵守本须知；需要变更计划时，请在服务开始前向门店提出。'],
  },
  {
    title: '九、其他',
    texts: [
      '计划以外的服务按门店价格收费；在服务网络以外的机构就诊，费用由购买人承担。',
      '您提供的资料只用于本服务。严重违反本须知时，门店可以终止计划并按第六条结算。',
      hotline
        ? `全国服务热线：${hotline}，24小时为您服务。`
        : '如有疑问，请通过“我的-帮助与客服”联系我们，24小时为您服务。',
      '以上金额均为人民币元。',
    ],
  },
]
