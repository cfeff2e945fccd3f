import { onShow, usePage } from '@/platform/pageEvents'
import { currentPage, currentPages } from '@/platform/pages'
import { back, push } from '@/utils/router'

/**
 * Closes the calling component's page once its work is done, whatever the user did meanwhile: a page that they have
 * left closes no other in its place, one under another page waits until it shows again. The first page gives way to
 * the home page.
 */
export function useClosePage() {
  const page = usePage()
  let done = false

  function close() {
    done = true
    if (currentPage() !== page) return
    if (currentPages()[0] === page) push({ path: '/pages/tabs/index', isTab: true })
    else back()
  }
  onShow(() => done && setTimeout(close))
  return close
}
