/*
 * Polls the queue list of one hospital for as long as the calling scope lives. A page show, or a
 * caller through `followQueue`, reads at once and restarts the interval; each tick reads again.
 */
import { onScopeDispose, shallowRef } from 'vue'
import { onShow } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import { askQuietly } from '@/utils/askFor'
import type { HosInfo } from '@/utils/services/hospitals'
import { getQueueApi, type QueueEntry } from './services'

const INTERVAL = 60_000

/** The user's place in the queues of a hospital, read every minute and each time the page shows. */
export function useQueue(hospital: () => HosInfo | undefined) {
  const queue = shallowRef<QueueEntry[]>([])
  let timer: ReturnType<typeof setInterval> | undefined

  async function readQueue() {
    const reply = await askQuietly(getQueueApi({ hospital_code: hospital()?.hospitalCode }))
    // A falsy reply keeps the last list; a reply without one empties it.
    if (reply) queue.value = reply.list ?? []
  }
  function followQueue() {
    if (!hospital()?.switchStatus || !useRootStore().isLogin) return
    // Otherwise every show would leave one more interval running.
    clearInterval(timer)
    timer = setInterval(readQueue, INTERVAL)
    void readQueue()
  }
  onShow(followQueue)
  onScopeDispose(() => clearInterval(timer))

  return { queue, followQueue }
}
