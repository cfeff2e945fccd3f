import type { Id } from '@/utils/wire'

/** A part of goods that are sold as one. */
export interface GoodsPart {
  goods_id?: Id
  goods_name: string
  goods_image_url: string
  /** names and values by the ids of the options */
  spec_name?: Record<string, string> | [] | null
  spec_value?: Record<string, string> | [] | null
  goods_number: Id
  goods_price: string
  /** 6: `goods_price` is below the original one */
  promotion_type?: Id
  promotion_type_text?: string
  goods_original_price?: string
}

/** The variant as text: "规格:120g" */
export function groupSpec({ spec_name, spec_value }: GoodsPart) {
  const [names, values] = [spec_name, spec_value].map(list => Object.values(list ?? {}).join(','))
  return names ? `${names}:${values}` : '默认规格'
}

/** Whether the goods cost less as part of a combination. */
export const isReduced = ({ promotion_type }: Pick<GoodsPart, 'promotion_type'>) => Number(promotion_type) === 6
