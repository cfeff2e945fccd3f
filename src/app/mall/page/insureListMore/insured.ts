import { checkMobile } from '@/utils/validate'
import { isIdCard, policyHolder } from '../insureList/contact'

/** What an insurer has to know about a person whose home is insured as well. */
export interface Insured {
  from_name: string
  from_sn: string
  name: string
  idcard: string
  /** a country */
  nationa: string
  phone: string
  profession: string
  address: string
  email: string
  home_address: string
  /** province, city and district */
  city: string
  home_city: string
  type: number
  /** until when the document is valid; 0 if unlimited */
  idcard_enddate?: string | 0
}

export const emptyInsured = (): Insured => ({
  ...policyHolder,
  name: '',
  idcard: '',
  nationa: '',
  phone: '',
  profession: '',
  address: '',
  email: '',
  home_address: '',
  city: '',
  home_city: '',
  type: 1,
})

export const professions = [
  '一般职业',
  '制造业',
  '餐旅业',
  '建筑工程业',
  '医疗保健业',
  '新闻娱乐业',
  '公共事业',
  '教育机构',
  '无业人员',
]

const required: [field: keyof Insured, message: string][] = [
  ['name', '请输入姓名'],
  ['idcard', '请输入身份证件号'],
  ['nationa', '请选择国籍'],
  ['phone', '请输入手机号码'],
  ['profession', '请选择职业'],
  ['address', '请输入详细地址'],
  ['home_address', '请输入房屋详细地址'],
  ['city', '请选择城市'],
  ['home_city', '请选择房屋城市'],
]

/** What is wrong with the form; empty if it is complete. */
export function validateInsured(form: Insured, isUnlimited: boolean) {
  const missing = required.find(([field]) => !String(form[field] ?? '').trim())
  if (missing) return missing[1]
  if (!checkMobile(form.phone)) return '请填写正确的手机号码'
  if (!isIdCard(form.idcard)) return '请填写正确的证件号码'
  return isUnlimited || form.idcard_enddate ? '' : '请选择证件有效期'
}
