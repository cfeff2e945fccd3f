import type { Plugin } from 'postcss'

/** Turns the layout unit `rpx` (750 to the width of the phone) into root ems; one rem is 100rpx. */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(/(-?[\d.]+)rpx\b/g, (_, size) => `${Number(size) / 100}rem`)
    },
  }
}
