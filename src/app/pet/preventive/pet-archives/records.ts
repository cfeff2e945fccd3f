import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import 'dayjs/locale/zh-cn'
import type { PetCareReminder } from '@/components/pet/care'
import type { ProjectType } from '@/components/pet/stages'
import type { Pet } from '@/store/types'
import { readTime } from '@/utils/dates'

dayjs.extend(relativeTime)

export const advice: Record<ProjectType, { tips: string; required: string }> = {
  mouth: { tips: '建议1天1次', required: '护理口腔' },
  repellent: { tips: '建议3月1次', required: '内外驱虫' },
  vaccine: { tips: '建议1年1次', required: '疫苗免疫' },
  physical: { tips: '建议1年1次', required: '健康体检' },
  sterilization: { tips: '第一次发情后', required: '发情绝育' },
}

/** How long ago a kind of care was: "3 个月前". What could not be loaded reads "–". */
export function recordText(type: ProjectType, pet: Partial<Pet>, record: PetCareReminder | undefined) {
  if (type === 'sterilization') return Number(pet.petNeutering) === 1 ? '已绝育' : '未绝育'
  if (!record) return '–'
  const { operation_date } = record
  return operation_date ? dayjs(readTime(operation_date)).locale('zh-cn').fromNow() : '未记录'
}
