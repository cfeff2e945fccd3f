import { computed } from 'vue'
import { useLoad } from '@/hooks/useLoad'
import type { ResultPair } from '@/platform/result'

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
  const { answer, refusal, state, load } = useLoad(ask, read)
  const problem = computed(() => (id ? refusal.value : `没有找到${what}`))
  return { answer, problem, state, load: async () => void (id && (await load())) }
}
