import { figureText } from '@/utils/money'

/** A large figure in the room of four digits. */
export function bigNumberFormatter(value?: number | string | null) {
  const text = figureText(value)
  const whole = text.split('.')[0]!
  if (whole.length >= 8) return '富豪'
  return whole.length >= 5 ? `${whole.slice(0, -4)}w+` : text
}

export const sheetsFormatter = (count?: number) => (Number(count) > 99 ? '99+' : figureText(count))
