/** The button whose tap is being handled. */
let tapped: Element | null = null

document.addEventListener(
  'click',
  ({ target }) => {
    tapped = (target as Element).closest('button, [role="button"]')
    setTimeout(() => (tapped = null))
  },
  { capture: true },
)

/**
 * Lets the tapped button show that its work is under way, until the returned function is called. The styles leave
 * buttons alone that show it in their own way and say so by `aria-busy`.
 */
export function holdTappedButton() {
  const button = tapped
  button?.setAttribute('data-busy', '')
  return () => button?.removeAttribute('data-busy')
}
