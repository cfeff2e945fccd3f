import { useClosePage } from '@/hooks/closePage'
import { oneAtATime } from '@/hooks/guards'
import { healthValueTaskHandler } from '@/hooks/healthValueTask'
import { bus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'
import type { Id } from '@/store/types'
import { $http } from '@/utils/appRequest'
import { askFor, askQuietly } from '@/utils/askFor'

/* What buyers say about what they bought. */

export interface Evaluation {
  score?: number
  comment: string
  /** 1: without the buyer's name */
  anony?: 0 | 1
  evaluate_image?: string[]
}
/** A line of the order with what the buyer says about it. */
export interface Subject extends Evaluation {
  /** names the line, or what was said about it before */
  key: Id
  name: string
  image: string
}

const EVALUATION_TASK = 2
const TIME_TO_READ = 800

/** Sends evaluations, and closes the page once the mall has them. */
export function useSaving(path: string, order_id: string | undefined) {
  const close = useClosePage()
  return oneAtATime(async (subjects: Subject[]) => {
    const goods = Object.fromEntries(
      subjects.map(({ key, name: _name, image: _image, ...evaluation }) => [String(key), evaluation]),
    )
    if (!(await askFor($http.mall.post(path, { order_id, goods }, { hideError: true })))) return
    void askQuietly(healthValueTaskHandler.finishTask(EVALUATION_TASK))
    showToast('评价成功！')
    bus.emit('evaluateSuccess')
    // until then a second tap would send it again
    await new Promise(resolve => setTimeout(resolve, TIME_TO_READ))
    close()
  })
}
