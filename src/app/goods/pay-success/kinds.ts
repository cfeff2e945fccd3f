import { $conf } from '@/config/subscribe'
import type { EnvironmentKind } from '@/config/env'
import type { Listed } from '@/domain/payment/orderLists'
import type { PaySuccessQuery } from '@/domain/payment/pageQueries'

interface Facts {
  /** notices that the buyer may want about the order */
  templates: string[]
  /** the server-defined part of the page with what an order brings */
  module: Record<EnvironmentKind, number>
  /** which list the order stands in */
  listed: Listed
}

const { paySuccessEntity, paySuccessVirtual, paySuccessLocal } = $conf.templateId
const local: Facts = {
  templates: paySuccessLocal,
  module: { development: 294, stage: 201, production: 3801 },
  listed: { pageType: 'shop' },
}

const kinds: Record<Exclude<PaySuccessQuery['pageType'], 'love' | undefined>, Facts> = {
  mall: {
    templates: paySuccessEntity,
    module: { development: 292, stage: 199, production: 3803 },
    listed: { pageType: 'mall' },
  },
  mallVr: {
    templates: paySuccessVirtual,
    module: { development: 293, stage: 200, production: 3802 },
    listed: { pageType: 'mallVr' },
  },
  shop: local,
  local,
}

/** What the page shows for a kind of order; nothing for love coins, which are not an order. */
export function factsOf(kind: string) {
  if (kind === 'love') return undefined
  return Object.hasOwn(kinds, kind) ? kinds[kind as 'mall'] : kinds.mall
}
