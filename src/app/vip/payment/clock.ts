const padded = (count: number) => String(count).padStart(2, '0')

/** What is left, as on a clock: "29:59", and "1:30:00" from an hour on. */
export function clockText(seconds: number) {
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60]
  return `${hours ? `${hours}:` : ''}${padded(minutes)}:${padded(seconds % 60)}`
}
