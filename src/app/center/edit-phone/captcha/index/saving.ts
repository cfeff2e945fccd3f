import { useRootStore } from '@/store/root'
import { insertBackupMobile, updateMasterMobileApi } from '@/utils/services/account'

/** A new number with what the pages before know of it. */
export interface NumberToSave {
  phone: string
  oldPhone?: string
  /** of the person with the number */
  name?: string
  /** the slot, 1 or 2 */
  flag?: string
  /** "1" when none of the numbers that the hospitals know was right */
  flag2?: string
}

const quiet = { hideError: true }
const userId = () => useRootStore().userinfo.userId

export const saveLoginNumber = ({ phone }: NumberToSave, code: string): Promise<unknown> =>
  updateMasterMobileApi({ userId: userId(), newMobile: phone, code }, quiet)

/** The service reads the code as a number, which would lose the zeros that it begins with: then it goes out as typed. */
export function saveBackupNumber({ phone, oldPhone, name, flag, flag2 }: NumberToSave, code: string): Promise<unknown> {
  const entry = {
    userId: userId(),
    backupName: name,
    newMobile: phone,
    oldMobile: oldPhone,
    code: code.startsWith('0') ? code : Number(code),
    flag: Number(flag) || 1,
    flag2: Number(flag2) || 0,
  }
  return insertBackupMobile(entry, quiet)
}
