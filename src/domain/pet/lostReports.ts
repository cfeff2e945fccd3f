import type { Pet } from '@/store/types'
import { $api } from '@/utils/api'
import type { GatewayReply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import { maskPhone } from '@/utils/text'
import { validateField } from '@/utils/validate'
import type { Id } from '@/utils/wire'

/** Where and when a pet was lost, and whom its finder may call. */
export interface LostReport {
  petId: string
  faceId: string
  /** YYYY-MM-DD; the service may add a time */
  lostTime: string
  /** name and code of a city */
  lostSite: string
  lostSiteCode: string
  linkMan: string
  linkPhone: string
}

/** What is wrong with the contact; undefined for a valid one. */
export const validateContact = (contact: Pick<LostReport, 'linkMan' | 'linkPhone'>) =>
  validateField(contact, { linkMan: '请填写用户姓名', linkPhone: '请填写手机号' }, false) ??
  (/^1[3-9]\d{9}$/.test(contact.linkPhone) ? undefined : '请输入正确的手机号码')

export const validateReport = (report: LostReport) =>
  validateField(report, { lostTime: '请选择失踪日期', lostSite: '请选择失踪地点' }, false) ?? validateContact(report)

/** The report as a finder may see it; the service masks it as well. */
export const maskReport = (report: LostReport): LostReport => ({
  ...report,
  linkMan: report.linkMan.replace(/^./u, '*'),
  linkPhone: maskPhone(report.linkPhone),
})

/** A lost pet that looks like the one that was found. */
export interface LostPetMatch {
  petId: string
  petName: string
  petAvatar?: string
  petSex?: number
  /** name of the breed */
  petVariety?: string
  /** 0 to 1 */
  confidence?: Id
}

export interface CityRecord {
  code: string
  areaname: string
}

const quiet = { hideError: true }
export const getProvinceList = askForPair<GatewayReply<CityRecord[] | null>>('main', 'get', $api.getProvinceList)
export const getCityList = askForPair<GatewayReply<CityRecord[] | null>>('main', 'post', $api.getCityList, quiet)
export const getSendLost = askForPair('main', 'post', $api.getSendLost, quiet)
export const getLoseDetail = askForPair<GatewayReply<LostReport | null>>('main', 'post', $api.getLoseDetail)
export const getUpdateInfo = askForPair('main', 'post', $api.getUpdateInfo, quiet)
export const getComesHome = askForPair('main', 'post', $api.getComesHome, quiet)
export const getPetInfoDetail = askForPair<GatewayReply<Pet | null>>('main', 'post', $api.getPetInfoDetail)
export const getPetVerify = askForPair<GatewayReply<LostPetMatch[] | null>>('main', 'post', $api.getPetVerify)
