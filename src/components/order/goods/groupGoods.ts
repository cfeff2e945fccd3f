import type { GoodsPart } from '@/components/goods/goodsChose/goods'

/** The variant as text: "规格:120g" */
export function groupSpec({ spec_name, spec_value }: GoodsPart) {
  const [names, values] = [spec_name, spec_value].map(list => Object.values(list ?? {}).join(','))
  return names ? `${names}:${values}` : '默认规格'
}

/** Whether the goods cost less as part of a combination. */
export const isReduced = ({ promotion_type }: Pick<GoodsPart, 'promotion_type'>) => Number(promotion_type) === 6
