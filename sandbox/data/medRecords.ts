/*
 * Seeds visits and stays of two pets, dated back from now, and joins a record with its pet.
 * `visit` fills in what the records share, and `petOfRecord` looks the pet up by `pet_id` when it
 * is called, so a record holds no copy of the pet's data.
 */
import { table, time, timeText } from '../core/state'
import { findHospital } from './hospitals'
import { ageText, KELE, NUOMI, pets } from './pets'

/** A visit to one of the group's hospitals, or a stay there. */
export interface MedRecord {
  pet_id: string
  /** 0 visit, 1 stay */
  med_type: number
  orgid: string
  reg_id: string
  create_time: string
  end_time?: string
  main_symptom?: string
  leave_symptom?: string
  treatment_opinion?: string
  doctor_advice?: string
  physical_desc?: string
  illness_desc?: string
  inpatient_doctor_advice?: string
  physician_name: string
  hospital_name: string
  specific_treatments?: { insert_time: string; physician_name: string; description?: string }[]
}

const { name: hospital_name } = findHospital('BJ002')!
/**
 * Goes back whole days and then sets 10:20, so the stay from `at(238)` to `at(236)` lasts two days
 * whatever the hour is now.
 */
const at = (ago: number) => timeText(time().subtract(ago, 'day').hour(10).minute(20))
/**
 * `more` is spread last and can replace a default: record 303 turns into a stay through its
 * `med_type` of 1.
 */
const visit = (number: number, pet_id: string, ago: number, main_symptom: string, more: Partial<MedRecord> = {}) => ({
  pet_id,
  med_type: 0,
  orgid: '1002',
  reg_id: `R${number}`,
  create_time: at(ago),
  main_symptom,
  physician_name: '苏一禾',
  hospital_name,
  ...more,
})

export const medRecords = table<MedRecord>('medRecords', () => [
  visit(301, NUOMI, 36, '急性肠胃炎', {
    treatment_opinion: '口服益生菌五天，少量多餐',
    doctor_advice: '三天内不喂零食，仍有呕吐请复诊',
  }),
  visit(302, NUOMI, 120, '年度体检，未见异常'),
  visit(303, NUOMI, 238, '绝育手术', {
    med_type: 1,
    end_time: at(236),
    leave_symptom: '恢复良好',
    doctor_advice: '术后每日换药',
    physical_desc: '择期手术，术前检查正常',
    illness_desc: '伤口干燥，食欲正常',
    inpatient_doctor_advice: '戴好头套，七天后拆线',
    specific_treatments: [
      { insert_time: at(238), physician_name: '苏一禾', description: '麻醉下行卵巢子宫切除术' },
      { insert_time: at(237), physician_name: '陆知夏' },
    ],
  }),
  visit(311, KELE, 180, '牙结石', { treatment_opinion: '超声波洁牙' }),
])

/** What the service says of the pet beside each record. */
export function petOfRecord({ pet_id }: MedRecord) {
  // Each `pet_id` needs its pet in `pets`; without one, reading `petName` below would throw.
  const pet = pets.find(({ petId }) => petId === pet_id)!
  return {
    pet_name: pet.petName,
    pet_info: {
      pet_kindof_text: pet.petKindofStr,
      pet_variety_text: pet.petVarietyStr,
      pet_gender_text: pet.petSex === 1 ? '公' : '母',
      pet_age: ageText(pet.petBirthday),
      pet_weight: pet.petWeight,
    },
  }
}
