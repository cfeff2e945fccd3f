import { useClosePage } from '@/hooks/closePage'
import { oneAtATime } from '@/hooks/guards'
import { healthValueTaskHandler } from '@/hooks/healthValueTask'
import { bus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'
import type { Id } from '@/store/types'
import { $http } from '@/utils/appRequest'
import { askFor, askQuietly } from '@/utils/askFor'

/* Evaluations of goods and services after an order. */

/** A line of the order with its evaluation. The form only asks for the fields that are set. */
export interface Subject {
  /** identifies the line, or its earlier evaluation */
  key: Id
  name: string
  image: string
  score?: number
  comment: string
  /** 1: without the buyer's name */
  anony?: 0 | 1
  evaluate_image?: string[]
}

/** The fields of a first evaluation. */
export const newEvaluation = () => ({ score: 5, comment: '', anony: 0 as const })

const EVALUATION_TASK = 2
const TIME_TO_READ = 800

/** Sends evaluations and closes the page once they are saved. */
export function useSaving(path: string, order_id: string | undefined) {
  const close = useClosePage()
  return oneAtATime(async (subjects: Subject[]) => {
    const goods = Object.fromEntries(
      subjects.map(({ key, name: _name, image: _image, ...evaluation }) => [String(key), evaluation]),
    )
    const call = $http.mall.post(path, { order_id, goods }, { hideError: true })
    const renewLists = () => bus.emit('evaluateSuccess')
    if (!(await askFor(call, renewLists))) return
    void askQuietly(healthValueTaskHandler.finishTask(EVALUATION_TASK))
    showToast('评价成功！')
    renewLists()
    // stay busy until the page closes, or a second tap would send them again
    await new Promise(resolve => setTimeout(resolve, TIME_TO_READ))
    close()
  })
}
