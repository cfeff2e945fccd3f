import { passwordDigest } from '@/domain/payment/passwordDigest'
import { $api } from '@/utils/api'

export type SetType = 'setPwd' | 'changePwd' | 'forgetPwd'
export interface PasswordForm {
  originPwd: string
  pwd: string
  rePwd: string
}

interface Field {
  name: keyof PasswordForm
  label: string
  placeholder: string
}
const origin: Field = { name: 'originPwd', label: '输入原支付密码', placeholder: '输入原支付密码' }
const fresh = (label: string): Field => ({ name: 'pwd', label, placeholder: '请输入6位数字支付密码' })
const again: Field = { name: 'rePwd', label: '再次输入密码', placeholder: '再次输入支付密码' }

export const fields: Record<SetType, Field[]> = {
  setPwd: [fresh('设置支付密码'), again],
  changePwd: [origin, fresh('设置支付密码'), again],
  forgetPwd: [fresh('设置新支付密码'), again],
}

/** What is wrong with a form, or nothing. */
export function validatePassword(setType: SetType, form: PasswordForm) {
  if (form.pwd !== form.rePwd) return '两次输入的密码不一致'
  const texts = fields[setType].map(({ name }) => form[name].trim())
  const wrong = texts.find(text => !/^\d{6}$/.test(text))
  if (wrong === undefined) return ''
  return wrong ? '请输入6位数字的支付密码' : '请填写完整'
}

/** The path and the body of the request. `code` proves that the user holds the phone. */
export function requestOf(setType: SetType, form: PasswordForm, { mobile = '', code = '' }): [string, object] {
  const password = passwordDigest(form.pwd)
  if (setType === 'setPwd') return [$api.setCardPwdFirst, { mobile, password }]
  if (setType === 'forgetPwd') return [$api.modifyCardPwdByMobile, { password, code }]
  return [$api.modifyCardPwd, { new_password: password, old_password: passwordDigest(form.originPwd) }]
}
