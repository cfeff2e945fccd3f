import { readTime, table, time } from '../core/state'
import { findHospital } from './hospitals'
import { KELE, NUOMI, type Pet } from './pets'

/** A vaccination or a deworming. */
export interface VaccineRecord {
  id: number
  pet_id: string
  /** "200000084" vaccination, "200000085" deworming */
  type: string
  /** YYYY-MM-DD */
  c_date: string
  c_year?: number
  /** who did it */
  struct_name: string
  product_name: string
  /** of a vaccine; empty for deworming */
  category: string
  category_name?: string
  number: number | string
  /** 1 first, 2 second, 3 last, 4 yearly */
  number_of: number | string
  register_struct_code: string
  /** 3 kept by the owner, else by a hospital */
  source: number
  create_user: string
  create_user_name: string
}

/** Any other care: what was done, or what was measured. */
export interface PhysicalRecord {
  /** 0: kept by a hospital */
  id: number
  pet_id: string
  /** 0 neutering, 3 teeth, 4 check-up, 5 washing, 6 body condition, 7 measurements, 8 weight */
  record_type: number
  /** YYYY-MM-DD */
  operation_date: string
  shop_name: string
  /** the product, or the measured value */
  product_name: string
  record_photo: string
}

const day = (ago: number) => time().subtract(ago, 'day').format('YYYY-MM-DD')
const { name: hospitalName } = findHospital('BJ002')!

export const VACCINATION = '200000084'
export const DEWORMING = '200000085'
const [CORE, RABIES] = ['200000088', '200000089']

/** Deworming has no dose; older core vaccinations are the last of the first series, newer ones the yearly dose. */
function doseOf(category: string, ago: number) {
  if (!category) return ''
  if (category !== CORE) return 0
  return ago > 370 ? 3 : 4
}

function vaccine(id: number, pet_id: string, ago: number, product_name: string, category = '', source = 3) {
  const c_date = day(ago)
  return {
    id,
    pet_id,
    type: category ? VACCINATION : DEWORMING,
    c_date,
    c_year: Number(c_date.slice(0, 4)),
    struct_name: source === 3 ? '自家' : hospitalName,
    product_name,
    category,
    category_name: { [CORE]: '核心疫苗', [RABIES]: '狂犬疫苗' }[category] ?? '',
    number: category ? -1 : '',
    number_of: doseOf(category, ago),
    register_struct_code: '99999',
    source,
    create_user: '',
    create_user_name: '',
  }
}

export const vaccineRecords = table<VaccineRecord>('vaccineRecords', () => [
  vaccine(101, NUOMI, 392, '猫三联疫苗', CORE, 1),
  vaccine(102, NUOMI, 363, '猫三联疫苗', CORE, 1),
  vaccine(103, NUOMI, 178, '体内驱虫片'),
  vaccine(104, NUOMI, 89, '体内外同驱滴剂'),
  vaccine(105, KELE, 150, '狂犬疫苗', RABIES, 1),
  vaccine(106, KELE, 60, '体外驱虫片'),
])

const care = (id: number, pet_id: string, record_type: number, ago: number, product_name = '', record_photo = '') => ({
  id,
  pet_id,
  record_type,
  operation_date: day(ago),
  shop_name: record_type < 6 ? hospitalName : '',
  product_name,
  record_photo,
})

export const careRecords = table<PhysicalRecord>('careRecords', () => [
  care(0, NUOMI, 0, 240, '猫咪绝育'),
  care(0, NUOMI, 4, 120, '猫咪基础体检'),
  care(201, NUOMI, 5, 40, '猫咪洗澡'),
  care(202, NUOMI, 6, 30, '5', '/sandbox-picture/story/cat-nuomi.png'),
  care(203, NUOMI, 8, 45, '4.1'),
  care(204, NUOMI, 8, 12, '4.2'),
  care(205, KELE, 3, 180, '超声波洁牙'),
  care(0, KELE, 4, 362, '狗狗基础体检'),
  care(206, KELE, 5, 12, '小型犬洗澡'),
  care(207, KELE, 6, 30, '6'),
  care(208, KELE, 7, 30, '58,62,30'),
  care(209, KELE, 8, 27, '11.5'),
])

/** What the service calls the kinds of care: these two are vaccinations and dewormings. */
const vaccineTypes: Record<number, string | undefined> = { 1: VACCINATION, 2: DEWORMING }
/** Owners can also enter it in the pet's profile. */
export const NEUTERING = 0
export const CARE_TYPES = [NEUTERING, 1, 2, 3, 4, 5, 6, 7, 8]

const CAT = 1000
/** Days until a care is due again; neutering is done once. */
const intervals = ({ petKindof }: Pet) => [0, 365, 90, 365, 365, petKindof === CAT ? 90 : 14, 90, 90, 30]

/** The latest care of a kind, and in how many days it is due again. */
export function latestCare(pet: Pet, type: number) {
  const rows = vaccineTypes[type]
    ? vaccineRecords
        .filter(row => row.pet_id === pet.petId && row.type === vaccineTypes[type])
        .map(({ id, source, c_date, product_name }) => ({
          id: source === 3 ? id : 0,
          operation_date: c_date,
          product_name,
          record_photo: '',
        }))
    : careRecords.filter(row => row.pet_id === pet.petId && row.record_type === type)
  const latest = rows.reduce<(typeof rows)[number] | undefined>(
    (found, row) => (found && found.operation_date > row.operation_date ? found : row),
    undefined,
  )
  if (!latest) return undefined
  const { id, operation_date, product_name, record_photo } = latest
  const interval = intervals(pet)[type]
  const since = time()
    .startOf('day')
    .diff(time(readTime(`${operation_date} 00:00:00`)), 'day')
  return { id, operation_date, product_name, record_photo, day_num: interval ? interval - since : 0 }
}
