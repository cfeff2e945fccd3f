import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/pageEvents'
import { currentPage, livePages } from '@/platform/pages'

/**
 * Whether the user is still on the calling component's page. Ask it last, right before a call that orders, books, pays
 * or hands in something: who has left while something else was asked does none of it.
 *
 *     const isInFront = useIsInFront()
 *
 *     const priced = await reprice()
 *     if (!priced || !isInFront()) return
 */
export function useIsInFront() {
  const page = usePage()
  return () => currentPage() === page
}

/**
 * The way on from the calling component's page after an answer, so that no answer moves a user who has left. On top,
 * the page goes on at once; covered by another page, when it shows again; closed, never, and the toast then says where
 * to find what was sent:
 *
 *     const whenInFront = useWhenInFront()
 *
 *     const reply = await askFor(applyApi(form))
 *     if (reply) await whenInFront(() => replace(`/app/applies/detail?id=${reply.id}`), '申请已提交，可在申请记录中查看')
 *
 * A covered page keeps one action, the latest. An action that asks a service itself answers `false` if the user has left
 * meanwhile, and then counts as not begun: `openPayment` does.
 */
export function useWhenInFront() {
  const page = usePage()
  const isInFront = useIsInFront()
  let waiting: (() => unknown) | undefined

  const whenInFront = async (action: () => unknown, textIfClosed = '') => {
    waiting = undefined
    if (isInFront() && ((await action()) !== false || isInFront())) return
    if (livePages().includes(page)) waiting = () => whenInFront(action, textIfClosed)
    else if (textIfClosed) showToast(textIfClosed)
  }
  // the move that shows this page must end before the next one begins
  onShow(() => setTimeout(() => waiting?.()))
  return whenInFront
}
