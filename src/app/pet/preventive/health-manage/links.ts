import type { IconName } from '@/components/control/AppIcon.vue'
import { envConfig } from '@/config/env'
import { openUrl } from '@/utils/gotoUrls'
import { push } from '@/utils/router'

export const recordLinks: { text: string; icon: IconName; path: string }[] = [
  { text: '病历记录', icon: 'record', path: '/app/pet/case-histroy/list' },
  {
    text: '问诊记录',
    icon: 'message',
    path: '/app/onlineInquiries/inquiriesOrder?listType=record&pageBack=true',
  },
  { text: '用药记录', icon: 'pill', path: '/app/onlineInquiries/centerConsultation?pageType=affairs' },
  { text: '预约记录', icon: 'calendar', path: '/app/center/my-order?pageBack=true' },
]

const web = (path: string) => () =>
  push({
    path: '/app/webbox/index',
    query: { weburl: encodeURIComponent(`${envConfig.VUE_APP_QUESTIONNAIRE_HOST}${path}`) },
  })

export const tools: { name: string; icon: IconName; colour: string; open: () => void }[] = [
  { name: '适养评测', icon: 'paw', colour: '#f5a623', open: web('/m/suitbreed') },
  { name: '疾病自诊', icon: 'thermometer', colour: '#fb727a', open: web('/m/choice') },
  { name: '宠物百科', icon: 'book', colour: '#5b9cf5', open: web('/m/wiki') },
  { name: '爪知医学', icon: 'video', colour: '#8e7cf0', open: () => push('/app/pawledge/index') },
  {
    name: '在线问诊',
    icon: 'doctor',
    colour: '#19bdab',
    open: () => openUrl(`outmini://${envConfig.VUE_APP_IHD_APPID}|pages/index/index`),
  },
]
