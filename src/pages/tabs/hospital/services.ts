import type { IconName } from '@/components/AppIcon.vue'

export interface ServiceTile {
  title: string
  tips?: string
  icon: IconName
  tint: 'care' | 'sky' | 'sun' | 'rose'
  /** without one, the tile leads into a consultation */
  route?: string
  /** with any doctor, at once */
  kind?: 'fast'
  /** shows only while the app may show paid and in-store features */
  isPaid?: boolean
}

export const mainServices: ServiceTile[] = [
  { title: '免费问诊', tips: '3次免费咨询', icon: 'message', tint: 'care' },
  {
    title: '专家门诊',
    tips: '15大专科专家',
    icon: 'doctor',
    tint: 'sky',
    route: '/app/onlineInquiries/expertClinicList',
  },
  {
    title: '在线续方',
    tips: '历史处方续购',
    icon: 'prescription',
    tint: 'rose',
    route: '/app/onlineInquiries/returnVisitEntry',
  },
  { title: '健康商城', tips: '专业宠物正品', icon: 'bag', tint: 'sun', route: '/pages/tabs/mall' },
]

const moreServices: ServiceTile[] = [
  {
    title: '家庭医生',
    tips: '9.9起',
    icon: 'stethoscope',
    tint: 'care',
    route: '/app/pet/home-doctor/introduce/index',
    isPaid: true,
  },
  { title: '快速问诊', icon: 'flash', tint: 'rose', kind: 'fast' },
  { title: '健康工具', icon: 'thermometer', tint: 'sky', route: '/views/topic/index?id=4603' },
  { title: '健康会员', icon: 'crown', tint: 'sun', route: '/pages/tabs/member', isPaid: true },
  { title: '健康任务', icon: 'medal', tint: 'care', route: '/app/center/member-center/daily-task/index' },
]

/** The switch is on for every number but 0. */
export const shownServices = (globalSwitch: number | string) =>
  Number(globalSwitch) ? moreServices : moreServices.filter(({ isPaid }) => !isPaid)
