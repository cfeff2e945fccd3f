import type { Reply } from '@/utils/appRequest'
import { readTime } from '@/utils/dates'
import { askForPair } from '@/utils/services/endpoint'
import type { Id } from '@/utils/wire'

/** What the doctors of a package can arrange. */
export const greenServices = [
  { text: '医院预约', value: 1 },
  { text: '手术预约', value: 3 },
  { text: '住院预约', value: 4 },
  { text: '检查预约', value: 5 },
]

export interface GreenApplication {
  /** 1 answered, 2 waiting */
  deal_status: number
  apply_type: number
  apply_address?: string
  apply_wish_hospital_name?: string
  apply_wish_date?: string
  apply_desc?: string
  /** addresses, separated by commas */
  apply_img?: string
  reply_content?: string
  pet_name?: string
  pet_kind_of?: string
  pet_variety?: string
  pet_sex?: number
  pet_neutering?: number
  pet_age?: string
}

interface Applied {
  green_channel_id?: Id
}
export const applyForGreen = askForPair<Reply<Applied | null> & Applied>(
  'online',
  'post',
  '/user-api/pack/green_channel/apply',
  { hideError: true },
)
export const getGreenApplication = askForPair<Reply<GreenApplication | null>>(
  'online',
  'get',
  '/user-api/pack/green_channel/detail',
)

export interface GreenForm {
  apply_type: number
  apply_address: string
  apply_wish_hospital_code: string
  /** "YYYY-MM-DD HH:mm" */
  apply_wish_date: string
  apply_desc: string
}

/** The first thing that is wrong with a form; undefined for a valid one. */
export function validateGreenForm(form: GreenForm, now = Date.now()) {
  if (form.apply_wish_date && readTime(form.apply_wish_date) < now) return '请选择当前时间之后的时间'
  if (!form.apply_type) return '请选择申请服务'
  if (!form.apply_address) return '请选择您的地址'
  if (!form.apply_wish_hospital_code) return '请选择期望医院'
  if (!form.apply_wish_date) return '请选择期望时间'
  return form.apply_desc.trim().length < 10 ? '请输入申请描述，不少于10个字' : undefined
}
