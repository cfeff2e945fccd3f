import { computed, reactive, shallowRef, watch } from 'vue'
import type { HospitalDoctor } from '@/domain/hospital/staff'
import { useMinute, useToday } from '@/hooks/useCountdown'
import { asOneField, useDraft } from '@/hooks/useDraft'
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
 * depends on it; the other choices stay as long as they are still possible. Nothing takes the place of a time or doctor
 * that is gone: the user chooses another time before they can book.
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
  const today = useToday()
  const days = computed(() => nextDays(14, kind === 1 && settings.answer.value?.noAppointment ? 1 : 0, today.value))

  const pet = shallowRef<Pet>()
  const pets = shallowRef<string[]>([])
  const project = shallowRef(0)
  const date = shallowRef('')
  const chosenCode = shallowRef(doctorCode)
  /** when the visit begins, with the chosen doctor on the chosen day */
  const time = shallowRef('')
  /** The user has opened the page, or tapped another pet, project, day or doctor: the first free time may be marked. */
  const takesFirst = shallowRef(true)
  useDraft('booking', { pets, choice: asOneField({ project, date, chosenCode, time, takesFirst }) })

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
  const chosenDoctor = computed(() => doctors.value?.find(entry => entry.doctorCode === chosenCode.value))
  /** whose times show: a colleague's where the chosen doctor is off the plan of that day */
  const doctor = computed(() => chosenDoctor.value ?? doctors.value?.[0])
  // who shows first is chosen, unless somebody was chosen before
  watch(doctor, shown => (chosenCode.value ||= shown?.doctorCode ?? ''))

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
  const slot = computed(() => (chosenDoctor.value ? slots.value.find(entry => entry.time === time.value) : undefined))
  watch(
    [slots, chosenDoctor, takesFirst],
    () => {
      const marked = slot.value ?? slots.value[0]
      if (takesFirst.value && chosenDoctor.value && marked) chooseTime(marked.time)
    },
    // the times of another doctor or day are gone by then
    { flush: 'post' },
  )

  async function readDay() {
    if (!days.value.some(day => day.date === date.value)) {
      // the chosen day is over: the user chooses a time of the next one themselves
      takesFirst.value = !date.value
      time.value = ''
      date.value = days.value[0]!.date
      staff.value = undefined
    }
    await Promise.all([loadDoctors(), doctor.value && loadDuty()])
  }
  async function load() {
    await Promise.all([settings.load(), hospital.load()])
    if (!settings.answer.value) return
    project.value ||= projects.value[0]?.id ?? 0
    await readDay()
  }
  watch(today, () => settings.answer.value && readDay())

  function choosePet(chosen?: Pet) {
    // the same pet comes again whenever the list of pets was read
    if (pet.value && pet.value.petId !== chosen?.petId) takesFirst.value = true
    pet.value = chosen
  }
  function chooseProject(id: number) {
    if (id === project.value) return
    const before = chosenDoctor.value
    project.value = id
    takesFirst.value = true
    // a groomer who does not offer it gives way to one who does
    if (before && !chosenDoctor.value) chosenCode.value = ''
    return loadOtherDoctors()
  }
  function chooseDay() {
    time.value = ''
    takesFirst.value = true
    return loadOtherDoctors()
  }
  function chooseDoctor({ doctorCode }: HospitalDoctor) {
    if (doctorCode === chosenCode.value) return
    chosenCode.value = doctorCode
    time.value = ''
    takesFirst.value = true
  }
  function chooseTime(start: string) {
    // a time is chosen with the doctor who shows
    chosenCode.value = doctor.value!.doctorCode
    time.value = start
    takesFirst.value = false
  }

  return reactive({
    settings,
    hospital,
    load,
    pet,
    pets,
    choosePet,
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
    chooseTime,
    units,
  })
}
export type Choices = ReturnType<typeof useChoices>
