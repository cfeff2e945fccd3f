import type { HomeDoctorPackage, HomeDoctorSign, PackService, PackServiceGroup } from './services'

/** What a button of a service does. */
export type ServiceAction = 'record' | 'free' | 'quick' | 'prescription' | 'green'

const actions: Record<number, { text: string; action: ServiceAction } | undefined> = {
  1: { text: '去建档', action: 'record' },
  5: { text: '咨询', action: 'free' },
  6: { text: '问诊', action: 'quick' },
  8: { text: '去使用', action: 'prescription' },
  9: { text: '申请', action: 'green' },
}
const COUPONS = 4
export const IN_PROGRESS = 3

const isSign = (pack: HomeDoctorPackage | HomeDoctorSign): pack is HomeDoctorSign =>
  'sign_status' in pack && pack.sign_status > 0

/** How often a service can still be used; undefined where that is unlimited or not known. */
const usesLeft = ({ is_no_limited, service_freq, service_used_freq = 0 }: PackService) =>
  is_no_limited || service_freq === undefined ? undefined : Math.max(0, service_freq - service_used_freq)

/** " x3次", or nothing where the number is unlimited or not known. */
function countText({ is_no_limited, service_freq = 0, coupons }: PackService, isCoupon: boolean) {
  if (isCoupon) return coupons?.length ? ` x${coupons.length}张` : ''
  return !is_no_limited && service_freq > 0 ? ` x${service_freq}次` : ''
}

/** The services of a group as the panel lists them; only those of a bought package have buttons. */
export function serviceRows(pack: HomeDoctorPackage | HomeDoctorSign, group: PackServiceGroup) {
  const sign = isSign(pack) ? pack : undefined
  const isCoupon = group.service_type === COUPONS
  return (group.services ?? []).map(service => {
    const { service_name = '', service_desc = '', coupons } = service
    const left = usesLeft(service)
    const button = sign && !isCoupon ? actions[service.service_id] : undefined
    return {
      title: `${service_name}${countText(service, isCoupon)}`,
      html: service_desc,
      limit: sign && !isCoupon && left !== undefined ? `剩余${left}次` : '',
      button: button && { ...button, disabled: sign?.sign_status !== IN_PROGRESS || left === 0 },
      coupons: isCoupon ? (coupons ?? []) : [],
    }
  })
}

export const notices: Record<number, string[] | undefined> = {
  3: [
    '1、受宠主所处位置、医院覆盖范围、医院营业时间、医院服务内容限制，您的申请可能不能兑现；',
    '2、服务包费用仅包含订单所涉及的线上服务项目。如产生线下费用，如挂号费、就诊费、检验检查费、药品费、手术费、住院费等等，需要另行支付；',
    '3、服务申请成功，请留意微信/短信通知。',
  ],
  4: [
    '1、券仅限当前账号使用，且仅可领取1次；',
    '2、商城券仅限Tavro宠物小程序/App-线上商城使用；门店券仅限Korvel旗下自营医院线下使用；',
    '3、请注意券使用限制及有效期，领取后请尽快使用。',
  ],
}
