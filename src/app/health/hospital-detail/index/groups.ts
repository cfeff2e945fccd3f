import { envConfig } from '@/config/env'
import type { HosTag } from '@/utils/services/hospitals'

/** The group of examinations has another code in each environment. */
const examinations = { development: '92', stage: '73', production: '56' }

const groups = [
  ['洗美服务', '06'],
  ['医疗服务', '07'],
  ['通用服务', '08'],
  ['停车信息', '09'],
  ['专科医院', '11'],
  ['异宠', '10'],
  ['预约标签', '55'],
  ['检验检查', examinations[envConfig.VUE_APP_NODE_ENV as keyof typeof examinations]],
  ['服务类标签', '57'],
] as const

/** The tags of a hospital by what they are about; groups without any are left out. */
export const serviceGroups = (tags: HosTag[] | null | undefined) =>
  groups
    .map(([title, code]) => ({
      title,
      names: (tags ?? []).flatMap(({ parentCode, tagName }) => (String(parentCode) === code && tagName) || []),
    }))
    .filter(({ names }) => names.length)
