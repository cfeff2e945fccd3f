import type { Id } from '@/utils/wire'
import { doFixed } from '@/utils/money'

/** A stage of life, with an SKU of its own. */
interface Stage {
  skuid: Id
  name: string
  /** "cm" … */
  type: string
}
export interface Kind {
  name: string
  desc?: string
  children: Stage[]
}
/** All plans: the kinds that belong together stand in one list. */
export type Plans = Record<string, Kind[]>

/** Plans by their code, with the group of their videos. */
const codes = {
  ym: { pet: 'cat', life: 'childhood', videos: 'VI00005' },
  cm: { pet: 'cat', life: 'adult', videos: 'VI00006' },
  lnm: { pet: 'cat', life: 'elderly', videos: 'VI00007' },
  yq: { pet: 'dog', life: 'childhood', videos: 'VI00002' },
  cq: { pet: 'dog', life: 'adult', videos: 'VI00003' },
  lnq: { pet: 'dog', life: 'elderly', videos: 'VI00004' },
} as const
export type PlanCode = keyof typeof codes

/** Whom a plan is for. */
export const planOf = (code = '') => codes[code as PlanCode] ?? codes.cm

/** Where an SKU stands among the plans. */
export function placeOf(plans: Plans | null, sku: Id) {
  for (const kinds of Object.values(plans ?? {}))
    for (const [kind, { children }] of kinds.entries()) {
      const stage = children.findIndex(({ skuid }) => String(skuid) === String(sku))
      if (stage >= 0) return { kinds, kind, stage }
    }
  return undefined
}

export const everyDayPrice = (yuan: string | number | undefined) => `仅${doFixed(Number(yuan) / 365)}/天`
