import { useClosePage } from '@/hooks/closePage'
import { showToast } from '@/platform/feedback'
import { handBack } from '@/platform/pages'

/** Gives the filled form to the page that has opened this one, unless something is wrong with it. */
export function useHandBack() {
  const close = useClosePage()
  return (form: object, problem: string) => {
    if (problem) return showToast(problem)
    handBack('insureList', form)
    close()
  }
}
