import { dateText } from '@/utils/dates'

/** "2026.09.01-2026.09.30" as "09.01-09.30". */
export const periodText = (dates = '') =>
  dates
    .split('-')
    .map(date => dateText(date.replaceAll('.', '-'), 'MM.DD'))
    .filter(Boolean)
    .join('-')
