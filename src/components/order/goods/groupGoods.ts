import type { GoodsPart } from '@/components/goods/goodsChose/goods'

/** "规格:120g", or that there is nothing to choose */
export function groupSpec({ spec_name, spec_value }: GoodsPart) {
  const [names, values] = [spec_name, spec_value].map(list => Object.values(list ?? {}).join(','))
  return names ? `${names}:${values}` : '默认规格'
}

export const isReduced = ({ promotion_type }: GoodsPart) => Number(promotion_type) === 6
