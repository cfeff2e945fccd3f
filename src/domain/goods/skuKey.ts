import type { Id } from '@/utils/wire'

/** Names by id; the mall writes an empty record as an empty list. */
type Names = Record<string, string> | [] | null

/** The options in a goods record, such as size and flavour. */
export interface Specs {
  /** names of the options: { 1: '口味' } */
  spec_name?: Names
  /** the values of each: { 1: { 11: '鸡肉', 12: '三文鱼' } } */
  spec_value?: Record<string, Record<string, string>> | [] | null
  /** those of this SKU: { 11: '鸡肉' } */
  goods_spec?: Names
}

/** The value chosen for each option, by ids. */
export type SpecChoice = Record<string, Id | undefined>

/** The key of an SKU in `spec_list`: "12|305", the ids of its values in ascending order. */
export const skuKey = (choice: SpecChoice) =>
  Object.values(choice)
    .filter(value => value !== undefined && value !== '')
    .map(Number)
    .sort((a, b) => a - b)
    .join('|')

/** The SKU with these values, if there is one. */
export const findSku = (list: Record<string, Id> | [] | null | undefined, choice: SpecChoice): Id | undefined =>
  (list as Record<string, Id> | null)?.[skuKey(choice)]

/** What is chosen to begin with: the values of the SKU itself. */
export function initialChoice({ spec_name, spec_value, goods_spec }: Specs): SpecChoice {
  const values = (spec_value ?? {}) as Record<string, Record<string, string>>
  const own = (goods_spec ?? {}) as Record<string, string>
  return Object.fromEntries(
    Object.keys(spec_name ?? {}).map(spec => [spec, Object.keys(values[spec] ?? {}).find(value => value in own)]),
  )
}
