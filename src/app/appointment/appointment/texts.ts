import type { BookingProject } from './services'

export const groomingProjects: BookingProject[] = [
  { id: 15, name: '洗浴' },
  { id: 17, name: 'SPA' },
  { id: 21, name: '美容' },
  { id: 25, name: '贴心服务' },
]

export const STERILISATION = 31

export interface Notice {
  title: string
  lines: { text: string; strong?: string; rest?: string }[]
  /** offers to call the hospital */
  canCall?: boolean
}

const lines = (...texts: string[]) => texts.map(text => ({ text }))

export const bookingNotice: Notice = {
  title: '预约说明',
  lines: lines(
    '1、门店将在24小时内确认您的预约，确认后可直接到店就诊，如需门店尽快确认可拨打门店电话沟通',
    '2、预约挂号需提前支付挂号费（不含医生诊费）',
    '3、点击确认预约后，请在15分钟内完成支付，过期未支付自动取消预约单',
    '4、距到店前3小时可以取消预约，取消后挂号费自动退回账户',
    '5、为保证服务质量请您提前30分钟到店，逾期需根据门店实际接待情况排队等候',
    '6、您的实际就诊时间会因取号顺序及医生具体看诊情况做一定调整，给您带来的不便敬请谅解',
  ),
}

export const sterilisationNotice: Notice = {
  title: '绝育预约提示',
  canCall: true,
  lines: [
    ...lines(
      '1、绝育术需提前禁食禁水，到店做术前检查宠物身体情况符合条件即可安排手术',
      '2、绝育手术大约1-2小时，尽量将预约提前，避免无法完成手术',
      '3、到店前可电话联系门店了解术前相关事项与具体到店时间',
    ),
    {
      text: '4、',
      strong: '周六日客流量较大，绝育预约会根据门店实际接待情况调整手术时间',
      rest: '，请提前拨打电话与门店确认后再到店',
    },
  ],
}

export const careNotice: Notice = {
  title: '贴心服务',
  lines: lines('贴心服务包含：剪指甲、磨指甲、拔耳毛、清洁耳朵、清洁肛门腺、剃腹底毛、脚底毛、修建眼周等'),
}
