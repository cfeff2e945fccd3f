import type { GatewayReply } from '@/utils/appRequest'
import { queryBackupMobileListApi } from '@/utils/services/account'
import { useRootStore } from '@/store/root'

interface Slot {
  backupName?: string
  backupMobile?: string
}
/** A number that the user keeps, with its slot. */
export interface BackupNumber extends Slot {
  flag: number
}
/** A number that the hospitals' older system knows of the user. */
export interface StoreNumber {
  backup_name?: string
  backup_cellphone?: string
}
export interface BackupNumbers {
  tavroMap?: Record<string, Slot | null> | null
  zlList?: StoreNumber[] | null
}

export const getBackupNumbers = () =>
  queryBackupMobileListApi<GatewayReply<BackupNumbers | null>>({ userId: useRootStore().userinfo.userId })

export const keptNumbers = ({ tavroMap }: BackupNumbers): BackupNumber[] =>
  Object.entries(tavroMap ?? {})
    .map(([flag, slot]) => ({ ...slot, flag: Number(flag) }))
    .filter(({ backupMobile }) => backupMobile)
    .sort((a, b) => a.flag - b.flag)

/** There are two slots: the other one of the first number, or the first. */
export const freeSlot = ([first]: BackupNumber[]) => (first ? 3 - first.flag : 1)
