/** Kinds of hospitals, in the order of the choice. */
export const hospitalKinds = [
  { text: '不限', value: 0 },
  { text: '中心医院', value: 1 },
  { text: '社区医院', value: 3 },
  { text: '专科医院', value: 2 },
  { text: '宠物店', value: 11 },
]
export const kindText = (type: unknown) => hospitalKinds.find(({ value }) => value > 0 && value === Number(type))?.text

export interface QuickFilter {
  text: string
  kind?: number
  tags?: string[]
}

/** Ready-made filters for the most common searches. */
export const quickFilters: QuickFilter[] = [
  { text: '中心医院', kind: 1 },
  { text: '洗美', tags: ['洗澡', '美容'] },
  { text: '驱虫疫苗', tags: ['驱虫', '疫苗'] },
  { text: '绝育体检', tags: ['绝育', '体检'] },
  { text: '可停车', tags: ['付费停车', '免费停车', '可停车'] },
  { text: '异宠', tags: ['两栖类', '小型哺乳动物', '爬行类', '啮齿类', '鸟类'] },
  { text: '24H营业', tags: ['24小时营业'] },
]
