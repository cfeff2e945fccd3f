import type { HosInfo } from '@/utils/hospital'

/** What pet owners look for first. */
const mainTags = '洗澡 24小时营业 绝育 体检 疫苗 驱虫 夜诊 付费停车 免费停车 可停车'.split(' ')

/** The tags of a hospital in two groups. One without any of the main ones shows none. */
export function mainTagsFirst(tags: string[]) {
  const main = tags.filter(tag => mainTags.includes(tag))
  return { main, others: main.length ? tags.filter(tag => !mainTags.includes(tag)) : [] }
}

const PARKING = '09'
/** "付费停车", where the hospital says something about it */
export const parkingOf = ({ tagObjects }: HosInfo) =>
  tagObjects?.find(({ parentCode }) => String(parentCode) === PARKING)?.tagName
