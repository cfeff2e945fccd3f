import { useClosePage } from '@/hooks/closePage'
import { useSubmit } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { askForOutcome } from '@/utils/askFor'

/** ms for which the success message stands before the page closes; the form cannot be sent again meanwhile */
const CLOSE_DELAY = 1000

/**
 * Sends the form of a page and closes the page. The form stays where `validate` names something wrong with it, or where
 * the service refuses it. After a lost answer the page closes too, since the list below it shows whether the form has
 * arrived; without such a list (`isListed`) the form stays.
 */
export function useFormSubmit(
  validate: () => string | undefined,
  send: () => Promise<ResultPair<unknown>>,
  isListed = true,
) {
  const closePage = useClosePage()
  return useSubmit(async () => {
    const problem = validate()
    if (problem) return showToast(problem)
    const outcome = await askForOutcome(send())
    if (outcome === 'refused' || (outcome === 'lost' && !isListed)) return
    if (outcome === 'done') {
      showToast('提交成功', { icon: 'success' })
      await new Promise(resolve => setTimeout(resolve, CLOSE_DELAY))
    }
    closePage()
  })
}
