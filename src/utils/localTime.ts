/**
 * Now, on the phone's clock, as "YYYY-MM-DD HH:mm:ss". It stands apart from `dates.ts` since the start of the app needs
 * it, which does without Day.js.
 */
export function localTime(date = new Date()) {
  const shifted = new Date(date.getTime() - date.getTimezoneOffset() * 60000)
  return shifted.toISOString().slice(0, 19).replace('T', ' ')
}
