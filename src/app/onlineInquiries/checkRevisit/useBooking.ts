import { computed, reactive, shallowRef, watch } from 'vue'
import { petTypeCode } from '@/domain/pet/kinds'
import { useSubmit } from '@/hooks/guards'
import { useMinute, useToday } from '@/hooks/useCountdown'
import { asOneField, useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import { useWhenInFront } from '@/hooks/whenInFront'
import { showToast, useWaiting } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import type { Pet } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { nextDays } from '@/utils/dates'
import type { HosInfo } from '@/utils/services/hospitals'
import { showMayBeSent } from '@/utils/mayBeSent'
import { replace } from '@/utils/router'
import { createConsultAppointment } from '@/utils/services/consultations'
import type { earlierVisit } from '../earlierVisit'
import { type BookableDoctor, getDuty, listDoctors, type Program } from './services'
import { type Slot, slotsOf } from './slots'

/** A return visit online, or an examination at the hospital. */
export const RETURN_VISIT = 1
export const EXAMINATION = 2

interface Options {
  kind: number
  hospitalCode: string
  hospital: () => HosInfo | undefined
  /** the doctor of this visit is chosen first */
  visit: ReturnType<typeof earlierVisit>
}

const APPOINTMENTS = '/app/onlineInquiries/centerConsultation?pageType=appointment'

/**
 * The choices of a booking. Another day reads its doctors anew, and another day or doctor clears the chosen time.
 * Nothing takes the place of a time or doctor that is gone: the user chooses another time before they can book.
 */
export function useBooking({ kind, hospitalCode, hospital, visit }: Options) {
  const page = usePage()
  const whenInFront = useWhenInFront()
  const { hideLoading } = useWaiting()
  const today = useToday()
  const days = computed(() =>
    nextDays(14, 0, today.value).map((day, index) => ({ ...day, weekCN: ['今天', '明天'][index] ?? day.weekCN })),
  )
  const date = shallowRef(days.value[0]!.date)
  const doctorCode = shallowRef(visit.third_doctor_code ?? '')
  const time = shallowRef('')
  const pet = shallowRef<Pet>()
  const programs = shallowRef<Program[]>([])
  useDraft('booking', { choice: asOneField({ date, doctorCode, time }), programs })

  const {
    answer: doctors,
    state: doctorsState,
    restart: loadDay,
  } = useLoad(() => listDoctors(hospitalCode, date.value))
  const chosenDoctor = computed(() => doctors.value?.find(vet => vet.doctorCode === doctorCode.value))
  /** whose times show: a colleague's where the chosen doctor is off the plan of that day */
  const doctor = computed(() => chosenDoctor.value ?? doctors.value?.[0])
  const isBookable = (chosen?: BookableDoctor) => Boolean(chosen && (kind !== RETURN_VISIT || chosen.onlineCode))
  const {
    answer: duty,
    state: dutyState,
    load: loadDuty,
  } = useLoad(
    () => getDuty(doctor.value!.doctorCode, date.value, hospitalCode),
    ({ data }) => data,
  )

  watch(doctor, vet => {
    duty.value = undefined
    if (isBookable(vet)) void loadDuty()
  })
  function chooseDoctor(vet: BookableDoctor) {
    doctorCode.value = vet.doctorCode
    time.value = ''
  }
  function chooseDay() {
    time.value = ''
    return loadDay()
  }
  /** Whether the chosen day is over; the first one then takes its place, without a time. */
  function leavePastDay() {
    if (days.value.some(day => day.date === date.value)) return false
    date.value = days.value[0]!.date
    time.value = ''
    return true
  }
  leavePastDay()
  watch(today, () => leavePastDay() && loadDay())

  /** doctor, day and time of a booking whose answer was lost */
  const unanswered = shallowRef('')
  const left = computed(() => {
    const count = kind === RETURN_VISIT ? duty.value?.repeatDiagnosis : duty.value?.checkInspection
    return count === undefined ? undefined : Number(count)
  })
  const minute = useMinute()
  const slots = computed(() => {
    const hours = hospital()
    if (!hours || !duty.value || !isBookable(doctor.value)) return []
    const isOwn = (entry: Slot) => unanswered.value === `${doctor.value!.doctorCode} ${entry.date} ${entry.time}`
    return slotsOf({ date: date.value, duty: duty.value, hours, left: left.value, now: minute.value }).map(entry => ({
      ...entry,
      mayBeOwn: !entry.isFree && isOwn(entry),
    }))
  })

  const slot = computed({
    get: () => (chosenDoctor.value ? slots.value.find(entry => entry.isFree && entry.time === time.value) : undefined),
    set: chosen => {
      time.value = chosen?.time ?? ''
      // a time is chosen with the doctor that shows
      if (chosen) doctorCode.value = doctor.value!.doctorCode
    },
  })

  /** What is missing for a booking, and the part of the page that asks for it; of several things the last of this list. */
  function validateBooking() {
    const checks: { isThere: unknown; text: string; part: string }[] = [
      { isThere: pet.value, text: '请选择预约宠物', part: 'pets' },
      { isThere: slot.value, text: '请选择预约时间', part: 'times' },
      { isThere: doctor.value, text: '请选择预约医生', part: 'doctors' },
    ]
    if (kind === EXAMINATION)
      checks.push(
        { isThere: programs.value.length, text: '请选择预约项目', part: 'programs' },
        { isThere: hospital()?.hospitalPhone, text: '无医院电话，请联系客服', part: 'hospital' },
      )
    return checks.findLast(({ isThere }) => !isThere)
  }

  const book = useSubmit(async () => {
    const [vet, chosen, patient] = [doctor.value!, slot.value!, pet.value!]
    const { third_org_id, third_reg_id } = visit
    const [reason] = await readReply(
      createConsultAppointment({
        acp_id: vet.acpUserId,
        appointment_type: kind,
        doctor_code: vet.onlineCode,
        third_doctor_code: vet.doctorCode,
        doctor_mobile: vet.doctorPhone,
        doctor_name: vet.doctorName,
        r_date: chosen.date.replaceAll('/', '-'),
        start_time: `${chosen.time}:00`,
        end_time: `${chosen.endTime}:00`,
        hospital_code: hospitalCode,
        hospital_mobile: hospital()?.hospitalPhone,
        pet_id: patient.petId,
        pet_name: patient.petName,
        pet_avatar: patient.petAvatar,
        pet_type: petTypeCode(patient),
        product: vet.productName,
        product_id: vet.itemCode,
        ...(programs.value.length && { appointment_items: programs.value }),
        ...(third_org_id && { third_org_id, third_reg_id }),
      }),
      accepted,
    )
    if (reason) {
      if (wasLost(reason)) {
        unanswered.value = `${vet.doctorCode} ${chosen.date} ${chosen.time}`
        await showMayBeSent(page, '预约', { text: '查看预约', to: APPOINTMENTS })
      } else tellRefusal(reason)
      // the wait is over, since the page only reads what holds now: the time may be taken, by somebody else or by this very
      // booking
      hideLoading()
      return loadDuty()
    }
    showToast('预约成功', { icon: 'success' })
    whenInFront(() => replace(APPOINTMENTS), '预约成功，请在“问诊服务”中查看')
  }, '正在预约')

  return reactive({
    days,
    date,
    loadDay,
    chooseDay,
    doctors,
    doctorsState,
    doctor,
    chooseDoctor,
    isBookable,
    dutyState,
    loadDuty,
    slots,
    slot,
    left,
    pet,
    programs,
    validateBooking,
    book,
  })
}
