import { dateText, readTime } from '@/utils/dates'

/** An activity that collects love coins. */
export interface CharityActivity {
  id: string | number
  name: string
  description: string
  icon_img: string
  /** backgrounds of the poster and of the shared card */
  poster_img?: string
  share_img?: string
  /** rich text: the project, and how it was carried out */
  detail?: string
  remark?: string
  /** the target in goods: "300袋猫粮" */
  goods_count: string | number
  goods_unit: string
  goods_name: string
  target_coin: number
  /** collected so far, from everybody */
  my_coin: number
  begin_date?: string
  end_date?: string
  /** 1 the target is reached, 2 it ended without, 3 under way */
  complete_status?: number
  user_num?: number
  /** given by the user */
  my_vote_coin?: number
  coin_log_list?: { username: string; num: number; when: string }[] | null
}

/** How much of the target is reached, in percent with up to two decimals; nothing while that is not known. */
export function progressOf({ my_coin, target_coin }: Partial<Pick<CharityActivity, 'my_coin' | 'target_coin'>>) {
  if (my_coin === undefined || target_coin === undefined) return undefined
  const percent = target_coin > 0 ? (my_coin / target_coin) * 100 : 100
  return Math.min(100, Math.round(percent * 100) / 100)
}

const day = 'MM月DD日'

/** Until when an activity runs, or from when. */
export function periodOf({ begin_date, end_date }: Pick<CharityActivity, 'begin_date' | 'end_date'>, now = Date.now()) {
  const begun = !begin_date || now > readTime(begin_date)
  if (!begun) return { begun, label: dateText(begin_date, `${day}开始`) }
  return { begun, label: end_date && !(now > readTime(end_date)) ? dateText(end_date, `${day}截止`) : '' }
}
