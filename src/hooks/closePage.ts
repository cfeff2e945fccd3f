import { onShow, usePage } from '@/platform/pageEvents'
import { currentPage } from '@/platform/pages'
import { back } from '@/utils/router'

/**
 * Closes the calling component's page once its work is done, whatever the user did meanwhile: a page that they have
 * left closes no other in its place, one under another page waits until it shows again.
 */
export function useClosePage() {
  const page = usePage()
  let done = false

  function close() {
    done = true
    if (currentPage() === page) back()
  }
  onShow(() => done && setTimeout(close))
  return close
}
