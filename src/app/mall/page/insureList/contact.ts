import { envConfig } from '@/config/env'
import { checkMobile } from '@/utils/validate'

/** The person covered by the insurance of a service, and the policy holder, which is the app's company. */
export interface InsuredContact {
  from_name: string
  from_sn: string
  /** type of the document: 1 identity card */
  type: number | ''
  cardName: string
  idcard: string
  name: string
  phone: string
  /** 1 male, 2 female */
  sex: number | ''
  sexName: string
}

export const policyHolder = {
  from_name: envConfig.VUE_APP_COMPANY_NAME,
  from_sn: envConfig.VUE_APP_COMPANY_CREDIT_CODE,
}

export const emptyContact = (): InsuredContact => ({
  ...policyHolder,
  type: 1,
  cardName: '身份证',
  idcard: '',
  name: '',
  phone: '',
  sex: '',
  sexName: '',
})

/** 15 digits, or 18 of which the last may be an X. */
export const isIdCard = (text: string) => /^(\d{15}|\d{17}[\dXx])$/.test(text)

/** What is wrong with the form; empty if it is complete. */
export function validateContact({ type, idcard, name, phone, sex }: InsuredContact) {
  if (!type) return '请选择证件类型'
  if (!idcard) return '请输入证件号码'
  if (!name.trim()) return '请输入姓名'
  if (!phone) return '请输入手机号码'
  if (!sex) return '请选择性别'
  if (!checkMobile(phone)) return '请填写正确的手机号码'
  return isIdCard(idcard) ? '' : '请填写正确的证件号码'
}
