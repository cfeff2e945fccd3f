import { hasInjectionContext, inject } from 'vue'
import { onShow, PAGE } from '@/platform/pageEvents'
import { session } from '@/utils/appRequest/session'

/** Does `work` each time that a signed-in user comes to the page: what was refused to nobody can be asked for then. */
export function whenSignedIn(work: () => unknown) {
  if (!hasInjectionContext() || !inject(PAGE, undefined)) return
  onShow(() => session.user().token && work())
}
