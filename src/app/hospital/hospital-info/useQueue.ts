import { onScopeDispose, shallowRef } from 'vue'
import { onShow } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'
import { askQuietly } from '@/utils/askFor'
import type { HosInfo } from '@/utils/hospital'
import { getQueueApi, type QueueEntry } from './services'

const EVERY = 60_000

/** How long the user still waits at the hospital: asked for every minute, and anew when the page comes to the front. */
export function useQueue(hospital: () => HosInfo | undefined) {
  const queue = shallowRef<QueueEntry[]>([])
  let timer: ReturnType<typeof setInterval> | undefined

  async function ask() {
    const reply = await askQuietly(getQueueApi({ hospital_code: hospital()?.hospitalCode }))
    if (reply) queue.value = reply.list ?? []
  }
  function follow() {
    if (!hospital()?.switchStatus || !useRootStore().isLogin) return
    clearInterval(timer)
    timer = setInterval(ask, EVERY)
    void ask()
  }
  onShow(follow)
  onScopeDispose(() => clearInterval(timer))

  return { queue, follow }
}
