import { shallowRef } from 'vue'
import { useLoad } from '@/hooks/useLoad'
import type { ResultPair } from '@/platform/result'
import { needsSignIn, replyMessage } from '@/utils/accepted'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { readReply } from '@/utils/askFor'

/**
 * The record that a page is about, named by its address. `problem` says in plain words why there is none, where that is
 * known: `RecordEnd` shows it.
 *
 *     const { answer: order, problem, state, load } = useRecord(
 *       { id: query.order_sn, what: '订单' },
 *       () => getConsultOrder({ order_sn: query.order_sn }),
 *       ({ data }) => data,
 *     )
 */
export function useRecord<Answer, Found>(
  { id, what }: { id?: string; what: string },
  ask: () => Promise<ResultPair<Answer>>,
  read: (answer: NonNullable<Answer>) => Found | null | undefined,
) {
  const problem = shallowRef(id ? '' : `没有找到${what}`)
  const { answer, state, load } = useLoad(async (): Promise<ResultPair<Answer>> => {
    const pair = await readReply(ask())
    const [reason] = pair
    // a refusal has a code and words for the user, a broken connection has none
    const code = codeOf(field(reason, 'data') ?? reason)
    problem.value = code >= 400 && code !== 500 && !needsSignIn(reason) ? replyMessage(reason, '') : ''
    return pair
  }, read)

  return { answer, problem, state, load: async () => void (id && (await load())) }
}
