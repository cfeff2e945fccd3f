import type { IconName } from '@/components/control/AppIcon.vue'
import type { PointsOrder } from '@/utils/services/points'

export const SHIPPED = 30
export const COMPLETED = 40
const UNUSED = 21
const USED = 41

/** States that the list names differently from the service. */
const captions: Record<number, string | undefined> = {
  [UNUSED]: '待使用',
  [USED]: '已使用',
  42: '已过期',
  51: '已过期',
}

export const captionOf = ({ state = 0, state_text = '' }: PointsOrder) => captions[state] ?? state_text
export const isUsed = ({ state }: PointsOrder) => state === USED
/** How the label of a state looks. */
export function toneOf({ state }: PointsOrder) {
  if (state === UNUSED) return 'due'
  return state === 20 || state === SHIPPED ? 'going' : undefined
}

const pictures: Record<number, IconName | undefined> = {
  20: 'package',
  [UNUSED]: 'package',
  [SHIPPED]: 'truck',
  [COMPLETED]: 'check-circle',
  [USED]: 'check-circle',
  42: 'close-circle',
  50: 'close-circle',
  51: 'close-circle',
}
export const pictureOf = ({ state = 0 }: PointsOrder) => pictures[state]
