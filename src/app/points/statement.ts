import type { PointsStatement } from '@/utils/services/points'

/** "1200分将在2026.12.31到期"; empty when no points expire or their day is unknown. */
export function expiryText({
  integral_expired_total: count,
  integral_expired_date: date = '',
}: Partial<PointsStatement> = {}) {
  const day = /^\d{4}-\d\d-\d\d/.exec(date)?.[0].replaceAll('-', '.')
  return count && day ? `${count}分将在${day}到期` : ''
}
