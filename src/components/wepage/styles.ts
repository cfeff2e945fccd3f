import type { CSSProperties } from 'vue'
import { rpx } from '@/utils/rpx'

type StyleName = keyof CSSProperties

// Groups of styles that widgets draw, for `pickStyles`.
export const spaces = (['padding', 'margin'] as const).flatMap((side): StyleName[] => [
  side,
  `${side}Top`,
  `${side}Right`,
  `${side}Bottom`,
  `${side}Left`,
])
export const place: StyleName[] = ['position', 'zIndex', 'top', 'right', 'bottom', 'left']
export const textLook: StyleName[] = ['fontSize', 'fontStyle', 'fontWeight', 'textDecoration', 'textAlign', 'color']
export const flexbox: StyleName[] = ['display', 'flex', 'flexWrap', 'flexDirection', 'justifyContent', 'alignItems']
export const background: StyleName[] = [
  'backgroundColor',
  'backgroundImage',
  'backgroundSize',
  'backgroundPosition',
  'backgroundRepeat',
]

/** Their numbers are rpx. */
const lengths = new Set<string>([
  ...spaces,
  'width',
  'height',
  'borderRadius',
  'top',
  'right',
  'bottom',
  'left',
  'fontSize',
])

/** What an empty setting means. */
const defaults: CSSProperties = {
  width: 'auto',
  height: 'auto',
  display: 'block',
  position: 'static',
  zIndex: 1,
  fontStyle: 'inherit',
  fontWeight: 'inherit',
  textDecoration: 'inherit',
}

/** Asks the picture's store for a copy of quality 80. */
export function optimizeImage(address = '') {
  const [path = ''] = address.split('?')
  if (!/\.(jpg|png)$/.test(path)) return address
  return `${address}${address.includes('?') ? '&' : '?'}x-oss-process=image/quality,Q_80`
}

/** A background picture as a style. */
export const backgroundOf = (address?: string) => (address ? `url(${JSON.stringify(optimizeImage(address))})` : '')

function transferValue(name: string, value: string | number) {
  // small text stays readable on a narrow phone
  if (name === 'fontSize') return `max(var(--smallest), ${rpx(value)})`
  if (lengths.has(name) || String(value).includes('rpx')) return rpx(value)
  if (name === 'backgroundImage' && /^https?:\/\//.test(String(value))) return backgroundOf(String(value))
  return value
}

/** The styles of a topic or a widget as a browser reads them: numbers are rpx, empty settings take their defaults. */
export function transferStyles(styles: CSSProperties | null = {}): CSSProperties {
  const entries = Object.entries(styles ?? {}).map(([name, value]) => [
    name,
    value === '' ? (defaults[name as keyof CSSProperties] ?? '') : transferValue(name, value),
  ])
  return Object.fromEntries(entries)
}

/** An offset from the lower edge of the page's navigation bar. */
export function underBar(top: CSSProperties['top'] = '') {
  const own = /^-?[\d.]+[a-z%]/.test(String(top)) ? ` + ${top}` : ''
  return `calc(var(--status-bar) + 44px${own})`
}

/** Those of the styles that a widget draws. */
export function pickStyles(styles: CSSProperties, names: readonly StyleName[]): CSSProperties {
  return Object.fromEntries(names.filter(name => name in styles).map(name => [name, styles[name]]))
}
