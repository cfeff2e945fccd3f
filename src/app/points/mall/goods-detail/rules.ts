import { dateText } from '@/utils/dates'
import type { PointsGoods } from '@/utils/services/points'

const ANY_LEVEL = [0, 1, 2, 3, 4, 5, 6, 7, 8]

function countRule({ is_limit, limit_num = 0 }: PointsGoods) {
  if (is_limit === 0) return '不限制'
  return limit_num > 0 ? `每人最多兑换${limit_num}个` : '-'
}

function timeRule({ start_time, end_time }: PointsGoods) {
  return start_time && end_time ? `${dateText(start_time)}—${dateText(end_time)}` : '不限制'
}

/** Consecutive levels are written as the first and the last one. */
function levelRule({ limit_mgrade, user_level_ids }: PointsGoods) {
  if (limit_mgrade === 0) return '不限制'
  const given = limit_mgrade === 1 && !user_level_ids?.length ? ANY_LEVEL : user_level_ids
  if (!Array.isArray(given) || !given.length) return ''
  const levels = [...new Set(given)].sort((a, b) => a - b)
  const names = levels.map(level => `VIP${level}`)
  const hasGap = levels.some((level, index) => index > 0 && level - levels[index - 1]! > 1)
  const text = hasGap ? names.join('/') : [...new Set([names[0], names.at(-1)])].join('-')
  return `${text}可兑换`
}

/** The limits of an exchange: how many pieces, when, and for which levels. */
export const rulesOf = (goods: PointsGoods): [title: string, text: string][] => [
  ['兑换数量', countRule(goods)],
  ['兑换时间', timeRule(goods)],
  ['兑换对象', levelRule(goods)],
]
