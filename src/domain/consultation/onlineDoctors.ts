import { doFixed } from '@/utils/money'
import type { DoctorEvaluationRecord } from '@/utils/services/consultations'
import type { OnlineDoctorRecord } from '@/utils/services/onlineDoctors'

/* Texts about doctors who answer online. */

export const doctorLevelTextMap: Record<number, string | undefined> = {
  1: '助理兽医师',
  2: '执业兽医师',
  3: '专家委员',
  4: '专科专家',
}
export const isExpert = (level?: number | string) => Number(level) === 3 || Number(level) === 4

/** Tags that the service gives by itself. */
const autoTagsTextMap: Record<number, string | undefined> = {
  1: '同城',
  21: '可开处方',
  31: '从业5年以上',
  32: '从业8年以上',
  33: '从业10年以上',
  41: '快速响应',
}
const SAME_CITY = 1

const skills: Record<string, string | undefined> = { 1: '狗狗', 2: '猫咪', 3: '异宠' }

/** The kinds of pets in a text of codes, such as "1,3". */
export const getSkilledText = (value = '') =>
  String(value)
    .split(',')
    .flatMap(code => skills[code.trim()] ?? [])

/** A score in tenths of a point as a text; nobody shows less than 4 points. */
export const getRateValue = (score?: number | string, digits = 2) =>
  doFixed(Math.max(4, (Number(score) || 0) / 10), digits)

/** How soon a doctor answers; long times in steps of ten minutes. */
export function replyTime(seconds?: number) {
  if (!seconds) return '--'
  const minutes = Math.ceil(seconds / 60)
  return `${minutes < 11 ? minutes : Math.ceil(minutes / 10) * 10}分钟内`
}

export const isSameCity = ({ auto_tags }: OnlineDoctorRecord) => Boolean(auto_tags?.includes(SAME_CITY))

/** Tags under the name: those that people gave, then those of the service. */
export const tagsOf = ({ custom_tags, auto_tags }: OnlineDoctorRecord) => [
  ...(custom_tags ?? []).map(({ name }) => name),
  ...(auto_tags ?? []).flatMap(code => (code === SAME_CITY ? [] : (autoTagsTextMap[code] ?? []))),
]

/** The caption of the button: what the doctor can be asked for right now. */
export function consultCaption({ button_status, doctor_level }: OnlineDoctorRecord) {
  if (!button_status) return '休息中'
  const ask = isExpert(doctor_level) ? '问专家' : '问医生'
  return { 1: ask, 2: '可预约', 3: '可留言' }[button_status[0] || 1] ?? ask
}

/** Points of an evaluation, in the order in which they are given and shown. */
export const evaluationPoints = [
  { name: 'timeliness_score', text: '回复及时' },
  { name: 'attitude_score', text: '态度认真' },
  { name: 'specialty_score', text: '解答专业' },
  { name: 'effective_score', text: '有所帮助' },
] as const

const DETAILED = 2
/** The points of an evaluation with four stars and more. */
export const praisedPoints = (evaluation: DoctorEvaluationRecord) =>
  evaluation.come_from === DETAILED
    ? evaluationPoints
        .filter(({ name }) => Number(evaluation[name]) >= 40)
        .map(({ text }) => text)
        .join('、')
    : ''
