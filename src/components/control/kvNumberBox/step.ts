const decimals = (value: number) => String(value).split('.')[1]?.length ?? 0

/** Adds a step to an amount, or takes it away; with decimals too the result is exact. */
export function stepped(value: number, step: number) {
  const scale = 10 ** Math.max(decimals(value), decimals(step))
  return (Math.round(value * scale) + Math.round(step * scale)) / scale
}
