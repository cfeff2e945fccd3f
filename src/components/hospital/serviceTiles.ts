import type { CategoryTile } from './tiles'

const tile = (id: string, title: string, index: number, picture: string): CategoryTile => ({
  id,
  title,
  index,
  picture: `category-${picture}.png`,
})

export const services: CategoryTile[] = [
  tile('5', '绝育手术', 1, 'shoushu'),
  tile('5', '疫苗注射', 2, 'zhushe'),
  tile('5', '驱虫免疫', 3, 'mianyi'),
  tile('5', '体格检查', 4, 'jiancha'),
  tile('5', '权益卡', 5, 'quanyi'),
  tile('6', '洗澡次卡', 1, 'cika'),
  tile('6', '造型修剪', 2, 'xiujian'),
  tile('6', '功能洗浴', 3, 'xiyu'),
  tile('6', 'SPA', 4, 'spa'),
  tile('6', '洁牙护肤', 5, 'hufu'),
]

/** Tags of the goods, by department, part of the body and symptom. */
export const subjects: { title: string; tags: { id: number; text: string }[] }[] = [
  {
    title: '科学细分',
    tags: [
      { id: 826, text: '基础' },
      { id: 835, text: '内科' },
      { id: 844, text: '皮肤科' },
      { id: 853, text: '骨科' },
      { id: 862, text: '异宠科' },
      { id: 870, text: '心肺科室' },
      { id: 877, text: '牙科' },
      { id: 883, text: '中兽医科' },
      { id: 888, text: '眼科' },
    ],
  },
  {
    title: '身体部位',
    tags: [
      { id: 829, text: '全身' },
      { id: 838, text: '耳朵' },
      { id: 847, text: '骨骼' },
      { id: 856, text: '呼吸道' },
      { id: 865, text: '口腔' },
      { id: 873, text: '泌尿系统' },
      { id: 879, text: '皮肤' },
      { id: 884, text: '肠道' },
      { id: 889, text: '消化系统' },
      { id: 893, text: '心脏' },
      { id: 897, text: '牙齿' },
      { id: 901, text: '眼睛' },
      { id: 905, text: '生殖系统' },
    ],
  },
  {
    title: '适用症状',
    tags: [
      { id: 841, text: '发情' },
      { id: 850, text: '体检' },
      { id: 859, text: '怀孕' },
      { id: 867, text: '流浪动物' },
      { id: 875, text: '术前检查' },
      { id: 881, text: '新宠体检' },
      { id: 891, text: '挠耳朵' },
      { id: 899, text: '牙结石/口臭' },
      { id: 910, text: '呕吐' },
      { id: 916, text: '软便' },
      { id: 925, text: '瘙痒' },
      { id: 928, text: '拉稀' },
      { id: 937, text: '精神萎靡' },
      { id: 940, text: '住院' },
      { id: 949, text: '口炎' },
    ],
  },
]
