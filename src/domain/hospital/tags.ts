import type { HosInfo } from '@/utils/services/hospitals'

/** Tags that matter most to pet owners. */
const mainTags = '洗澡 24小时营业 绝育 体检 疫苗 驱虫 夜诊 付费停车 免费停车 可停车'.split(' ')

/** The tags of a hospital in two groups. A hospital without any of the main tags shows no others either. */
export function mainTagsFirst(tags: string[]) {
  const main = tags.filter(tag => mainTags.includes(tag))
  return { main, others: main.length ? tags.filter(tag => !mainTags.includes(tag)) : [] }
}

const PARKING = '09'
/** What a hospital says about parking, such as "付费停车". */
export const parkingOf = ({ tagObjects }: HosInfo) =>
  tagObjects?.find(({ parentCode }) => String(parentCode) === PARKING)?.tagName
