export interface Color {
  red: number
  green: number
  blue: number
  /** 0 to 1 */
  alpha: number
}

/** Reads "transparent" and hex colours of 3, 4, 6 or 8 digits, with or without "#". */
export function hexRgb(hex: string): Color {
  if (hex === 'transparent') return { red: 0, green: 0, blue: 0, alpha: 0 }
  const digits = typeof hex === 'string' && /^#?([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.exec(hex)?.[1]
  if (!digits) throw new TypeError('Expected a valid hex string')
  const pairs = digits.length < 6 ? [...digits].map(digit => digit + digit) : digits.match(/../g)!
  const [red, green, blue, alpha] = pairs.map(pair => parseInt(pair, 16)) as [number, number, number, number?]
  return { red, green, blue, alpha: alpha === undefined ? 1 : alpha / 255 }
}

const rgba = ({ red, green, blue }: Color, alpha: number) => `rgba(${red},${green},${blue},${alpha})`

/**
 * The colour at each distance between two colours. From transparent, the end colour fades in evenly; any other start
 * colour fades out over the first half, and the end colour fades in over the second.
 */
export function colorFade(from: string, to: string, length: number) {
  const start = hexRgb(from)
  const end = hexRgb(to)
  const half = length / 2
  return (distance: number) => {
    if (from === 'transparent') return rgba(end, distance / length)
    return distance > half ? rgba(end, distance / half - 1) : rgba(start, 1 - distance / half)
  }
}

/**
 * The colour without its transparency, for icons that must stay visible while the text fades; transparent is `ground`.
 */
export const opaque = (color: string, ground: string) =>
  color === 'transparent' ? ground : color.replace(/^rgba\((.+),[^,]+\)$/, 'rgb($1)')
