import { useClosePage } from '@/hooks/closePage'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { askFor } from '@/utils/askFor'

/** ms for which the success message stands before the page closes; the form cannot be sent again meanwhile */
const CLOSE_DELAY = 1000

/**
 * Sends the form of a page and closes the page. The form stays where `validate` names something wrong with it, or where
 * the service refuses it.
 */
export function useFormSubmit(validate: () => string | undefined, send: () => Promise<ResultPair<unknown>>) {
  const closePage = useClosePage()
  return oneAtATime(async () => {
    const problem = validate()
    if (problem) return showToast(problem)
    if (!(await askFor(send()))) return
    showToast('提交成功', { icon: 'success' })
    await new Promise(resolve => setTimeout(resolve, CLOSE_DELAY))
    closePage()
  })
}
