/** The identity data, which goes to the service and is stored nowhere. */
export type IdentityField = 'person_name' | 'mobile' | 'id_card'

const MONTH = '(?:0\\d|1[0-2])'
const DAY = '(?:[0-2]\\d|3[01])'

/** Names are Chinese or written in Latin letters, with a dot between their parts. */
const patterns: Record<IdentityField, RegExp> = {
  person_name: /^(?:[A-Za-z+.?·]{2,30}|[一-龥+?·]{2,30})$/,
  mobile: /^1\d{10}$/,
  id_card: new RegExp(`^(?:[1-9]\\d{7}${MONTH}${DAY}\\d{3}|[1-9]\\d{5}[1-9]\\d{3}${MONTH}${DAY}\\d{3}[\\dX])$`),
}

export const fields: { name: IdentityField; label: string; problem: string; only?: 'digits' | 'code'; max?: number }[] =
  [
    { name: 'person_name', label: '姓名', problem: '请输入正确的姓名' },
    { name: 'mobile', label: '手机号', problem: '请输入正确的手机号', only: 'digits', max: 11 },
    { name: 'id_card', label: '身份证', problem: '请输入正确的身份证号', only: 'code', max: 18 },
  ]

export const isValid = (name: IdentityField, text: string) => patterns[name].test(text)
