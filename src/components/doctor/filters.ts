import type { Department, DoctorFilter } from '@/utils/services/onlineDoctors'

/* The choices in a list of doctors who answer online. */

/** by code */
export const sorts = ['综合排序', '响应时间', '评分优先', '接诊量优先', '价格低到高', '价格高到低', '专家优先']

export type Choice = 'skilled' | 'doctor_level' | 'doctor_tags' | 'department_ids'
export type Choices = Pick<DoctorFilter, Choice>

export interface ChoiceGroup {
  name: Choice
  title: string
  options: { text: string; value: number }[]
}

const SAME_CITY = 1

const group = (name: Choice, title: string, options: [text: string, value: number][]): ChoiceGroup => ({
  name,
  title,
  options: options.map(([text, value]) => ({ text, value })),
})
const kinds = group('skilled', '宠物种类', [
  ['猫咪', 2],
  ['狗狗', 1],
  ['异宠', 3],
])
const levels = group('doctor_level', '医生职称', [
  ['专家委员', 3],
  ['专科专家', 4],
  ['执业兽医师', 2],
  ['助理兽医师', 1],
])
const tags = group('doctor_tags', '医生标签', [
  ['同城', SAME_CITY],
  ['处方医生', 21],
  ['专家医生', 50],
])

/** Among the doctors of one city there is no choice between cities. */
export function choiceGroups(departments: Department[], isLocal = false): ChoiceGroup[] {
  const groups = [kinds, levels, isLocal ? { ...tags, options: tags.options.slice(1) } : tags]
  if (!departments.length) return groups
  return [
    ...groups,
    group(
      'department_ids',
      '医生科室',
      departments.map(({ department_name, id }) => [department_name, id]),
    ),
  ]
}

export const noChoices = (isLocal = false): Choices => ({
  skilled: [],
  doctor_level: [],
  doctor_tags: isLocal ? [SAME_CITY] : [],
  department_ids: [],
})

export const toggle = (list: number[], value: number) =>
  list.includes(value) ? list.filter(other => other !== value) : [...list, value]

export interface QuickTag {
  id: number
  name: string
  filter: Partial<Choices>
}
export const quickTags: QuickTag[] = [
  { id: 1, name: '专家医生', filter: { doctor_level: [3, 4] } },
  { id: 2, name: '异宠', filter: { skilled: [3] } },
  { id: 3, name: '人气医生', filter: { doctor_tags: [4] } },
  { id: 4, name: '处方医生', filter: { doctor_tags: [21] } },
  { id: 5, name: '好评医生', filter: { doctor_tags: [5] } },
]
