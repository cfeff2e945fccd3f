import { useClosePage } from '@/hooks/closePage'
import { useSubmit } from '@/hooks/guards'
import { healthValueTaskHandler } from '@/hooks/healthValueTask'
import { bus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'
import { usePage } from '@/platform/pageEvents'
import type { Id } from '@/utils/wire'
import { accepted } from '@/utils/accepted'
import { $http } from '@/utils/appRequest'
import { askQuietly, readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { showMayBeSent } from '@/utils/mayBeSent'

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

interface Saving {
  /** the endpoint */
  path: string
  order_id?: string
  /** loads the form again: the mall refuses it, too, once the order has been evaluated on another phone */
  load: () => unknown
  /** the page that lists what is still to be evaluated */
  orders?: string
}
/** Sends evaluations and closes the page once they are saved. */
export function useSaving({ path, order_id, load, orders = '/app/mall/page/orderList' }: Saving) {
  const page = usePage()
  const close = useClosePage()
  return useSubmit(async (subjects: Subject[]) => {
    const goods = Object.fromEntries(
      subjects.map(({ key, name: _name, image: _image, ...evaluation }) => [String(key), evaluation]),
    )
    const call = $http.mall.post(path, { order_id, goods }, { hideError: true })
    const [reason] = await readReply(call, accepted)
    // after a refusal, too, the lists may show something old
    bus.emit('evaluateSuccess')
    if (reason && wasLost(reason)) await showMayBeSent(page, '评价', { text: '查看订单', to: orders })
    else if (reason) tellRefusal(reason)
    // nothing is sent any more, and the page only reads what holds now
    if (reason) return void load()
    void askQuietly(healthValueTaskHandler.finishTask(EVALUATION_TASK))
    showToast('评价成功！')
    // stay busy until the page closes, or a second tap would send them again
    await new Promise(resolve => setTimeout(resolve, TIME_TO_READ))
    close()
  })
}
