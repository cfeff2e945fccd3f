/* The widgets that operators lay out pages with, in the form in which the gateway keeps them. */

type Styles = Record<string, string | number>

export interface Widget {
  compName: string
  uuid: string
  styles?: Styles
  attributes?: Record<string, unknown>
  children?: Widget[]
  [setting: string]: unknown
}

export interface Link {
  type: 'name' | 'mp' | 'web' | 'image' | 'mpo' | 'video'
  url?: string
  query?: Record<string, string | number>
  appId?: string
}

/** Colours for small words that are still easy to read: those that lead on, and those that step back. */
export const ACCENT = '#9a5b00'
export const QUIET = '#6f6f6f'

let count = 0
export const widget = (compName: string, rest: Omit<Widget, 'compName' | 'uuid'> = {}): Widget => ({
  compName,
  uuid: `w${(++count).toString(36)}`,
  ...rest,
})

export const page = (url: string): Link => ({ type: 'mp', url })
export const topic = (id: number): Link => ({ type: 'name', url: 'MicroPage', query: { id } })
export const picture = (kind: string, name: string, size?: [number, number]) =>
  `/sandbox-picture/${kind}/${name}${size ? `@${size.join('x')}` : ''}.png`

export const view = (styles: Styles, children: Widget[], link?: Link) =>
  widget('MpView', { styles, attributes: { link }, children })

export const text = (words: string, styles: Styles = {}, link?: Link) =>
  widget('MpText', { styles, attributes: { text: words, link } })

/** A text in a box of its own, since texts keep no distance above and below. */
export const line = (words: string, look: Styles, box: Styles) => view(box, [text(words, look)])

export const image = (src: string, size: [number, number], styles: Styles = {}, link?: Link) =>
  widget('MpImage', { styles: { width: size[0], height: size[1], ...styles }, attributes: { src, link } })

export const richText = (content: string, styles: Styles = {}) =>
  widget('MpRichText', { styles, attributes: { content } })

/** A white card. */
export const card = (children: Widget[], styles: Styles = {}, link?: Link) =>
  view({ margin: '0 24rpx 24rpx', padding: 24, backgroundColor: '#fff', borderRadius: 24, ...styles }, children, link)

/** What a part of the page is called, with a way to more of it. */
export const heading = (title: string, more?: Link, note = '更多 ›') =>
  view({ display: 'flex', justifyContent: 'space-between', alignItems: 'baseline', margin: '12rpx 24rpx 20rpx' }, [
    text(title, { fontSize: 34, fontWeight: 600, color: '#0e0e0e' }),
    ...(more ? [text(note, { fontSize: 24, color: QUIET }, more)] : []),
  ])

/** A coloured field with a few words and a picture. */
export const field = (
  title: string,
  note: string,
  icon: string,
  ground: string,
  size: number,
  link: Link,
  styles = {},
) =>
  view(
    { width: 343, padding: 24, borderRadius: 24, backgroundImage: `linear-gradient(135deg, ${ground})`, ...styles },
    [
      view({ flex: 1 }, [
        text(title, { fontSize: 30, fontWeight: 600, color: '#0e0e0e' }),
        text(note, { fontSize: 22, color: '#5b5b5b' }),
      ]),
      view({ textAlign: 'right' }, [image(picture('icon', icon, [160, 160]), [size, size])]),
    ],
    link,
  )
