import type { HosInfo } from '@/utils/services/hospitals'

/** Whether a hospital is closed for the time being, whatever its hours are. */
export const isPaused = ({ hospitalStatus }: Pick<HosInfo, 'hospitalStatus'>) => String(hospitalStatus) === '2'

/** "09:00-21:00", or all day where no hours are recorded. */
export function openingText({ hospitalOpeningHours, hospitalCloseingHours }: Partial<HosInfo>) {
  if (!hospitalOpeningHours || !hospitalCloseingHours) return '全天'
  return `${hospitalOpeningHours.slice(0, 5)}-${hospitalCloseingHours.slice(0, 5)}`
}
