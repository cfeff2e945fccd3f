import { type PageQuery, parseQueryText } from '@/platform/pages'

/** A form as the services of the hospitals read it: a deep copy whose keys are written in snake case. */
export function underline(value: object): Record<string, unknown>
export function underline(value: unknown): unknown
export function underline(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(item => underline(item))
  if (Object.prototype.toString.call(value) !== '[object Object]') return value
  return Object.fromEntries(
    Object.entries(value as object).map(([key, item]) => [
      key.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`).replace(/^_/, ''),
      underline(item),
    ]),
  )
}

/** The beginning of a text, followed by "..." when something is missing. */
export function sliceText<Text extends string | null | undefined>(text: Text, max = 10): Text | string {
  const characters = Array.from<string>(text ?? '')
  return characters.length > max ? `${characters.slice(0, max).join('')}...` : text
}

const emoji = new RegExp(
  [
    '[\\uD83C-\\uD83E][\\uDC00-\\uDFFF][\\u200D\\uFE0F]?',
    '[\\d*#]\\uFE0F?\\u20E3',
    '[\\u203C-\\u3299]\\uFE0F\\u200D?',
    // without the numerals and dashes that stand among them: Ⅱ期3栋②单元, 3−501
    '[\\u2122-\\u214F\\u2190-\\u21FF\\u2300-\\u245F\\u2580-\\u2B55\\u303D\\u3030\\u00A9\\u00AE]',
  ].join('|'),
  'g',
)

export const withoutEmoji = (text: string) => text.replace(emoji, '')

/** A search word without emoji and wide spaces, with which no service finds anything. */
export const searchWord = (text: string) => withoutEmoji(text).replaceAll('\u3000', '')

/** The digits of a text, wide ones too. Phones fill in their number with the country's code and blanks. */
export function digitsOf(text: string, length?: number) {
  const digits = text.normalize('NFKC').replace(/\D/g, '')
  return (length === 11 ? digits.replace(/^(00)?86(?=1\d{10}$)/, '') : digits).slice(0, length)
}

/** A code as it is meant: without blanks and invisible marks, with wide letters and digits made ordinary ones. */
export const codeOf = (text: string, length?: number) =>
  text
    .normalize('NFKC')
    .replace(/[\s\p{Cf}]/gu, '')
    .slice(0, length)

/** A number with decimals as it is meant: some keyboards write its point as a comma. */
export const decimalOf = (text: string) => text.normalize('NFKC').replace(/[,。]/g, '.')

/** The first three and the last four digits of a phone number, for pages that others may see. */
export const maskPhone = (phone = '') => phone.replace(/^(\d{3})\d{4}(?=\d{4}$)/, '$1****')

/**
 * An area or an address as it is read. A municipality is both province and city, and services name it twice:
 * "北京市 北京市 朝阳区". What is sent keeps that form.
 */
export const readableAddress = (...parts: (string | undefined)[]) =>
  parts
    .filter(Boolean)
    .join(' ')
    .replace(/^(北京|天津|上海|重庆)市?\s*\1市/, '$1市')

/** A code in groups of four, easier to read out: "8800 0123 4567". */
export const inGroups = (code = '') => code.replace(/\s/g, '').replace(/.{4}(?=.)/g, '$& ')

/**
 * The longest id that a link may leave on the phone. It is sent with many later calls, and services refuse those that are
 * too long.
 */
export const LONGEST_ID = 500

/**
 * A value of a page's query without its percent codes. A value that is not encoded, or badly, stays as it is, or
 * becomes `broken`: `decoded(query.weburl, '')`.
 */
export function decoded(text = '', broken = text) {
  try {
    return decodeURIComponent(text)
  } catch {
    return broken
  }
}

/** The text of the scanned code that opened a page. Some codes are encoded twice; a broken one counts as none. */
const sceneText = ({ scene }: PageQuery) => decoded(decoded(scene, ''))

/**
 * The values in that text, separated by "," ";" or "&": `const [order_id = ''] = sceneOf(query)`. Each keeps its place,
 * also behind an empty one.
 */
export function sceneOf(query: PageQuery): string[] {
  const text = sceneText(query)
  return text ? text.split(/[,;&]/) : []
}

/** The values by name, for codes whose text is a query such as "id=12&from=3". */
export const sceneFields = (query: PageQuery): PageQuery => parseQueryText(sceneText(query))
