import DOMPurify from 'dompurify'

/*
 * HTML that servers and other users wrote is reduced to text and pictures: it can neither run code nor cover the app.
 */

/** Style properties that the HTML may use. None of them can move an element out of its place. */
const ALLOWED_STYLES =
  /^(color|background-color|font(-size|-weight|-style|-family)?|line-height|letter-spacing|text-(align|decoration|indent|transform)|white-space|word-break|vertical-align|list-style(-type)?|display|float|clear|width|height|padding(-\w+)?|margin(-\w+)?|border(-[\w-]+)?|box-sizing|opacity)$/

function removeOtherStyles(style: CSSStyleDeclaration) {
  for (const name of Array.from(style)) {
    const value = style.getPropertyValue(name)
    if (!ALLOWED_STYLES.test(name) || /url\(|expression|-\d/i.test(value)) style.removeProperty(name)
  }
}

const isWebAddress = (address: string) => /^https?:\/\//i.test(address.trim())

DOMPurify.addHook('afterSanitizeAttributes', element => {
  if (element.hasAttribute('style')) removeOtherStyles((element as HTMLElement).style)
  if (element.tagName === 'A' && !isWebAddress(element.getAttribute('href') ?? '')) element.removeAttribute('href')
  if (element.tagName === 'IMG') {
    // the picture takes its own proportions within the width that there is
    for (const name of ['width', 'height']) {
      element.removeAttribute(name)
      ;(element as HTMLElement).style.removeProperty(name)
    }
    element.setAttribute('loading', 'lazy')
    // without a text of its own it would be read out by its address
    if (!element.getAttribute('alt')) element.setAttribute('alt', '图片')
  }
})

/** HTML without scripts, forms, frames and handlers, whose links lead to web addresses only. */
export function sanitise(html: string): string {
  return DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: [
      'style',
      'form',
      'input',
      'button',
      'textarea',
      'select',
      'dialog',
      'audio',
      'video',
      'source',
      'track',
    ],
    // names and classes could clash with those of the app
    FORBID_ATTR: [
      'class',
      'id',
      'name',
      'srcset',
      'sizes',
      'background',
      'popover',
      'popovertarget',
      'tabindex',
      'target',
    ],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
}
