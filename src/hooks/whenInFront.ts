import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/pageEvents'
import { currentPage, livePages } from '@/platform/pages'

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
 * A covered page keeps one action, the latest.
 */
export function useWhenInFront() {
  const page = usePage()
  let waiting: (() => unknown) | undefined

  function whenInFront(action: () => unknown, textIfClosed = ''): unknown {
    waiting = undefined
    if (currentPage() === page) return action()
    if (livePages().includes(page)) waiting = action
    else if (textIfClosed) showToast(textIfClosed)
  }
  // the move that shows this page must end before the next one begins
  onShow(() => setTimeout(() => waiting && whenInFront(waiting)))
  return whenInFront
}
