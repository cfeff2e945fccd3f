import { onScopeDispose, type ShallowRef, shallowRef } from 'vue'

type Step = 1 | -1
interface Pull {
  /** whether pulling beyond this end does anything now */
  allowed: (step: Step) => boolean
  /** Goes on beyond the end; false when nothing is there. */
  turn: (step: Step) => Promise<unknown> | false
}

/** How far, in px, the column must be pulled up or down to switch to the neighbour. */
const TURN_DISTANCE = { [-1]: 45, [1]: 100 }
/** Shorter moves, in px, are an unsteady finger and show no hint. */
const MIN_DISTANCE = 8

/** Without the part by which phones scroll beyond an end. */
const scrollOffset = (box: HTMLElement) => Math.max(0, Math.min(box.scrollTop, box.scrollHeight - box.clientHeight))

/**
 * Switches to the neighbour when a scrolling column is pulled beyond its end. A swipe that scrolls the column or the page
 * is no pull: a long one would otherwise take the user away from what they are reading.
 */
export function usePull(column: Readonly<ShallowRef<HTMLElement | null>>, { allowed, turn }: Pull) {
  const hint = shallowRef<{ step: Step; text: string }>()
  let start = 0
  let offset = 0
  let scrolls = false
  let ready: Step | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  /** of the column and everything that scrolls around it */
  function totalOffset() {
    let sum = 0
    for (let box = column.value; box; box = box.parentElement) sum += scrollOffset(box)
    return sum
  }
  const later = (work: () => void) => (timer = setTimeout(work, 1000))
  const hide = () => (hint.value = undefined)

  function touchstart(event: TouchEvent) {
    clearTimeout(timer)
    hide()
    start = event.touches[0]!.clientY
    offset = totalOffset()
    scrolls = false
    ready = undefined
  }
  function touchmove(event: TouchEvent) {
    scrolls ||= totalOffset() !== offset
    const distance = start - event.touches[0]!.clientY
    const step = distance > 0 ? 1 : -1
    const pulls = !scrolls && Math.abs(distance) > MIN_DISTANCE && allowed(step)
    ready = pulls && Math.abs(distance) > TURN_DISTANCE[step] ? step : undefined
    if (!pulls) return hide()
    const pullText = step === 1 ? '上拉可以加载' : '下拉可以加载'
    hint.value = { step, text: ready ? '松开立即加载' : pullText }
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
