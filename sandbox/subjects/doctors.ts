/*
 * Presents the same doctors in two shapes: as staff of a hospital who can be booked, and as online
 * doctors who can be consulted. `hospitalDoctor` and `onlineDoctor` build these shapes from one
 * `Doctor`, so both views agree on names, levels and departments. Searches for online doctors run
 * through `findOnline`, which filters and sorts the plain records, and then through `onlinePage`,
 * which converts just the rows of the requested page. Evaluations and videos are generated from
 * the doctor's own data, with evaluations written by users placed in front.
 */
import { type Call, subject, time } from '../core'
import { dutyOf } from '../data/appointments'
import {
  departments,
  type Doctor,
  doctors,
  findDoctor,
  introductionOf,
  onlineDoctors,
  portraitOf,
  practiceSince,
  titleOf,
  vets,
} from '../data/doctors'
import { ownEvaluations } from '../data/consultations'
import { BEIJING, kilometres } from '../data/hospitals'
import { hash } from '../data/places'

/* ---- the people of a hospital ---- */

const fame = ['', '', '崭露头角', '中流砥柱', '鼎鼎有名']

/**
 * Exactly 8 years is not yet senior. Both the title and the registration type of groomers depend
 * on this.
 */
const isSenior = ({ years }: Doctor) => years > 8
const groomerTitleOf = (doctor: Doctor) => (isSenior(doctor) ? '高级美容师' : '中级美容师')

/**
 * Groomers are graded by years of practice, vets by level, where anything above 2 counts as an
 * expert clinic. The codes are text in both cases.
 */
function registrationOf(doctor: Doctor) {
  if (doctor.groomer) return { regType: isSenior(doctor) ? '2' : '1', regTypeName: '洗美' }
  return { regType: String(doctor.level), regTypeName: doctor.level > 2 ? '专家门诊' : '普通门诊' }
}

/**
 * Fields meant for vets are empty for groomers and the other way round, so a page can tell them
 * apart by what is filled. `regPrice` is the fee divided by 100, so 5000 is shown as 50.
 * `slice(1)` drops the first character of the picture's path, and `fame` is indexed by level, with
 * nothing for level 1.
 */
const hospitalDoctor = (doctor: Doctor) => ({
  id: doctor.code,
  doctorCode: doctor.code,
  doctorName: doctor.name,
  // a name in the object storage
  doctorImg: portraitOf(doctor).slice(1),
  doctorLevel: doctor.groomer ? '' : titleOf(doctor),
  beauticianLevel: doctor.groomer ? groomerTitleOf(doctor) : '',
  doctorPopularity: doctor.groomer ? '' : fame[doctor.level],
  startTime: practiceSince(doctor),
  doctorPresent: introductionOf(doctor),
  doctorSpeciality: doctor.good,
  doctorFeature: doctor.hospital.tags.includes('猫友好') ? '猫友好' : '耐心细致',
  doctorPhotos: [{ photo: portraitOf(doctor).slice(1) }],
  doctorKind: 0,
  tagName: doctor.departments.join(),
  tagNameList: doctor.departments.map(tagName => ({ tagName })),
  hospitalCode: doctor.hospital.code,
  hospitalName: doctor.hospital.name,
  hospitalAddress: doctor.hospital.district + doctor.hospital.address,
  ...registrationOf(doctor),
  regPrice: doctor.fee / 100,
  acpUserId: `A${doctor.code.slice(1)}`,
  cpUserId: '',
  itemCode: `ITEM${doctor.level}`,
  productName: doctor.groomer ? '洗美预约' : '门诊挂号',
})

/* ---- online consultation ---- */

/** Tags for long practice, by the years that they take. */
const practiceTags = [
  { years: 10, tag: 33 },
  { years: 8, tag: 32 },
  { years: 5, tag: 31 },
]

/** Tags that the service gives by itself. */
function autoTags(doctor: Doctor, city: string) {
  // The list runs from the longest practice down, so the first hit is the highest tag and the
  // others are not added: 9 years give 32, and less than 5 give none. Keep that order when adding
  // a step.
  const practice = practiceTags.find(({ years }) => doctor.years >= years)
  const tags: number[] = []
  if (doctor.hospital.city === city) tags.push(1)
  if (doctor.level > 1) tags.push(21)
  if (practice) tags.push(practice.tag)
  // Stricter than it looks beside `custom_tags`, which needs a reply below 180: a doctor at 200
  // gets this tag but not the other.
  if (doctor.reply < 300) tags.push(41)
  return tags
}

/** What the app offers with a doctor: 1 a consultation, 2 an appointment, 3 to leave a message */
function buttonsOf({ awake, level }: Doctor) {
  // A doctor who is not awake can just be left a message, whatever the level.
  if (!awake) return [3]
  return level > 2 ? [1, 2] : [1]
}

/**
 * Availability is coded as 1 for yes and 2 for no, not as 0 and 1. Prices for a further
 * consultation are half the first ones, rounded, so 2901 becomes 1451.
 */
function onlineDoctor(doctor: Doctor, city: string) {
  // A price of 0 means that the doctor does not offer this way, so it is closed even while the
  // doctor is awake.
  const open = (price: number) => (doctor.awake && price ? 1 : 2)
  // The order text, phone, video is fixed by position; the sort orders by price below rely on text
  // coming first.
  const [text, phone, video] = doctor.prices
  // Video is for levels above 2. Others pass 0 to `open`, which closes it even if they have a
  // video price.
  const expert = doctor.level > 2
  return {
    doctor_code: doctor.online,
    doctor_name: doctor.name,
    head_portrait: portraitOf(doctor),
    doctor_level: doctor.level,
    doctor_department: doctor.departments.map(department_name => ({ department_name })),
    skilled: doctor.skilled.join(),
    skilled_desc: doctor.good,
    doctor_desc: introductionOf(doctor),
    doctor_honors: doctor.honours.join(),
    doctor_score: doctor.score,
    consult_num: doctor.consultations,
    lastest_reply_duration: doctor.reply,
    find_image_text_price: text,
    find_phone_price: phone,
    find_video_price: video,
    find_image_text_available: open(text),
    find_phone_available: open(phone),
    find_video_available: open(expert ? video : 0),
    further_image_text_price: Math.round(text / 2),
    further_phone_price: Math.round(phone / 2),
    further_video_price: Math.round(video / 2),
    further_image_text_duration: 1440,
    further_phone_duration: 15,
    further_video_duration: 15,
    further_image_text_available: 1,
    further_video_available: expert ? 1 : 2,
    custom_tags: doctor.reply < 180 ? [{ name: '秒回复' }] : [],
    auto_tags: autoTags(doctor, city),
    has_prescription_permissions: doctor.level > 1 ? 1 : 0,
    button_status: buttonsOf(doctor),
    visiting_hospital: doctor.hospital.name,
    visiting_hospital_code: doctor.hospital.code,
    has_visiting: 0,
    org_code: doctor.hospital.code,
  }
}

/** The filters behind the tag codes; unknown codes filter nothing. */
const tagTests: Record<number, (doctor: Doctor, city: string) => boolean> = {
  // Depends on the city of the request, unlike the other tests, which look at the doctor alone.
  1: ({ hospital }, city) => hospital.city === city,
  4: ({ consultations }) => consultations > 600,
  // Scores are on a scale where 50 is the best value given in the evaluations, so this keeps those
  // at 49 or more.
  5: ({ score }) => score >= 49,
  10: ({ level }) => level > 2,
  // Bound to one city, whichever city the request names.
  11: ({ level, hospital }) => level > 2 && hospital.city === '上海市',
  21: ({ level }) => level > 1,
  50: ({ level }) => level > 2,
}
/**
 * Turns a number into an ascending comparison. A negated key sorts from high to low.
 */
const by = (key: (doctor: Doctor) => number) => (a: Doctor, b: Doctor) => key(a) - key(b)
/**
 * The position is the `sort` value of the request, so new orders belong at the end. The first one
 * weighs a level like 400 consultations: level 3 with 500 gives 1700 and comes before level 4 with
 * 50, which gives 1650.
 */
const sorts = [
  by(({ level, consultations }) => -(level * 400 + consultations)),
  by(({ reply }) => reply),
  by(({ score }) => -score),
  by(({ consultations }) => -consultations),
  by(({ prices }) => prices[0]),
  by(({ prices }) => -prices[0]),
  by(({ level }) => -level),
]

/**
 * Accepts a list or a text with commas, and nothing at all gives an empty list. Empty parts are
 * removed before the conversion, as `Number('')` would turn them into the code 0: "1,,4" gives 1
 * and 4.
 */
const codes = (value: unknown) =>
  (Array.isArray(value) ? value : String(value ?? '').split(',')).filter(code => code !== '').map(Number)

/** Online doctors of the whole country: those who are awake first, and without a sort order those of the city next. */
function findOnline({ body, text, number }: Call, keyword = '') {
  const city = text('city')
  // The names on the left have to stay in the same order as the keys on the right, since they are
  // matched by position.
  const [skilled, levels, tags, wanted] = ['skilled', 'doctor_level', 'doctor_tags', 'department_ids'].map(name =>
    codes(body[name]),
  )
  // Doctors carry department names while the request sends ids, so the ids are translated first.
  // If none of them is known, `fields` is empty and departments do not filter.
  const fields = departments.filter(({ id }) => wanted!.includes(id)).map(({ name }) => name)
  // An empty filter lets each doctor pass. Of several pets or departments one has to fit, while
  // tags have to fit together. Sorting is stable, so the last sort is the strongest: awake first,
  // then the city, then the chosen order. With a `sort` other than 0 the city key is 0 for
  // everybody and changes nothing. `filter` has made a new array, so sorting does not disturb
  // `onlineDoctors`.
  return onlineDoctors
    .filter(
      doctor =>
        (!skilled!.length || skilled!.some(pet => doctor.skilled.includes(pet))) &&
        (!levels!.length || levels!.includes(doctor.level)) &&
        tags!.every(tag => tagTests[tag]?.(doctor, city) ?? true) &&
        (!fields.length || fields.some(name => doctor.departments.includes(name))) &&
        (number('can_appointment') !== 1 || doctor.level > 2) &&
        (number('open_image_text') !== 1 || doctor.awake) &&
        [doctor.name, doctor.good, doctor.hospital.name, ...doctor.departments].join(' ').includes(keyword),
    )
    .sort(sorts[number('sort')] ?? sorts[0])
    .sort(by(({ hospital }) => (number('sort') || hospital.city === city ? 0 : 1)))
    .sort(by(({ awake }) => (awake ? 0 : 1)))
}

/**
 * The total follows the search, but the number of experts is counted over all online doctors and
 * stays the same for any filter.
 */
function onlinePage(call: Call, found: Doctor[]) {
  const { rows, total } = call.page(found, 5)
  return call.answer(
    rows.map(doctor => onlineDoctor(doctor, call.text('city'))),
    { page_count: total, expert_doctor_count: onlineDoctors.filter(({ level }) => level > 2).length },
  )
}

const praise = [
  '回复很快，问得很细，用药剂量都写清楚了',
  '本来很慌，聊完心里有底了',
  '按医生说的在家观察，第二天就吃饭了',
  '讲得明白，没有乱推荐东西',
  '第二次找这位医生了，靠谱',
]
const petNames = ['糯米', '豆包', '可乐', '年糕', '橘子', '煤球', '布丁']
/**
 * Gives 6 to 25 evaluations. Number and content come from a hash of the doctor's name, so pages
 * fit together across requests; just the dates move along with the clock. The first is 2 days old,
 * the next 7, then 12, which puts the newest first.
 */
function evaluations(doctor: Doctor) {
  return Array.from({ length: 6 + (hash(doctor.name) % 20) }, (_, index) => {
    // One number picks the whole entry. With 12 at index 1, the pet is entry 12 % 7 = 5, the text
    // is entry 13 % 5 = 3, and all three variable scores drop to 40, because 12 divides by 6, 4
    // and 3.
    const pick = hash(`${doctor.name} ${index}`)
    return {
      id: index + 1,
      pet_name: petNames[pick % petNames.length],
      created_at: time()
        .subtract(2 + index * 5, 'day')
        .format('YYYY-MM-DD HH:mm:ss'),
      colligation_score: pick % 6 ? 50 : 40,
      timeliness_score: 50,
      attitude_score: 50,
      specialty_score: pick % 4 ? 50 : 40,
      effective_score: pick % 3 ? 50 : 40,
      come_from: 1,
      content: praise[(pick + index) % praise.length],
    }
  })
}

/** Two videos of every expert. */
const talks = (doctor: Doctor) =>
  doctor.level > 2
    ? ['常见误区', '居家护理要点'].map((title, index) => ({
        id: Number(doctor.code.slice(1)) * 10 + index,
        material_name: `${doctor.name}：${doctor.departments[0]}${title}`,
        material_face: `/sandbox-picture/banner/${doctor.departments[0]}${title}-${doctor.name}-medical@560x316.png`,
        material_url: '/sandbox-video.webm',
      }))
    : []

export default subject({
  'POST /scrm-mini-api/hospital/doctors': ({ text }) =>
    doctors
      .filter(({ hospital, groomer }) => hospital.code === text('hcode') && groomer === (text('type') === 'MRS'))
      .map(hospitalDoctor),

  /** Who can be booked on a day: `type` 1 vets, 2 groomers. */
  'POST /scrm-mini-api/doctor/appointmentlist': ({ text, number }) =>
    doctors
      .filter(
        doctor =>
          doctor.hospital.code === text('hospitalCode') &&
          doctor.groomer === (number('type', 1) === 2) &&
          dutyOf(doctor, text('appointmentDate')).workTime.length > 0,
      )
      .map(doctor => ({ ...hospitalDoctor(doctor), doctorPhone: doctor.hospital.phones[0] })),

  'POST /scrm-mini-api/doctor/getDoctorInfo': ({ text, refuse }) => {
    const doctor = findDoctor(text('doctorCode'))
    return doctor ? hospitalDoctor(doctor) : refuse('医生不存在')
  },

  'POST /scrm-mini-api/doctor/famousDoctor/list': ({ text, number }) => {
    // Without a position in the request, distances are measured from `BEIJING`.
    const here = { lat: number('userLatitude', BEIJING.lat), lng: number('userLongitude', BEIJING.lng) }
    // Title, feature and tag are compared with the converted fields, so the conversion has to come
    // before that filter. Empty search texts match each vet, and the nearest come first.
    return vets
      .filter(({ hospital }) => !text('city') || hospital.city === text('city'))
      .map(doctor => ({ ...hospitalDoctor(doctor), distance: kilometres(here, doctor.hospital.location) }))
      .filter(
        doctor =>
          doctor.doctorName.includes(text('doctorName')) &&
          (!text('doctorLevel') || doctor.doctorLevel === text('doctorLevel')) &&
          (!text('doctorFeature') || doctor.doctorFeature === text('doctorFeature')) &&
          doctor.tagName.includes(text('tag')),
      )
      .sort((a, b) => a.distance - b.distance)
  },

  'GET /user-api/department/list': () =>
    departments.map(({ id, name }) => ({
      id,
      department_name: name,
      department_logo: `/sandbox-picture/icon/${name}-medical.png`,
    })),
  'POST /user-api/doctor/list': call => onlinePage(call, findOnline(call)),
  'POST /user-api/doctor/search': call => onlinePage(call, findOnline(call, call.text('search').trim())),
  'GET /user-api/doctor/detail': ({ text, refuse }) => {
    const doctor = findDoctor(text('doctor_code'))
    // A doctor without an online code exists for the hospital alone and is refused here like an
    // unknown one.
    return doctor?.online ? onlineDoctor(doctor, text('city')) : refuse('未找到该医生')
  },
  'GET /user-api/doctor/list-by-mobile': ({ text }) =>
    text('zl_doctor_codes')
      .split(',')
      .map(findDoctor)
      .filter(doctor => doctor?.online)
      .map(doctor => ({ zl_doctor_code: doctor!.code, doctor_code: doctor!.online })),
  'GET /user-api/doctor/evaluate/list': ({ text, answer, page }) => {
    const doctor = findDoctor(text('doctor_code'))
    // New evaluations are added at the end of the shared list, so reversing puts the latest first.
    // `filter` returns a new array, which leaves the shared order alone.
    const own = ownEvaluations.filter(({ doctor_code }) => doctor_code === doctor?.online).reverse()
    const { rows, total } = page(doctor ? [...own, ...evaluations(doctor)] : [])
    return answer(rows, { page_count: total })
  },
  'GET /user-api/doctor/get-expert-interview': ({ text, answer, page }) => {
    const doctor = findDoctor(text('doctor_code'))
    // An unknown doctor and one below expert level both get an empty page, not a refusal.
    const { rows, total } = page(doctor ? talks(doctor) : [], 3)
    return answer(rows, { page_count: total })
  },
})
