import { shallowRef } from 'vue'
import { decoratePromise } from '@/platform/result'
import { useLatest } from '@/hooks/guards'
import { accepted } from '@/utils/accepted'

/** The reply of a service that did what it was asked to; a refusal counts as a failure. */
export async function demand<T>(request: Promise<T>): Promise<NonNullable<T>> {
  const reply = await request
  if (!accepted(reply)) throw reply
  return reply
}

/** What a widget shows of a service. It stays when the service is asked again and fails. */
export function useAnswer<T>(ask: () => Promise<T>) {
  const answer = shallowRef<T>()
  const state = shallowRef<'loading' | 'failed' | 'ready'>('loading')
  const latest = useLatest()

  async function load() {
    const isLatest = latest()
    state.value = 'loading'
    const [error, found] = await decoratePromise(ask())
    if (!isLatest()) return
    state.value = error ? 'failed' : 'ready'
    if (!error) answer.value = found
  }
  void load()
  return { answer, state, load }
}
