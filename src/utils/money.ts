/*
 * Amounts come as numbers or as texts, in yuan or in whole fen. Everything here computes on their decimal text,
 * so that 1.005 rounds to 1.01 and 19.99 yuan are 1999 fen.
 */

/** Stands for a figure that is not known. A balance that could not be loaded is not 0. */
const UNKNOWN = '–'

type Amount = number | string | null | undefined
type Rounding = 'round' | 'floor' | 'ceil'

/** units × 10^-scale */
interface Decimal {
  units: bigint
  scale: number
}
const zero: Decimal = { units: 0n, scale: 0 }

const power = (exponent: number) => 10n ** BigInt(exponent)

function decimal(value: Amount): Decimal | undefined {
  let text = String(value ?? '').trim()
  if (/e/i.test(text)) text = String(Number(text))
  const [, sign, whole, decimals = '', exponent = '0'] = /^([+-]?)(\d*)\.?(\d*)(?:e(.+))?$/.exec(text) ?? []
  if (!whole && !decimals) return undefined
  const units = BigInt(`${sign}${whole}${decimals}`)
  const scale = decimals.length - Number(exponent)
  return scale < 0 ? { units: units * power(-scale), scale: 0 } : { units, scale }
}

/** "round" takes a half away from zero, "floor" drops the rest. */
function toScale({ units, scale }: Decimal, digits: number, rounding: Rounding = 'round') {
  if (scale <= digits) return units * power(digits - scale)
  const step = power(scale - digits)
  const kept = units / step
  const rest = units % step
  if (rounding === 'floor') return kept
  if (rounding === 'ceil') return rest > 0n ? kept + 1n : kept
  if (rest < 0n) return -rest * 2n >= step ? kept - 1n : kept
  return rest * 2n >= step ? kept + 1n : kept
}

function write(units: bigint, digits: number) {
  const [sign, size] = units < 0n ? ['-', -units] : ['', units]
  const text = String(size).padStart(digits + 1, '0')
  return sign + (digits > 0 ? `${text.slice(0, -digits)}.${text.slice(-digits)}` : text)
}
const toNumber = ({ units, scale }: Decimal) => Number(write(units, scale))

/** Rounds to a text with exactly that many decimals, or to a number; "–" for what is no number. */
export function doFixed(value: Amount, digits?: number, mode?: Rounding, asNumber?: false): string
export function doFixed(value: Amount, digits: number, mode: Rounding, asNumber: true): number | typeof UNKNOWN
export function doFixed(value: Amount, digits = 2, mode: Rounding = 'round', asNumber = false) {
  const amount = decimal(value)
  if (!amount) return UNKNOWN
  const text = write(toScale(amount, digits, mode), digits)
  return asNumber ? Number(text) : text
}

/** A figure as a service sends it, a count for example; "–" as long as it is missing. */
export const figureText = (value: Amount) => (decimal(value) ? String(value) : UNKNOWN)

/** Rounded without trailing zeros; with `plus` an amount above 0 begins with "+". */
export function formatAmount(value: Amount, digits = 2, plus = false): number | string {
  const amount = doFixed(value, digits, 'round', true)
  return plus && Number(amount) > 0 ? `+${amount}` : amount
}

export const fen2yuan = (fen: Amount) => {
  const { units, scale } = decimal(fen) ?? zero
  return toNumber({ units: toScale({ units, scale: scale + 2 }, 2), scale: 2 })
}

/** Whole fen of an amount in yuan. */
export const yuan2fen = (yuan: Amount) => Number(toScale(decimal(yuan) ?? zero, 2))

/** A price in fen as a text in yuan: 1250 is "12.50". */
export function fenText(fen: Amount) {
  const amount = decimal(fen)
  return amount ? write(toScale({ ...amount, scale: amount.scale + 2 }, 2), 2) : UNKNOWN
}

/** A price in yuan as a text with two decimals. */
export const yuanText = (yuan: Amount) => doFixed(yuan)

/** a + b without the errors of binary fractions; what is no number counts as 0. */
export function kvAdd(a: Amount, b: Amount) {
  const [x, y] = [decimal(a) ?? zero, decimal(b) ?? zero]
  const scale = Math.max(x.scale, y.scale)
  return toNumber({ units: toScale(x, scale) + toScale(y, scale), scale })
}

/** a − b without the errors of binary fractions; what is no number counts as 0. */
export function kvSub(a: Amount, b: Amount) {
  const [x, y] = [decimal(a) ?? zero, decimal(b) ?? zero]
  const scale = Math.max(x.scale, y.scale)
  return toNumber({ units: toScale(x, scale) - toScale(y, scale), scale })
}

/** a × b without the errors of binary fractions. */
export function kvMultiply(a: Amount, b: Amount) {
  const [x, y] = [decimal(a) ?? zero, decimal(b) ?? zero]
  return toNumber({ units: x.units * y.units, scale: x.scale + y.scale })
}
