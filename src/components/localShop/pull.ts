import { onScopeDispose, type ShallowRef, shallowRef } from 'vue'

type Step = 1 | -1
interface Pull {
  /** A pull beyond this end means something now. */
  allowed: (step: Step) => boolean
  /** Goes on beyond the end; false when nothing is there. */
  turn: (step: Step) => Promise<unknown> | false
}

/** How far, in px, a column is pulled before letting go turns to what stands above or below. */
const FAR = { [-1]: 45, [1]: 100 }
/** Less is no pull but an unsteady finger. */
const NEAR = 8

const limited = (box: HTMLElement) => Math.max(0, Math.min(box.scrollTop, box.scrollHeight - box.clientHeight))

/**
 * Turns on when a scrolling column is pulled beyond its end. A finger that moves the column or the page does not pull,
 * or whoever scrolls with a long swipe would be thrown out of what they look at.
 */
export function usePull(column: Readonly<ShallowRef<HTMLElement | null>>, { allowed, turn }: Pull) {
  const hint = shallowRef<{ step: Step; text: string }>()
  let start = 0
  let offset = 0
  let scrolls = false
  let ready: Step | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  /** of the column and of all that scrolls around it */
  function offsets() {
    let sum = 0
    for (let box = column.value; box; box = box.parentElement) sum += limited(box)
    return sum
  }
  const later = (work: () => void) => (timer = setTimeout(work, 1000))
  const hide = () => (hint.value = undefined)

  function touchstart(event: TouchEvent) {
    clearTimeout(timer)
    hide()
    start = event.touches[0]!.clientY
    offset = offsets()
    scrolls = false
    ready = undefined
  }
  function touchmove(event: TouchEvent) {
    scrolls ||= offsets() !== offset
    const way = start - event.touches[0]!.clientY
    const step = way > 0 ? 1 : -1
    const pulls = !scrolls && Math.abs(way) > NEAR && allowed(step)
    ready = pulls && Math.abs(way) > FAR[step] ? step : undefined
    if (!pulls) return hide()
    const text = ready ? '松开立即加载' : step === 1 ? '上拉可以加载' : '下拉可以加载'
    hint.value = { step, text }
  }
  async function touchend() {
    if (!ready) return hide()
    const step = ready
    ready = undefined
    hint.value = { step, text: '正在加载...' }
    const turned = turn(step)
    const end = (text: string) => {
      if (hint.value) hint.value = { step, text }
      later(hide)
    }
    if (!turned) return void later(() => end('没有更多啦'))
    await turned
    end('加载完成')
  }
  return { hint, listeners: { touchstart, touchmove, touchend, touchcancel: hide } }
}
