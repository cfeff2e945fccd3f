export type EnvironmentKind = 'production' | 'stage' | 'development'

/**
 * The app's build settings. Hosts, ids of outside accounts, keys and codes have no value here: they come from the
 * build's environment, which `.env.example` explains. A host without a value means the app's own origin.
 */
const DEFAULT_ENV_CONFIG = {
  VUE_APP_NODE_ENV: 'production' as EnvironmentKind,
  VUE_APP_MP_VERSION: '2.1.0',
  VUE_APP_MALL_GOODSID: '108389',
  VUE_APP_CLIENT_SIGN: 'scrm_mini_customer',
  VUE_APP_COMPANY_CODE: 'NLC1898',

  VUE_APP_MAIN_HOST: '',
  VUE_APP_LOCAL_HOST: '',
  VUE_APP_MALL_HOST: '/mobile/',
  VUE_APP_DIAGNOSE_USER: '',
  VUE_APP_CRM_HOST: '',
  VUE_APP_EDU_HOST: '',
  VUE_APP_DM_HOST: '',
  VUE_APP_AI_HOST: '',
  VUE_APP_HOSPITAL_HOST: '',
  VUE_APP_ACTIVITY: '',
  VUE_APP_NOSE_URI: '',
  VUE_UPLOAD_HOST: '',

  VUE_APP_CDN_HOST: '',
  VUE_APP_OSS_HOST: '',
  VUE_APP_FILE_HOST: '',
  VUE_APP_MALL_FILE_HOST: '',

  VUE_APP_MAP_HOST: '',
  VUE_APP_MAP_KEY: '',
  VUE_APP_CHAT_HOST: '',
  VUE_APP_CHAT_KEY: '',
  VUE_APP_MALL_CHAT_ID: '',
  VUE_APP_QUESTIONNAIRE_HOST: '',
  VUE_APP_SURVEY_HOST: '',
  VUE_APP_SURVEY_CODE: '',
  VUE_APP_COURSE_URL: '',
  VUE_APP_CAMPAIGN_URL: '',
  VUE_APP_TOUR_URL: '',
  VUE_APP_ARTICLE_URL: '',
  VUE_APP_SHARE_URL: '',

  VUE_APP_HOTLINE: '',
  VUE_APP_COMPANY_NAME: '',
  VUE_APP_COMPANY_CREDIT_CODE: '',
  VUE_APP_COURSE_ID: '',
  VUE_APP_TEST_PANEL_CODE: '',

  VUE_APP_SECRET_CODE: '',
  VUE_APP_DM_SECRET: '',
  VUE_APP_NOSE_TOKEN: '',
  VUE_APP_HOSPITAL_TOKEN: '',

  VUE_APP_WX_APPID: '',
  VUE_APP_IHD_APPID: '',
  VUE_APP_ORIGINAL_ID: '',
  VUE_APP_ORIGINAL_IDS: '',
  VUE_APP_PARTNER_APPID: '',
  VUE_APP_CLAIMS_APPID: '',
  VUE_APP_INSURANCE_APPID: '',
  VUE_APP_COURSE_APPID: '',
  VUE_APP_LIVE_APPID: '',
}

export type EnvConfig = Readonly<typeof DEFAULT_ENV_CONFIG>

const development: Partial<EnvConfig> = { VUE_APP_NODE_ENV: 'development', VUE_APP_MALL_GOODSID: '102299' }
const stage: Partial<EnvConfig> = { VUE_APP_NODE_ENV: 'stage', VUE_APP_MALL_GOODSID: '1000046009' }

/** What the environments differ in, apart from the settings of their builds. */
const ENV_CONFIG: Record<string, Partial<EnvConfig> | undefined> = {
  ysit: development,
  yuat: stage,
  pro: {},
  hdPro: {},
  fake: development,
  ysit2: development,
  ysit5: development,
  uat: stage,
}

/** The record of an environment. A setting that is given wins over everything, an empty one counts as not given. */
export function environment(name: string, settings: Record<string, unknown> = {}): EnvConfig {
  const given = Object.entries(settings).filter(([key, value]) => value && key in DEFAULT_ENV_CONFIG)
  return { ...DEFAULT_ENV_CONFIG, ...ENV_CONFIG[name], ...Object.fromEntries(given) }
}

export const envConfig = environment(import.meta.env.VUE_APP_ENV || 'pro', import.meta.env)
