import { useClosePage } from '@/hooks/closePage'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { askFor } from '@/utils/askFor'

/** How long the user reads that it was done, in ms; a tap in that time must not send it again. */
const READING = 1000

/** Sends the page's form once and closes the page; a refusal is shown, and the form stays. */
export function useRequest(missing: () => string | undefined, send: () => Promise<ResultPair<unknown>>) {
  const closePage = useClosePage()
  return oneAtATime(async () => {
    const problem = missing()
    if (problem) return showToast(problem)
    if (!(await askFor(send()))) return
    showToast('提交成功', { icon: 'success' })
    await new Promise(resolve => setTimeout(resolve, READING))
    closePage()
  })
}
