/**
 * Hospitals, shops and services are in China: a time that they write without a zone is China's, and so is every day and
 * hour that the app shows, wherever the phone is. In ms.
 */
export const CHINA_OFFSET = 8 * 3600_000

/**
 * Now, by the clocks in China, as "YYYY-MM-DD HH:mm:ss". It stands apart from `dates.ts` since the start of the app needs
 * it, which does without Day.js.
 */
export const localTime = (date = new Date()) =>
  new Date(date.getTime() + CHINA_OFFSET).toISOString().slice(0, 19).replace('T', ' ')
