/**
 * Colours of a navigation bar that is part of the page's top and turns into a white bar of its own as the page scrolls.
 */
export function barColors(scrollTop: number, ground: string) {
  if (scrollTop < 10) return { bgColor: ground, fontColor: '#0e0e0e' }
  const opacity = Math.min(1, scrollTop / 50)
  return { bgColor: `rgba(255,255,255,${opacity})`, fontColor: `rgba(0,0,0,${opacity})` }
}
