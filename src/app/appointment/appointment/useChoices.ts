import { computed, reactive, shallowRef, watch } from 'vue'
import type { HospitalDoctor } from '@/domain/hospital/staff'
import { useMinute, useToday } from '@/hooks/useCountdown'
import { useDraft } from '@/hooks/useDraft'
import { useLoad } from '@/hooks/useLoad'
import type { Pet } from '@/store/types'
import type { Id } from '@/utils/wire'
import { nextDays } from '@/utils/dates'
import type { BookingKind } from '@/domain/hospital/hospital'
import { getHosInfoApi } from '@/utils/services/hospitals'
import { getDoctors, getDuty, getSettings } from './services'
import { freeSlots, unitsOf } from './slots'
import { groomingProjects } from './texts'

interface Place {
  kind: BookingKind
  hospitalCode: string
  companySource?: Id
  /** the doctor whose page the user comes from */
  doctorCode?: string
}

/** Levels of groomers who wash pets but do not style them. */
const washOnly = ['DV000089', 'DV000090']
const STYLING = 21

/**
 * The choices of a booking: pet, project, day and doctor decide which times are free. A changed choice reads anew what
 * depends on it; the other choices stay as long as they are still possible.
 */
export function useChoices({ kind, hospitalCode, companySource, doctorCode = '' }: Place) {
  const settings = useLoad(
    () => getSettings({ hospitalCode }),
    ({ result }) => result,
  )
  const hospital = useLoad(
    () => getHosInfoApi({ hospitalCode, companySource }),
    ({ result }) => result,
  )

  const projects = computed(() => (kind === 2 ? groomingProjects : (settings.answer.value?.itemList ?? [])))
  const project = shallowRef(0)
  const today = useToday()
  const days = computed(() => nextDays(14, kind === 1 && settings.answer.value?.noAppointment ? 1 : 0, today.value))
  const date = shallowRef('')
  const pet = shallowRef<Pet>()
  const pets = shallowRef<string[]>([])

  const {
    answer: staff,
    state: doctorsState,
    load: loadDoctors,
    restart: loadOtherDoctors,
  } = useLoad(
    () => getDoctors({ hospitalCode, type: kind, appointmentDate: date.value, project: project.value }),
    ({ result }) => result ?? [],
  )
  const doctors = computed(() =>
    staff.value?.filter(({ regType }) => project.value !== STYLING || !washOnly.includes(regType ?? '')),
  )
  const chosenCode = shallowRef(doctorCode)
  const doctor = computed(
    () => doctors.value?.find(({ doctorCode }) => doctorCode === chosenCode.value) ?? doctors.value?.[0],
  )

  const {
    answer: duty,
    state: dutyState,
    load: loadDuty,
  } = useLoad(
    () =>
      getDuty({
        doctor_code: doctor.value?.doctorCode,
        r_date: date.value,
        hospital_code: hospitalCode,
        d_type: kind,
      }),
    ({ data }) => data,
  )
  watch(
    () => doctor.value && [doctor.value.doctorCode, date.value].join(),
    doctorAndDay => {
      duty.value = undefined
      if (doctorAndDay) void loadDuty()
    },
  )

  const units = computed(() => unitsOf(project.value, kind, pet.value?.petKindof))
  const minute = useMinute()
  const slots = computed(() => {
    const hours = hospital.answer.value
    if (!hours || !duty.value || !doctor.value) return []
    return freeSlots({ date: date.value, duty: duty.value, hours, units: units.value, now: minute.value })
  })
  /**
   * The start that the user has chosen; empty for the first free one. It is undefined after somebody else has booked the
   * chosen time: the user then chooses another one themselves.
   */
  const time = shallowRef<string | undefined>('')
  useDraft('booking', { pets, project, date, chosenCode, time })
  /** half hours for which that time was chosen: only a longer or shorter visit begins at the first free time instead */
  let chosenFor = 0
  watch(
    time,
    chosen => {
      chosenFor = units.value
      // a time is chosen with the doctor that shows
      if (chosen && doctor.value) chosenCode.value = doctor.value.doctorCode
    },
    { flush: 'sync' },
  )
  const slot = computed(() => {
    if (time.value === undefined) return undefined
    const found = slots.value.find(entry => entry.time === time.value)
    return found ?? (time.value && chosenFor === units.value ? undefined : slots.value[0])
  })
  // the doctor is off the plan of that day: nobody else is booked unless the user chooses the time again
  watch(
    () => doctor.value?.doctorCode,
    (now, before) => {
      if (now && now !== chosenCode.value && (before || time.value)) time.value = undefined
    },
  )
  /** Whether a time is still free; if not, no time is chosen any more. */
  function checkTime(day: string, start: string) {
    const isFree = slots.value.some(entry => entry.date === day && entry.time === start)
    if (!isFree) time.value = undefined
    return isFree
  }

  const isOffered = () => days.value.some(day => day.date === date.value)
  /** The chosen day is over: the first one takes its place, but none of its times counts as chosen. */
  function leavePastDay() {
    if (date.value) time.value = undefined
    date.value = days.value[0]!.date
  }
  async function load() {
    await Promise.all([settings.load(), hospital.load()])
    if (!projects.value.some(({ id }) => id === project.value)) project.value = projects.value[0]?.id ?? 0
    if (!isOffered()) leavePastDay()
    if (settings.answer.value) await Promise.all([loadDoctors(), doctor.value && loadDuty()])
  }
  function chooseDay() {
    time.value = ''
    return loadOtherDoctors()
  }
  // the chosen day is over
  watch(today, () => {
    if (!date.value || isOffered()) return
    leavePastDay()
    void loadOtherDoctors()
  })
  function chooseProject(id: number) {
    project.value = id
    return loadOtherDoctors()
  }
  function chooseDoctor({ doctorCode }: HospitalDoctor) {
    chosenCode.value = doctorCode
    time.value = ''
  }

  return reactive({
    settings,
    hospital,
    load,
    pet,
    pets,
    projects,
    project,
    chooseProject,
    days,
    date,
    chooseDay,
    doctors,
    doctorsState,
    loadDoctors,
    doctor,
    chooseDoctor,
    duty,
    dutyState,
    loadDuty,
    slots,
    slot,
    time,
    checkTime,
    units,
  })
}
export type Choices = ReturnType<typeof useChoices>
