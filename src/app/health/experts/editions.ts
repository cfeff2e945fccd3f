import { envConfig } from '@/config/env'

/** ids of a micro-page module by environment */
type Modules = Record<string, string | undefined>
const environment = envConfig.VUE_APP_NODE_ENV as string

interface Edition {
  title: string
  callText: string
  doctorTags: number[]
  banner: Modules
}

/** The list of experts has an edition for the whole country and one for Shanghai. */
const editions: Record<string, Edition | undefined> = {
  shanghai: {
    title: 'Saxil上海专家汇',
    callText: '咨询上海专家医院',
    doctorTags: [11],
    banner: { development: '307', stage: '225', production: '4515' },
  },
}
const everywhere: Edition = {
  title: 'Saxil专家汇',
  callText: '专家医生助理',
  doctorTags: [10],
  banner: { development: '300', stage: '218', production: '4490' },
}
const zone: Modules = { development: '309', stage: '226', production: '4516' }

export function editionOf(city = '') {
  const { banner, ...edition } = editions[city] ?? everywhere
  return { ...edition, banner: banner[environment] }
}
export const zoneBanner = zone[environment]
