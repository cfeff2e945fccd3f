import { envConfig, type EnvironmentKind } from './env'

/* Templates of the notices that users can subscribe to, by purpose. */

export interface Template {
  template_id: string
  type: number
}

type Amount = number | Record<EnvironmentKind, number>
const live = (amount: number) => ({ development: 0, stage: amount, production: amount })

/** How many templates a purpose has. */
const plain = {
  registration: 1,
  washRegistration: 1,
  appointmentHos: 3,
  coupons: 1,
  integral: 2,
  memberLevel: 3,
  expertsRemind: 1,
  appointment: 1,
  myOrder: { development: 2, stage: 3, production: 3 },
  cardVisit: 3,
  record: 1,
  saleHelp: 2,
  secondsKill: 1,
  groupPurchase: 1,
  orderTemplate: 3,
  buyStepVrTemplate: 2,
  nftTemplate: 1,
  paySuccessEntity: live(3),
  paySuccessVirtual: live(3),
  paySuccessLocal: live(3),
  healthPetFeed: 1,
  healthPrivilegeUsed: 1,
  greenServicePrcess: 1,
} satisfies Record<string, Amount>

/** Purposes whose templates the server tells apart by a type; here stand the types. */
const typed = {
  deposit: [7],
  onlineInquiries: [3, 1, 2],
  onlineInquiriesReply: [2],
  prescription: [6],
  healthSummary: [12],
  spellStateChange: [3],
  spellGroup: [1, 2, 3],
  spellGroupVr: [1, 2],
  spellReturn: [4, 5, 6],
  spellReturnVr: [5, 6],
}

type Templates = Record<keyof typeof plain, string[]> &
  Record<keyof typeof typed, Template[]> & {
    loveCat: { message_type: number; page_url: string; template_id: string }
    /** only while developing */
    period?: Template[]
  }

/** Ids of the account that sends the notices, by purpose. */
type TemplateIds = Record<string, string[] | undefined>

/** What a build gives as `VUE_APP_TEMPLATE_IDS`: `{"coupons": ["…"], …}`. */
function readIds(setting: unknown): TemplateIds {
  try {
    return (JSON.parse(String(setting || '{}')) as TemplateIds | null) ?? {}
  } catch {
    console.error('VUE_APP_TEMPLATE_IDS is no JSON')
    return {}
  }
}

/** The subscriptions of an environment. A template without an id has a stand-in that no account knows. */
export function subscriptions(environment: EnvironmentKind, ids: TemplateIds = {}) {
  const id = (purpose: string, index: number) => ids[purpose]?.[index] ?? `${purpose}-${index + 1}-`.padEnd(43, '0')
  const texts = Object.entries<Amount>(plain).map(([purpose, amount]) => {
    const length = typeof amount === 'number' ? amount : amount[environment]
    return [purpose, Array.from({ length }, (_, index) => id(purpose, index))]
  })
  const types = environment === 'development' ? { ...typed, period: [3] } : typed
  const records = Object.entries(types).map(([purpose, numbers]) => [
    purpose,
    numbers.map((type, index) => ({ template_id: id(purpose, index), type })),
  ])
  const loveCat = { message_type: 1, page_url: 'app/activity/love/index', template_id: id('loveCat', 0) }
  return {
    templateId: { ...Object.fromEntries([...texts, ...records]), loveCat } as Templates,
    /** under which codes the server keeps the popups of the tab pages */
    userPopupCode: {
      home: '36f901fae20e4434b1941d5e4873b5cf',
      hospital: '63b77fc0c8244012a4fb9944268f6372',
      mall: '24c224c23b464b9caf7b272fb2a998e0',
      mine: '28a67a9fcde840caaff83975af03befd',
    },
  }
}

export const $conf = subscriptions(envConfig.VUE_APP_NODE_ENV, readIds(import.meta.env.VUE_APP_TEMPLATE_IDS))
export const globleConfig = $conf
