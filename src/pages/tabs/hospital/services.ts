import type { IconName } from '@/components/control/AppIcon.vue'

export interface ServiceTile {
  title: string
  tips?: string
  icon: IconName
  colour: string
  /** without one, the tile leads into a consultation */
  route?: string
  /** with any doctor, at once */
  kind?: 'fast'
  /** shows only while the app may show paid and in-store features */
  isPaid?: boolean
}

const care = '#19bdab'
const sky = '#4c9df5'
const rose = '#f9715a'
const sun = '#e0a100'

export const mainServices: ServiceTile[] = [
  { title: '免费问诊', tips: '3次免费咨询', icon: 'message', colour: care },
  {
    title: '专家门诊',
    tips: '15大专科专家',
    icon: 'doctor',
    colour: sky,
    route: '/app/onlineInquiries/expertClinicList',
  },
  {
    title: '在线续方',
    tips: '历史处方续购',
    icon: 'prescription',
    colour: rose,
    route: '/app/onlineInquiries/returnVisitEntry',
  },
  { title: '健康商城', tips: '专业宠物正品', icon: 'bag', colour: sun, route: '/pages/tabs/mall' },
]

const moreServices: ServiceTile[] = [
  {
    title: '家庭医生',
    tips: '9.9起',
    icon: 'stethoscope',
    colour: care,
    route: '/app/pet/home-doctor/introduce/index',
    isPaid: true,
  },
  { title: '快速问诊', icon: 'flash', colour: rose, kind: 'fast' },
  { title: '健康工具', icon: 'thermometer', colour: sky, route: '/views/topic/index?id=4603' },
  { title: '健康会员', icon: 'crown', colour: sun, route: '/pages/tabs/member', isPaid: true },
  { title: '健康任务', icon: 'medal', colour: care, route: '/app/center/member-center/daily-task/index' },
]

/** The switch is on for every number but 0. */
export const shownServices = (globalSwitch: number | string) =>
  Number(globalSwitch) ? moreServices : moreServices.filter(({ isPaid }) => !isPaid)
