import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { figureText } from '@/utils/money'

/* The agreement by which the user pays from their deposit at the hospitals without a check, at one of several levels. */

const TYPE = 1
const ON = 1
const OFF = -1
const customerId = () => useRootStore().userinfo.userId

export interface DepositAgreement {
  protocolType?: number
  protocolCode?: string
  protocolLevel?: string
  /** 1 in force */
  protocolStatus?: number
  /** changes in a month: 0 without a limit, -1 none */
  monthSignedTimes?: number
  /** what is left of them */
  surplusSignedTimes?: number
}
export interface DepositLevel {
  levelName: string
  levelCode: string
  value: Id
  protocolType: number
}
interface Template {
  monthSignedTimes?: number
  templateContent?: string
}
export interface DepositChange {
  operateType?: number
  occurTime?: string
  title?: string
  desc?: string
}

type ListReply<Row> = GatewayReply<Row[] | null>

export const getLevels = () => $http.post<ListReply<DepositLevel>>($api.depositAgreementLv, { protocolType: TYPE })
export const getTemplate = () =>
  $http.post<ListReply<Template>>($api.depositAgreementHtml, { protocolType: TYPE }, { hideError: true })
export const getChanges = () =>
  $http.post<ListReply<DepositChange>>($api.depositAgreementSetLog, { customerId: customerId(), source: 1 })

/** The user's agreement. For users who never signed one it has no code, and the allowance of the template. */
export async function getAgreement(): Promise<DepositAgreement | undefined> {
  const query = { customerId: customerId(), protocolType: TYPE, source: 1 }
  const { result } = await $http.post<ListReply<DepositAgreement>>($api.userDepositAgreement, query)
  const own = result?.find(({ protocolType }) => Number(protocolType) === TYPE)
  if (own) return own
  const [template] = (await getTemplate()).result ?? []
  const times = template?.monthSignedTimes
  return template && { protocolCode: '', protocolLevel: '', monthSignedTimes: times, surplusSignedTimes: times }
}

export const isInForce = ({ protocolStatus }: DepositAgreement) => Number(protocolStatus) === ON

/** How often the agreement can change in a month, and how often it still can in this one. */
export function allowanceText({ monthSignedTimes, surplusSignedTimes = 0 }: DepositAgreement) {
  const isUnlimited = monthSignedTimes === 0
  const total = isUnlimited ? '无限' : figureText(monthSignedTimes && Math.max(0, monthSignedTimes))
  const left = isUnlimited ? '无限' : Math.max(0, surplusSignedTimes)
  return `每个月有${total}次修改机会，您本月最多还能修改${left}次。`
}

/** Why the agreement cannot change this month, or nothing. */
export function limitOf({ monthSignedTimes = 0, surplusSignedTimes = 0 }: DepositAgreement) {
  if (monthSignedTimes === -1) return '免验证设置暂时不能修改'
  if (monthSignedTimes === 0 || surplusSignedTimes > 0) return ''
  return `每个月只能修改${monthSignedTimes}次哟！本月已经修改${monthSignedTimes - surplusSignedTimes}次，下月再来吧~`
}

function update({ protocolCode }: DepositAgreement, protocolStatus: number, protocolLevelCode?: string) {
  const change = { protocolCode, protocolStatus, protocolLevelCode, operateType: 2, source: 1 }
  return $http.post<unknown>($api.depositAgreementUpdate, change, { hideError: true })
}
export const switchOff = (agreement: DepositAgreement) => update(agreement, OFF, agreement.protocolLevel)
export const switchOn = (agreement: DepositAgreement, { levelCode }: DepositLevel) => update(agreement, ON, levelCode)

export function signAt({ protocolType, levelCode }: DepositLevel) {
  const signature = {
    customerId: customerId(),
    protocolType,
    protocolStatus: ON,
    protocolLevelCode: levelCode,
    source: 1,
  }
  return $http.post<unknown>($api.depositAgreementCreate, signature, { hideError: true })
}
