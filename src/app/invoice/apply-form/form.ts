import { checkMobile } from '@/utils/validate'
import { isMailAddress } from '../invoices'

export const PERSON = 1
export const COMPANY = 2
/** Whom the invoice is made out to. */
export type TitleKind = typeof PERSON | typeof COMPANY

type FieldName =
  'mobile' | 'email' | 'company_name' | 'identify_number' | 'bank_name' | 'bank_number' | 'company_address'
export type InvoiceForm = { [Name in FieldName]?: string }

interface Rule {
  /** must not be empty, and says so */
  missing?: string
  fits?: (text: string) => boolean
  wrong?: string
}
export interface Field {
  name: FieldName
  label: string
  placeholder: string
  max?: number
  only?: 'digits' | 'code'
  inputmode?: 'tel' | 'email'
  rule?: Rule
}

/** Two characters for the registry, six digits for the area, ten for the company; letters like digits do not occur. */
const TAX_NUMBER = /[0-9A-HJ-NPQRTUWXY]{2}\d{6}[0-9A-HJ-NPQRTUWXY]{10}/
const TELEPHONE = /(\d{4}-)?\d{6,8}/

const mail: Field = {
  name: 'email',
  label: '电子邮箱',
  placeholder: '请输入电子邮箱',
  inputmode: 'email',
  rule: { missing: '请输入电子邮箱', fits: isMailAddress, wrong: '请填写正确的邮箱' },
}
const optional = (name: FieldName, label: string): Field => ({ name, label, placeholder: '选填' })

/** The fields of each kind, in groups. */
export const fields: Record<TitleKind, Field[][]> = {
  [PERSON]: [
    [
      {
        name: 'mobile',
        label: '手机号码',
        placeholder: '请输入联系人手机号',
        max: 11,
        only: 'digits',
        rule: { missing: '请输入联系人手机号', fits: checkMobile, wrong: '请填写正确的手机号码' },
      },
      mail,
    ],
  ],
  [COMPANY]: [
    [
      {
        name: 'company_name',
        label: '企业名称',
        placeholder: '请输入企业名称',
        rule: { missing: '请输入企业名称' },
      },
      {
        name: 'identify_number',
        label: '识别号',
        placeholder: '请填写纳税人识别号',
        only: 'code',
        rule: {
          missing: '请输入纳税人识别号',
          fits: text => TAX_NUMBER.test(text),
          wrong: '请填写正确的纳税人识别号',
        },
      },
      mail,
    ],
    [optional('bank_name', '开户银行'), optional('bank_number', '银行卡号')],
    [
      {
        ...optional('mobile', '企业电话'),
        inputmode: 'tel',
        rule: { fits: text => TELEPHONE.test(text), wrong: '请填写正确的电话号码' },
      },
      optional('company_address', '企业地址'),
    ],
  ],
}

/** What is wrong with a field, or an empty text. An optional field may be empty. */
export function validateInvoiceField({ rule }: Field, typed = '') {
  const text = typed.trim()
  if (!text) return rule?.missing ?? ''
  return rule?.fits && !rule.fits(text) ? rule.wrong! : ''
}

/** An empty form of a kind. */
export const emptyForm = (kind: TitleKind): InvoiceForm =>
  Object.fromEntries(fields[kind].flat().map(({ name }) => [name, '']))

/** The form without what a company filled in. What the user has typed themselves stays. */
export function withoutCompany(form: InvoiceForm, company: InvoiceForm): InvoiceForm {
  const fields = Object.entries(form) as [FieldName, string][]
  return Object.fromEntries(fields.map(([name, text]) => [name, text && text === company[name] ? '' : text]))
}
