export type Panel = 'mall' | 'local' | 'hospital'

export const panels: { type: Panel; title: string; note: string; search: string }[] = [
  { type: 'mall', title: '精选商品', note: '快递数日达', search: '搜索精选健康商品' },
  { type: 'local', title: '同城商品', note: '骑手1小时达', search: '搜索同城健康商品' },
  { type: 'hospital', title: '门店服务', note: '看病洗澡开卡', search: '搜索门店优惠套餐' },
]
