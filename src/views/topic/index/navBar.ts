import type { Topic } from '@/components/wepage/types'

/** The navigation bar as the operators want it. */
export function navBarOf({ isCoverNavigation: isFixed, attributes = {} }: Topic = {}) {
  const ground = isFixed
    ? { bgColor: 'transparent' }
    : {
        bgColor: attributes.navigationBarBackgroundColor || undefined,
        bgImage: attributes.navigationBarBackgroundImage || undefined,
      }
  return { ...ground, isFixed, fontColor: attributes.navigationBarTextStyle || undefined }
}
