import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { useRootStore } from '@/store/root'
import { quietly, validateContentApi } from '@/utils/appRequest'
import { askFor, askQuietly } from '@/utils/askFor'
import type { BookingKind } from '@/utils/hospital'
import { checkLogin } from '@/utils/login'
import { openCheckstand } from '@/utils/openPayment'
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

/** The agreement to the booking rules, where the user gave it for good. */
const AGREED = 'regChecked'
const DEFAULT_SOURCE = 11
/** What services call the kinds of pets. */
const petTypes: Record<number, number | undefined> = { 1000: 1, 1001: 2 }

/** From "确认预约" to the payment: rules, prepaid visits, the booking itself. */
export function useSubmission(choices: Choices, { kind, source, companySource }: Channel) {
  const root = useRootStore()
  const remark = shallowRef('')
  const isNoticeShown = shallowRef(false)
  const areVisitsShown = shallowRef(false)
  const prepaidVisits = shallowRef<Record<string, string>>({})

  /** What is still missing; the first of it is named. */
  function missing() {
    const checks: [isThere: unknown, text: string][] = [
      [choices.pet.value, '请选择宠物'],
      [choices.doctor.value, '请选择预约医生'],
      [choices.date.value, '请选择预约日期'],
      [choices.slot.value, '请选择预约时间'],
      [choices.project.value, '请选择项目'],
      [checkMobile(root.userinfo.wechatMobile ?? ''), '请填写正确的手机号码'],
    ]
    return checks.find(([isThere]) => !isThere)?.[1]
  }

  function form(visit?: string) {
    const { userId, userName, wechatMobile } = root.userinfo
    const [pet, doctor, slot] = [choices.pet.value!, choices.doctor.value!, choices.slot.value!]
    const hospital = choices.hospital.answer.value!
    return {
      pet_id: pet.petId,
      pet_name: pet.petName,
      pet_type: petTypes[Number(pet.petKindof)] ?? 3,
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
      amount: visit ? 0 : Number(doctor.regPrice) || 0,
      user_id: userId,
      user_name: userName,
      user_mobile: wechatMobile,
      r_date: slot.date,
      r_time: '',
      start_time: slot.time,
      end_time: slot.end_time,
      total_time: 30 * choices.units.value,
      r_type: choices.project.value,
      remark: remark.value,
      group_dinner_order_no: visit ?? '',
      group_dinner_order_name: visit ? prepaidVisits.value[visit] : '',
      is_pet_store: Number(companySource) >= 2 ? 1 : 0,
      source: Number(source) || DEFAULT_SOURCE,
    }
  }

  async function isRemarkSound() {
    const content = remark.value.trim()
    if (!content) return true
    const reply = await askFor(quietly(() => validateContentApi({ content, type: 1, file_url: '' })))
    const isSound = reply?.details?.suggestion === 'Pass'
    if (reply && !isSound) showToast('内容包含敏感词汇，请重新输入')
    return isSound
  }

  const post = oneAtATime(async (visit?: string) => {
    areVisitsShown.value = false
    const problem = missing()
    if (problem) return showToast(problem)
    const wish = form(visit)
    if (!(await isRemarkSound())) return
    const reply = await askFor(createAppointment(wish))
    // booked or refused: the times are others now
    void choices.loadDuty()
    if (!reply?.data) return
    const { reservationId, businessCoupon } = reply.data
    remark.value = ''
    if (wish.amount)
      openCheckstand({ kind: 'appointment', orderSn: reservationId, paySn: reservationId, yuan: wish.amount })
    else if (Number(businessCoupon?.code) === 200)
      replace({ path: '/app/center/my-order', query: { businessCoupon: businessCoupon!.datas } })
    else replace('/app/center/my-order')
  })

  /** A visit that is paid for already costs nothing more. */
  async function proceed() {
    const doctor = choices.doctor.value
    if (Number(doctor?.regPrice) > 0) {
      const { eppCode } = choices.hospital.answer.value ?? {}
      const reply = await askQuietly(
        getPrepaidVisits({ userId: root.userinfo.userId, eppCode, itemCode: doctor?.itemCode }),
      )
      prepaidVisits.value = reply?.result ?? {}
      if (Object.keys(prepaidVisits.value).length) {
        areVisitsShown.value = true
        return
      }
    }
    await post()
  }

  const agree = oneAtATime(async () => {
    isNoticeShown.value = false
    const answers = await callSubscribe('templateId.appointmentHos', true)
    if (answers.some(({ isAccept }) => isAccept)) {
      void handleSubscribe('register', 1)
      for (const { templateId, isAccept } of answers)
        void decoratePromise(handleSubscribeMsg([templateId], isAccept ? 1 : 0))
    }
    await proceed()
  })
  function refuse() {
    setStorageSync(AGREED, { name: false })
    isNoticeShown.value = false
  }

  async function confirm() {
    if (!checkLogin() || agree.busy || post.busy) return
    const problem = missing()
    if (problem) showToast(problem)
    else if (getStorageSync<{ name?: boolean } | null>(AGREED)?.name === true) await proceed()
    else isNoticeShown.value = true
  }

  return { remark, isNoticeShown, areVisitsShown, prepaidVisits, confirm, agree, refuse, post }
}
