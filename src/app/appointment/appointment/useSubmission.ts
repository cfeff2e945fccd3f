import { computed, shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import { currentPage } from '@/platform/pages'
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
  const page = usePage()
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

  /** The booking as the user sees it; what changes on the page later does not change it. */
  function form() {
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
      amount: Number(doctor.regPrice) || 0,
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
      group_dinner_order_no: '',
      group_dinner_order_name: '',
      is_pet_store: Number(companySource) >= 2 ? 1 : 0,
      source: Number(source) || DEFAULT_SOURCE,
    }
  }
  /** what the user tapped "确认预约" for */
  let wish: ReturnType<typeof form> | undefined

  async function isSound(text: string) {
    const content = text.trim()
    if (!content) return true
    const reply = await askFor(quietly(() => validateContentApi({ content, type: 1, file_url: '' })))
    const hasPassed = reply?.details?.suggestion === 'Pass'
    if (reply && !hasPassed) showToast('内容包含敏感词汇，请重新输入')
    return hasPassed
  }

  const post = oneAtATime(async (visit?: string) => {
    areVisitsShown.value = false
    if (!wish || !(await isSound(wish.remark))) return
    const { start_time } = wish
    if (!choices.keepTime(start_time)) return showToast('该时段已被约走')
    const paid = visit && {
      amount: 0,
      group_dinner_order_no: visit,
      group_dinner_order_name: prepaidVisits.value[visit],
    }
    const booking = { ...wish, ...paid }
    const reply = await askFor(createAppointment(booking))
    if (!reply?.data) {
      // the times may be others now
      await choices.loadDuty()
      return void choices.keepTime(start_time)
    }
    const { reservationId, businessCoupon } = reply.data
    if (currentPage() !== page) return showToast('预约已提交，请在“我的预约”中查看')
    const hasGift = !booking.amount && Number(businessCoupon?.code) === 200
    replace({ path: '/app/center/my-order', query: hasGift ? { businessCoupon: businessCoupon!.datas } : {} })
    // whoever leaves the checkstand finds the booking below it, to be paid later
    if (booking.amount)
      openCheckstand({ kind: 'appointment', orderSn: reservationId, paySn: reservationId, yuan: booking.amount })
  })

  /** A visit that is paid for already costs nothing more. */
  async function proceed() {
    if (wish?.amount) {
      const { eppCode } = choices.hospital.answer.value ?? {}
      const { user_id: userId, itemCode } = wish
      const reply = await askQuietly(getPrepaidVisits({ userId, eppCode, itemCode }))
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

  const confirm = oneAtATime(async () => {
    if (!checkLogin() || agree.busy || post.busy) return
    const problem = missing()
    if (problem) return showToast(problem)
    wish = form()
    if (getStorageSync<{ name?: boolean } | null>(AGREED)?.name === true) await proceed()
    else isNoticeShown.value = true
  })
  const isBusy = computed(() => confirm.busy || agree.busy || post.busy)

  return { remark, isNoticeShown, areVisitsShown, prepaidVisits, confirm, agree, refuse, post, isBusy }
}
