import type { IconName } from '@/components/control/AppIcon.vue'
import { envConfig } from '@/config/env'
import { openInsurance } from './insurance'

interface OrderEntry {
  image: IconName
  code: string
  label: string
  isHide: boolean
  BPEvent: string
  url: string
}

/** An article of the official account; a build without one shows a page of the app's own origin. */
const ARTICLE = envConfig.VUE_APP_ARTICLE_URL || '/official-account'
const ORDERS = '/app/mall/page/orderList?isvr='

export const getOrderEntryBtns = (globalSwitch: number): OrderEntry[] => [
  {
    image: 'bag',
    code: 'mallProduct',
    label: '商品订单',
    isHide: false,
    BPEvent: 'my_tab_commodity_click',
    url: `${ORDERS}0`,
  },
  {
    image: 'card',
    code: 'mallVrProduct',
    label: '服务/卡订单',
    isHide: false,
    BPEvent: 'my_tab_service_click',
    url: `${ORDERS}1`,
  },
  {
    image: 'scooter',
    code: 'local',
    label: '同城订单',
    isHide: globalSwitch === 0,
    BPEvent: 'my_tab_cityorder_click',
    url: `${ORDERS}2`,
  },
  {
    image: 'orders',
    code: 'all',
    label: '全部订单',
    isHide: false,
    BPEvent: 'my_tab_allorders_click',
    url: `${ORDERS}0`,
  },
]

export interface ServiceEntry {
  title: string
  /** the page that it opens, unless it has a `handler` */
  url?: string
  handler?: { (): unknown; busy?: boolean }
  needLogin: boolean
  BPEvent: string
  iconImg?: IconName
  /** at the right end of a footer row */
  desc?: string
  hidden?: boolean
}

const own = (title: string, iconImg: IconName, url: string, BPEvent = ''): ServiceEntry => ({
  title,
  iconImg,
  url,
  BPEvent,
  needLogin: true,
})

/** The services of the top row; only the leader of a community group has groups to look after. */
export const getTopServicesList = (isGroupLeader: boolean): ServiceEntry[] => [
  own('我的拼团', 'users', '/app/spellgroup/spellList', 'my_tab_collage_click'),
  own('我的周期购', 'calendar', '/app/center/period', 'my_tab_cycle_click'),
  own('我的预约', 'clock', '/app/center/my-order', 'my_tab_appointment_click'),
  own('我的问诊', 'stethoscope', '/app/onlineInquiries/inquiriesOrder', 'my_tab_inquiry_click'),
  own('家医服务', 'doctor', '/app/pet/home-doctor/home-doctor-list/index', 'my_tab_home_doctor_click'),
  own('我的病历', 'record', '/app/onlineInquiries/historyCaseList'),
  own('积分订单', 'points', '/app/points/center/order', 'my_tab_integral_click'),
  own('门店账单', 'bill', '/app/center/shop-consume-record/index', 'my_tab_mystorebill_click'),
  own('我的公益', 'charity', '/app/center/public-welfare/my-benefit/index', 'my_tab_public_welfare_click'),
  own('数字藏品', 'medal', '/app/activity/nft/my', 'my_tab_nft_click'),
  {
    ...own('团长的团', 'shop', '/app/center/my-community-group/order-list/index', 'my_tab_head_click'),
    hidden: !isGroupLeader,
  },
  { title: '我的医保', iconImg: 'umbrella', handler: openInsurance, needLogin: true, BPEvent: '' },
]

export const getFooterServicesList = (): ServiceEntry[] => [
  { title: '设置', url: '/app/center/my-setting', needLogin: true, BPEvent: 'my_tab_settings_click' },
  {
    title: '公众号',
    desc: '关注公众号',
    url: `/app/webbox/index?weburl=${encodeURIComponent(ARTICLE)}`,
    needLogin: false,
    BPEvent: '',
  },
  {
    title: '帮助中心',
    desc: '联系客服',
    url: '/app/center/help-center/help-center',
    needLogin: true,
    BPEvent: '',
  },
  { title: '关于', desc: '', url: '/views/topic/index?id=5029', needLogin: false, BPEvent: '' },
]
