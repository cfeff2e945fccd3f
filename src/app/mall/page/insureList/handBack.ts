import { useClosePage } from '@/hooks/closePage'
import { bus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'

/** Gives the filled form to the page that has opened this one, unless something is wrong with it. */
export function useHandBack() {
  const close = useClosePage()
  return (form: object, problem: string) => {
    if (problem) return showToast(problem)
    bus.emit('insureList', form)
    close()
  }
}
