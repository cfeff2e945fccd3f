/**
 * A length for an inline style. The build turns `rpx` into relative units in style sheets only; here a bare number
 * counts as rpx, and a text may hold `rpx` lengths.
 */
export function rpx(length: number | string) {
  if (length !== '' && !Number.isNaN(Number(length))) return `${Number(length) / 100}rem`
  return String(length).replace(/(-?[\d.]+)rpx\b/g, (_, size) => `${Number(size) / 100}rem`)
}
