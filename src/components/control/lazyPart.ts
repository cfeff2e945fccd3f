import { type AsyncComponentLoader, type Component, defineAsyncComponent, h, shallowRef, watch } from 'vue'
import { currentPage } from '@/platform/pages'
import { reconnections } from '@/platform/network'
import PartWait from './lazyPart/PartWait.vue'
import SheetWait from './lazyPart/SheetWait.vue'

/*
 * Parts of a page whose code loads when they are needed. What could not be loaded can be asked for again, which a plain
 * async component does not allow.
 */

/** Requests for the code before a part says that it failed. */
const ATTEMPTS = 3

/** Keeps a failed request open until `again` repeats it. */
function useAgain() {
  const repeat = shallowRef<() => void>()
  function again() {
    const request = repeat.value
    repeat.value = undefined
    request?.()
  }
  return { repeat, again }
}

/**
 * A part that is drawn with the page. A skeleton keeps its place; after a failure a button loads it, and so does a
 * connection that comes back:
 *
 *     const Local = lazyPart(() => import('./mall/Local.vue'))
 *
 * `blank` parts have no skeleton. `silent` ones, which the user does not miss, do not tell a failure either.
 */
export function lazyPart<Part extends Component>(
  loader: AsyncComponentLoader<Part>,
  waiting: 'skeleton' | 'blank' | 'silent' = 'skeleton',
) {
  const { repeat, again } = useAgain()
  const wait = () => h(PartWait, { failed: Boolean(repeat.value), skeleton: waiting === 'skeleton', onRetry: again })
  // what the page passes is meant for the part itself
  wait.inheritAttrs = false
  return defineAsyncComponent({
    loader,
    loadingComponent: waiting === 'silent' ? undefined : wait,
    onError(_, request, __, attempts) {
      if (attempts < ATTEMPTS) return void setTimeout(request, attempts * 1000)
      repeat.value = request
      watch([reconnections, currentPage], again, { once: true })
    },
  })
}

/**
 * A sheet that a tap opens, by `v-model:show` or by drawing it. If its code cannot be loaded, a toast says so, and the
 * next tap tries again:
 *
 *     const FilterSheet = lazySheet(() => import('./FilterSheet.vue'))
 */
export function lazySheet<Sheet extends Component>(loader: AsyncComponentLoader<Sheet>) {
  const { repeat, again } = useAgain()
  const wait = (props: object) => h(SheetWait, { ...props, failed: Boolean(repeat.value), onRetry: again })
  wait.inheritAttrs = false
  return defineAsyncComponent({
    loader,
    delay: 0,
    loadingComponent: wait,
    onError: (_, request) => void (repeat.value = request),
  })
}
