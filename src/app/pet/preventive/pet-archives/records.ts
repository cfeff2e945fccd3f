import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import 'dayjs/locale/zh-cn'
import { type PetCareReminder, usualIntervals } from '@/domain/pet/careReminders'
import { neuteringText } from '@/domain/pet/pet'
import type { ProjectType } from '@/domain/pet/stages'
import type { Pet } from '@/store/types'
import { chinaTime } from '@/utils/dates'

dayjs.extend(relativeTime)

export const advice: Record<ProjectType, { tips: string; required: string }> = {
  mouth: { tips: '建议1天1次', required: '护理口腔' },
  repellent: { tips: usualIntervals.repellent, required: '内外驱虫' },
  vaccine: { tips: usualIntervals.vaccine, required: '疫苗免疫' },
  physical: { tips: usualIntervals.physical, required: '健康体检' },
  sterilization: { tips: usualIntervals.sterilization, required: '发情绝育' },
}

function agoText(date: string) {
  const made = chinaTime(date).locale('zh-cn')
  const today = chinaTime().startOf('day')
  // most records tell the day only, and a day has no hours
  const isDay = made.isSame(made.startOf('day'))
  if (isDay && made.isSame(today)) return '今天'
  return made.from(isDay ? today : chinaTime())
}

/** How long ago a kind of care was: "3 个月前". What could not be loaded reads "–". */
export function recordText(type: ProjectType, pet: Partial<Pet>, record: PetCareReminder | undefined) {
  if (type === 'sterilization') return neuteringText(pet.petNeutering)
  if (!record) return '–'
  const { operation_date } = record
  return operation_date ? agoText(operation_date) : '未记录'
}
