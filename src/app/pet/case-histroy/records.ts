import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import { sliceText } from '@/utils/text'

/** A visit to one of the group's hospitals (0), or a stay there (1). */
export interface MedRecord {
  med_type?: Id
  orgid?: Id
  reg_id?: Id
  pet_name?: string
  pet_info?: {
    pet_kindof_text?: string
    pet_variety_text?: string
    pet_gender_text?: string
    pet_age?: string
    pet_weight?: Id
  }
  create_time?: string
  end_time?: string
  main_symptom?: string
  leave_symptom?: string
  treatment_opinion?: string
  doctor_advice?: string
  physical_desc?: string
  illness_desc?: string
  inpatient_doctor_advice?: string
  physician_name?: string
  hospital_name?: string
  specific_treatments?: { insert_time?: string; physician_name?: string; description?: string }[] | null
}

export type MedRecordList = Reply<MedRecord[] | null>
export const getCaseHistory = askForPair<MedRecordList>('local', 'get', $api.getCaseHistory)
export const getCaseHistoryDetail = askForPair<MedRecord>('local', 'get', $api.getCaseHistoryDetail)

const ASK_THERE = '具体以门店医生告知为准'
const TREATED = '与客户沟通后完成治疗'

export const isStay = ({ med_type }: MedRecord) => Number(med_type) === 1
/** A time without its seconds. */
const toMinute = (time = '') => time.split(':').slice(0, 2).join(':')

type Facts = [label: string, value: string][]

/** The facts of a record that a list shows. */
export const summaryOf = (record: MedRecord): Facts => [
  ['宠物名称', record.pet_name ?? ''],
  [isStay(record) ? '入院时间' : '就诊时间', toMinute(record.create_time)],
  ...(isStay(record) ? ([['出院时间', toMinute(record.end_time) || ASK_THERE]] as Facts) : []),
  [isStay(record) ? '入院诊断' : '疾病诊断', record.main_symptom || ASK_THERE],
  ['医生姓名', record.physician_name ?? ''],
  ['医院名称', record.hospital_name ?? ''],
]

/** All facts of a record, in sections. */
export function sectionsOf(record: MedRecord): { title: string; facts: Facts }[] {
  const { pet_info: pet = {} } = record
  const petText = [
    pet.pet_kindof_text,
    sliceText(pet.pet_variety_text, 3),
    pet.pet_gender_text,
    pet.pet_age,
    pet.pet_weight && `${pet.pet_weight}KG`,
  ]
  const about: Facts = [
    ['宠物信息', [sliceText(record.pet_name, 2), petText.filter(Boolean).join('/')].join(' ')],
    ['医生姓名', record.physician_name ?? ''],
    ['医院名称', record.hospital_name ?? ''],
  ]
  if (!isStay(record))
    return [
      { title: '', facts: [...about, ['挂号时间', toMinute(record.create_time)]] },
      {
        title: '诊断治疗',
        facts: [
          ['疾病诊断', record.main_symptom || ASK_THERE],
          ['治疗意见', record.treatment_opinion || TREATED],
          ['医嘱', record.doctor_advice || ASK_THERE],
        ],
      },
    ]
  const treatments = (record.specific_treatments ?? []).map(({ insert_time, physician_name, description }, index) => ({
    title: index ? '' : '具体治疗',
    facts: [
      ['治疗时间', toMinute(insert_time)],
      ['职业兽医师', physician_name ?? ''],
      ['治疗说明', description || '医生对宠物进行治疗'],
    ] as Facts,
  }))
  return [
    { title: '', facts: about },
    { title: '医嘱', facts: [['医嘱', record.doctor_advice || ASK_THERE]] },
    {
      title: '出院小结',
      facts: [
        ['入院时间', toMinute(record.create_time) || ASK_THERE],
        ['出院时间', toMinute(record.end_time) || ASK_THERE],
        ['入院诊断', record.main_symptom || ASK_THERE],
        ['出院诊断', record.leave_symptom || ASK_THERE],
        ['病情描述', record.physical_desc || ASK_THERE],
        ['目前体况', record.illness_desc || ASK_THERE],
        ['出院医嘱', record.inpatient_doctor_advice || ASK_THERE],
      ],
    },
    ...treatments,
  ]
}
