import { computed, reactive, shallowRef } from 'vue'
import { openCheckstand } from '@/components/payment/openPayment'
import { reloadPets } from '@/components/pet/usePet'
import { petTypeCode } from '@/domain/pet/kinds'
import { oneAtATime, useSubmit } from '@/hooks/guards'
import { useDraft } from '@/hooks/useDraft'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { showToast, useWaiting } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import { quietly, validateContentApi } from '@/utils/appRequest'
import { askQuietly, askRepeatable, tellRefusal, wasLost } from '@/utils/askFor'
import type { BookingKind } from '@/domain/hospital/hospital'
import { checkLogin } from '@/utils/login'
import { showMayBeSent } from '@/utils/mayBeSent'
import { readPart } from '@/domain/payment/answers'
import { replace } from '@/utils/router'
import { callSubscribe, handleSubscribe, handleSubscribeMsg } from '@/utils/subscribe'
import { checkMobile } from '@/utils/validate'
import { createAppointment, getPrepaidVisits } from './services'
import type { Choices } from './useChoices'

interface Channel {
  kind: BookingKind
  source?: string
  companySource?: string
}

/** storage key of a lasting agreement to the booking rules */
const AGREED = 'regChecked'
const DEFAULT_SOURCE = 11

/** The steps from "确认预约" to the payment: the rules, the choice of a prepaid visit, and the booking itself. */
export function useSubmission(choices: Choices, { kind, source, companySource }: Channel) {
  const root = useRootStore()
  const page = usePage()
  const remark = shallowRef('')
  useDraft('remark', { remark })
  const isNoticeShown = shallowRef(false)
  const areVisitsShown = shallowRef(false)
  const prepaidVisits = shallowRef<Record<string, string>>({})

  /** The first thing that is missing for a booking. */
  function validateBooking() {
    const checks: [isThere: unknown, text: string][] = [
      [choices.pet, '请选择宠物'],
      [choices.doctor, '请选择预约医生'],
      [choices.date, '请选择预约日期'],
      [choices.slot, '请选择预约时间'],
      [choices.projects.some(({ id }) => id === choices.project), '请选择项目'],
      [checkMobile(root.userinfo.wechatMobile ?? ''), '请填写正确的手机号码'],
    ]
    return checks.find(([isThere]) => !isThere)?.[1]
  }

  /** The booking as it stands on the page now. */
  function readBooking() {
    const { userId, userName, wechatMobile } = root.userinfo
    const [pet, doctor, slot] = [choices.pet!, choices.doctor!, choices.slot!]
    const hospital = choices.hospital.answer!
    return {
      pet_id: pet.petId,
      pet_name: pet.petName,
      pet_type: petTypeCode(pet),
      hospital_code: hospital.hospitalCode,
      hospital_name: hospital.hospitalName,
      doctor_code: doctor.doctorCode,
      doctor: doctor.doctorName,
      doctor_type: kind,
      acp_id: doctor.acpUserId,
      product_id: doctor.itemCode,
      product: doctor.productName,
      itemCode: doctor.itemCode,
      ...(kind === 2 && { beautician_level: doctor.regType }),
      amount: Number(doctor.regPrice) || 0,
      user_id: userId,
      user_name: userName,
      user_mobile: wechatMobile,
      r_date: slot.date,
      r_time: '',
      start_time: slot.time,
      end_time: slot.end_time,
      total_time: 30 * choices.units,
      r_type: choices.project,
      remark: remark.value,
      group_dinner_order_no: '',
      group_dinner_order_name: '',
      is_pet_store: Number(companySource) >= 2 ? 1 : 0,
      source: Number(source) || DEFAULT_SOURCE,
    }
  }
  /** what the user has confirmed: nothing else is booked */
  let confirmed: ReturnType<typeof readBooking> | undefined

  /** Whether the moderation accepts a text; otherwise the user reads why not. */
  async function isAcceptable(text: string) {
    const content = text.trim()
    if (!content) return true
    const reply = await askRepeatable(quietly(() => validateContentApi({ content, type: 1, file_url: '' })))
    const hasPassed = reply?.details?.suggestion === 'Pass'
    if (reply && !hasPassed) showToast('内容包含敏感词汇，请重新输入')
    return hasPassed
  }

  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()
  const { hideLoading } = useWaiting()
  const post = useSubmit(async (visit?: string) => {
    areVisitsShown.value = false
    if (!confirmed || !(await isAcceptable(confirmed.remark))) return
    // the hospital may have changed the price since the page was opened
    if (!visit) await choices.loadDoctors()
    if (!isInFront()) return
    if (!choices.slot) return showToast('该时段已被约走')
    if (validateBooking() || JSON.stringify(readBooking()) !== JSON.stringify(confirmed))
      return showToast('预约信息有更新，请确认后再提交')
    const booking = { ...confirmed }
    if (visit) {
      booking.amount = 0
      booking.group_dinner_order_no = visit
      booking.group_dinner_order_name = prepaidVisits.value[visit] ?? ''
    }
    const [reason, booked] = await readPart(createAppointment(booking), ({ data }) => data)
    if (reason) {
      if (wasLost(reason)) await showMayBeSent(page, '预约', { text: '查看预约', to: '/app/center/my-order' })
      else tellRefusal(reason)
      // the wait is over, since the page only reads what holds now: the time may be taken, by somebody else or by this very
      // booking, and the doctor or the price may have changed
      hideLoading()
      void reloadPets()
      return choices.load()
    }
    const { reservationId, businessCoupon } = booked
    const hasGift = !booking.amount && Number(businessCoupon?.code) === 200
    whenInFront(() => {
      replace({ path: '/app/center/my-order', query: hasGift ? { businessCoupon: businessCoupon!.datas } : {} })
      // the list of bookings lies below the checkstand, so that a booking can be paid later as well
      if (booking.amount)
        openCheckstand({ kind: 'appointment', orderSn: reservationId, paySn: reservationId, yuan: booking.amount })
    }, '预约已提交，请在“我的预约”中查看')
  }, '正在预约')

  /** Offers prepaid visits for a booking that costs something; without any it books at once. */
  const offerPrepaidVisits = useSubmit(async () => {
    if (confirmed?.amount) {
      const { eppCode } = choices.hospital.answer ?? {}
      const { user_id: userId, itemCode } = confirmed
      const reply = await askQuietly(getPrepaidVisits({ userId, eppCode, itemCode }))
      prepaidVisits.value = reply?.result ?? {}
      if (Object.keys(prepaidVisits.value).length) {
        areVisitsShown.value = true
        return
      }
    }
    await post()
  }, '正在预约')

  const agree = oneAtATime(async () => {
    isNoticeShown.value = false
    const answers = await callSubscribe('templateId.appointmentHos', true)
    if (answers.some(({ isAccept }) => isAccept)) {
      void handleSubscribe('register', 1)
      for (const { templateId, isAccept } of answers)
        void decoratePromise(handleSubscribeMsg([templateId], isAccept ? 1 : 0))
    }
    await offerPrepaidVisits()
  })
  function refuse() {
    setStorageSync(AGREED, { name: false })
    isNoticeShown.value = false
  }

  const confirm = oneAtATime(async () => {
    if (!checkLogin() || agree.busy || post.busy) return
    const problem = validateBooking()
    if (problem) return showToast(problem)
    confirmed = readBooking()
    if (getStorageSync<{ name?: boolean } | null>(AGREED)?.name === true) await offerPrepaidVisits()
    else isNoticeShown.value = true
  })
  const isBusy = computed(() => confirm.busy || agree.busy || post.busy)

  return reactive({ remark, isNoticeShown, areVisitsShown, prepaidVisits, confirm, agree, refuse, post, isBusy })
}
