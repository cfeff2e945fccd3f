import { hasInjectionContext, inject } from 'vue'
import { onShow, PAGE } from '@/platform/pageEvents'
import { session } from '@/utils/appRequest/session'

/** Runs `work` each time the page shows for a signed-in user, to load what a service refused before the sign-in. */
export function whenSignedIn(work: () => unknown) {
  if (!hasInjectionContext() || !inject(PAGE, undefined)) return
  onShow(() => session.user().token && work())
}
