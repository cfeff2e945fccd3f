import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { dateText } from '@/utils/dates'
import { askForPair } from './endpoint'
import type { OnlineDoctorRecord } from './onlineDoctors'

/** A prescription of the internet hospital. Only the service changes it. */
export interface PrescriptionRecord {
  prescription_code: string
  /** see `prescriptionStatusMap` */
  prescription_status: number
  /** see `prescriptionTypeMap` */
  prescription_type: number
  /** when it was approved, from where the time to pay runs: "2024-03-08 09:05:03" */
  checked_at?: string
  created_at?: string
  /** the consultation that it was written in */
  order_sn?: string
  finance_code?: string
  pet_id?: string
  pet_name?: string
  pet_avatar?: string
  pet_kindof?: string
  pet_variety?: string
  /** 1 male, 2 female */
  pet_sex?: number
  pet_age?: string
  /** kg */
  pet_weight?: Id
  member_name?: string
  prescription_diagnoses?: Diagnosis[] | null
  prescription_medicines?: PrescribedMedicine[] | null
  doctor_name?: string
  /** picture of the signature */
  doctor_sign?: string
  veterinary_num?: string
  /** the order that bought the medicines */
  tavro_order_sn?: string
  /** 1 for an order of local delivery, others are orders of the mall */
  order_url_to?: number
  tavro_shipping_address?: string
  tavro_shipping_address_id?: Id
  /** "longitude,latitude" */
  tavro_lon_lat?: string
  receiver_name?: string
  phone_number?: string
}

export interface Diagnosis {
  diagnose_content: string
  /** 1 when it is certain */
  is_sure?: number
  /** see `positionOptions` */
  position?: number
}

export interface PrescribedMedicine {
  sku_id: Id
  medicine_name: string
  medicine_spec?: string
  dosing_mode?: string
  dosing_freq?: string
  dosage?: Id
  dosing_unit?: string
  dosing_days?: Id
  remark?: string
  sale_num: number
  sell_unit?: string
  /** in dosing units */
  drug_total?: Id
  /** the set of medicines that this one is sold in */
  parent_sku_id?: Id
  parent_sku_detail?: { sale_num?: number } | null
}

/* Online consultations: their orders, what doctors prescribed in them, and visits that follow an earlier one. */

/** A list of which the reply also tells the number of all rows. */
export interface CountedReply<Row> extends Reply<Row[] | null> {
  page_count?: number
}

/** An order number as the services take it: as a number where that is exact. */
export function orderNumber(order_sn: Id = 0): Id {
  const number = Number(order_sn)
  return Number.isSafeInteger(number) && String(number) === String(order_sn) ? number : order_sn
}

/* ---- doctors ---- */

/** A doctor with what only their own page shows. */
export interface DoctorDetail extends OnlineDoctorRecord {
  has_prescription_permissions?: number
  org_code?: string
  /** of a first consultation: 1 open, 2 not */
  find_image_text_available?: number
  find_phone_available?: number
  find_video_available?: number
  /** of a return visit: fen, minutes, and 1 open, 2 not */
  further_image_text_price?: number
  further_image_text_duration?: number
  further_image_text_available?: number
  further_phone_price?: number
  further_phone_duration?: number
  further_video_price?: number
  further_video_duration?: number
  further_video_available?: number
}
export const getDoctorDetail = askForPair<Reply<DoctorDetail | null>>('online', 'get', $api.getUserDoctorDetail)

/** What an owner said of a doctor; scores in tenths of a star. */
export interface DoctorEvaluationRecord {
  id?: Id
  pet_name?: string
  created_at?: string
  colligation_score?: number
  timeliness_score?: number
  attitude_score?: number
  specialty_score?: number
  effective_score?: number
  /** 2: with praise for single points */
  come_from?: number
  content?: string
}
export const getDoctorEvaluations = askForPair<CountedReply<DoctorEvaluationRecord>>(
  'online',
  'get',
  $api.getUserDoctorEvaluateList,
)

/** A video in which a doctor explains something. */
export interface ExpertTalkRecord {
  id: Id
  material_face?: string
  material_name?: string
  material_url?: string
}
export const getExpertTalks = askForPair<CountedReply<ExpertTalkRecord>>(
  'online',
  'get',
  '/user-api/doctor/get-expert-interview',
)

export interface DoctorSchedule {
  /** 1: can be booked today */
  is_can_appoint?: number
  /** in the system of the hospitals */
  doctor_code?: string
  hospital_code?: string
}
const askForSchedule = askForPair<Reply<DoctorSchedule | null>>('online', 'post', $api.checkDoctorHasSchedule)
/** Whether a doctor who answers online can also be visited today, and by which code their hospital knows them. */
export const checkDoctorSchedule = (doctorCode: string) =>
  askForSchedule({
    dType: 1,
    is_internet: 1,
    doctorCode,
    rDate: dateText(new Date()),
    rEndTime: '23:59:59',
    rStartTime: '00:00:00',
  })

/** Counts a tap on something that is not open yet. */
export const countClick = askForPair<Reply>('online', 'post', $api.userAddClick)

export const getFreeCount = askForPair<Reply<{ free_count?: number } | null>>('online', 'get', $api.getFreeConsult)

/* ---- prescriptions ---- */

export const getPrescriptions = askForPair<CountedReply<PrescriptionRecord>>('online', 'get', $api.getPrescriptionList)

/* ---- orders ---- */

export interface ConsultOrder {
  order_sn?: Id
  /** see `enumConsultType`, `consultState` and `orderState` in `domain/consultation/consultOrders` */
  consult_type?: number
  consult_model?: number
  consult_state?: number
  order_state?: number
  /** its chat */
  easemob_group_id?: string
  /** fen */
  amount?: number
  pet_name?: string
  pet_kindof?: string
  pet_variety?: string
  pet_avatar?: string
  /** codes, such as "1,3" */
  symptom_type?: string
  symptom?: string
  consult_form_text?: string
  /** in lists `create_time`, in the detail `create_at` */
  create_time?: string
  create_at?: string
  /** the present on the service's clock */
  real_time?: string
  /** 1 while it can be evaluated */
  is_evaluate?: number
  doctor_code?: string
  doctor_name?: string
  doctor_avatar?: string
  doctor_title?: string
  doctor_skills?: string
  /** 0 unless another doctor took over */
  is_transfer?: number
  /** why a refund was refused or closed */
  check_remark?: string
  /** fen */
  refund_amount?: number
  refund_time?: string
  refund_sn?: string
  refund_reason?: string
  reason_type?: number
  apply_images?: string[] | null
  /** "1" WeChat */
  pay_type?: string
}

export const getConsultOrders = askForPair<CountedReply<ConsultOrder>>('online', 'get', $api.getOrderList)
export const getConsultOrder = askForPair<Reply<ConsultOrder | null>>('online', 'get', $api.getOrderDetail)

const sendCancel = askForPair<Reply>('online', 'post', $api.setUserOrderCancel)
/** Cancels an order; `from` and `remark` tell the service's people where that was done. */
export const cancelConsultOrder = (order_sn: Id, from: string, remark: string) =>
  sendCancel({
    order_sn: orderNumber(order_sn),
    tip_msg: JSON.stringify({ route: `tavro\\src\\app\\onlineInquiries\\${from}`, time: new Date(), remark }),
  })

/** A consultation as the list of records writes it. */
export interface ConsultRecord {
  order_sn?: Id
  consult_type?: number
  consult_model?: number
  doctor_code?: string
  head_portrait?: string
  doctor_name?: string
  doctor_level?: number
  skilled?: string
  pet_name?: string
  doctor_first_reply_time?: string
  finish_time?: string
  prescription_code?: string
  is_transfer?: number
}
export const getConsultRecords = askForPair<CountedReply<ConsultRecord>>('online', 'get', $api.getConsultList)

export interface EvaluateTemplate {
  id: Id
  evaluate_content: string
}
export const getEvaluateTemplates = askForPair<Reply<EvaluateTemplate[] | null>>(
  'online',
  'get',
  '/user-api/order/evaluate-template/list',
)
export const evaluateConsultation = askForPair<Reply>('online', 'post', $api.consultOrderEvaluate)
export const sendConsultFeedback = askForPair<Reply>('online', 'post', $api.userFeedbackCreate)

export interface ConsultRefundInfo {
  reason_type?: number
  refund_remark?: string
  apply_images?: string[] | null
}
export const getConsultRefund = askForPair<Reply<ConsultRefundInfo | null>>('online', 'get', $api.getRefundDetail)
export const applyConsultRefund = askForPair<Reply>('online', 'post', $api.orderRefundApply)
export const appealConsultRefund = askForPair<Reply>('online', 'post', $api.orderRefundAppeal)

/* ---- renewed prescriptions ---- */

/** A request to renew an earlier prescription. */
export interface PrescriptionApplyRecord {
  apply_code: string
  /** see `applyStates` of the pages */
  apply_status?: number
  /** in lists; the detail has all about the pet in `pet` */
  pet_name?: string
  pet?: string
  prescription_diagnoses?: Diagnosis[] | null
  prescription_medicines?: PrescribedMedicine[] | null
  apply_reason?: string
  audit_fail_reason?: string
  created_at?: string
  /** the new prescription, once there is one */
  prescription_code?: string
}
export const getPrescriptionApplies = askForPair<CountedReply<PrescriptionApplyRecord>>(
  'online',
  'get',
  $api.getPrescriptionApplyList,
)
export const getPrescriptionApply = askForPair<Reply<PrescriptionApplyRecord | null>>(
  'online',
  'get',
  $api.getPrescriptionApplyDetail,
)
export const getPrescriptionHistory = askForPair<Reply<PrescriptionRecord[] | null>>(
  'online',
  'get',
  $api.getPrescriptionHistoryList,
)
export const renewPrescription = askForPair<Reply<{ apply_code?: string } | null>>(
  'online',
  'post',
  $api.prescriptionRenewApply,
)
export const getPrescriptionDetail = askForPair<Reply<PrescriptionRecord | null>>(
  'online',
  'get',
  $api.getPrescriptionDetail,
)
/** The hospital's store that can bring all medicines to a place. */
export const matchDeliveryShop = askForPair<Reply<{ financial_code?: string } | null>>(
  'online',
  'post',
  $api.matchDeliveryShop,
)

/* ---- return visits ---- */

/** A visit booked online: a return visit by phone or chat, or one at the hospital. */
export interface ConsultAppointment {
  appointment_id: Id
  /** 1 online return visit, 2 at the hospital */
  appointment_type?: number
  /** 1 to be confirmed, 2 cancelled, 3 confirmed */
  appointment_status?: number
  appointment_items?: string
  appoint_time?: string
  start_at?: string
  end_at?: string
  /** 2: the consultation can begin */
  is_execute?: number
  hospital_mobile?: string
  doctor_code?: string
  doctor_name?: string
  pet_avatar?: string
  pet_name?: string
}
export const getConsultAppointments = askForPair<Reply<ConsultAppointment[] | null> & { total?: number }>(
  'online',
  'get',
  $api.getAppointmentList,
)
export const cancelConsultAppointment = askForPair<Reply>('online', 'post', $api.appointmentCancel)
export const createConsultAppointment = askForPair<Reply>('online', 'post', $api.appointmentCreate)

/** An earlier visit at a hospital. */
export interface MedicalRecord {
  reg_id: Id
  orgid?: Id
  physician_id?: string
  physician_name?: string
  hospital_code?: string
  hospital_name?: string
  main_symptom?: string
  end_time?: string
}
export const getMedicalRecords = askForPair<CountedReply<MedicalRecord>>(
  'online',
  'get',
  $api.getAppointmentMedRecordList,
)

/** Codes of the groups of hospital tags that the lists of the online hospital show. */
export const getHospitalTagGroups = askForPair<Reply<(string | number)[] | null>>(
  'online',
  'get',
  $api.getTagParentCodeList,
)

/* ---- medicines that a doctor recommends in a chat ---- */

export interface RecommendedGoods {
  sku_id: Id
  goods_name?: string
  goods_cover?: string
}
export const getRecommendedGoods = askForPair<Reply<RecommendedGoods[] | null>>(
  'online',
  'get',
  $api.getRecommendedgoods,
)

export interface RecommendedGoodsDetail {
  goods_name?: string
  images?: string[] | null
  specify?: string
  brand?: string
  /** yuan */
  price?: Id
  /** HTML */
  content?: string
}
export const getRecommendedGoodsDetail = askForPair<Reply<RecommendedGoodsDetail | null>>(
  'online',
  'get',
  $api.getRecommendedgoodsDetail,
)
