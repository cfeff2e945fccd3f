import { dateText } from '@/utils/dates'
import type { FieldRule } from '@/utils/validate'

/** The user's own record. What else it holds goes back with it. */
export interface Profile {
  userId?: string
  userName?: string
  userMobile?: string
  userAvatar?: string
  /** 0 undisclosed, 1 male, 2 female */
  userSex?: number
  userBirthday?: string
  firstRaisesPet?: string
  province?: string
  city?: string
  area?: string
}

export const profileOf = (record: Profile): Profile => ({
  ...record,
  userSex: record.userSex == null ? undefined : Number(record.userSex),
  userBirthday: dateText(record.userBirthday),
  firstRaisesPet: dateText(record.firstRaisesPet),
})

/** Province, city and district; older records hold the word "null" where one is missing. */
export const regionText = ({ province, city, area }: Profile) =>
  [province, city, area].filter(part => part && part !== 'null' && part !== 'undefined').join(' ')

/** What must be filled in, in the order of the form. */
export const profileRules: Partial<Record<keyof Profile, string | FieldRule>> = {
  userAvatar: '请上传头像',
  userName: '请填写昵称',
  userSex: { message: '请选择性别', allow: [0] },
  userBirthday: '请选择生日',
  firstRaisesPet: '请选择初次养宠物时间',
}
