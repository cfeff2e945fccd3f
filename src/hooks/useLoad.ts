import { hasInjectionContext, inject, type ShallowRef, shallowRef, watch } from 'vue'
import { showToast } from '@/platform/feedback'
import { reconnections } from '@/platform/network'
import { PAGE } from '@/platform/pageEvents'
import type { ResultPair } from '@/platform/result'
import { needsSignIn, replyMessage } from '@/utils/accepted'
import { quietly } from '@/utils/appRequest'
import { readReply, type ReplyOf, type ServiceCall } from '@/utils/askFor'
import { isAnswerLost } from '@/domain/payment/answers'
import { useLatest } from './guards'
import { recall, remember } from './rememberedRecords'
import { whenSignedIn } from './whenSignedIn'

/** After a pull-down that brought nothing new. */
export const NOT_REFRESHED = '没有刷新成功，请稍后再试'

export type LoadState = 'loading' | 'ready' | 'failed' | 'signedOut'

export interface Loaded<Found> {
  /** what the service sent last; it stays when asking again fails */
  answer: ShallowRef<Found | undefined>
  state: Readonly<ShallowRef<LoadState>>
  /** the service's message when it refused, such as "订单不存在"; empty when it could not be reached */
  refusal: Readonly<ShallowRef<string>>
  /** Asks, also once more. An older answer that is still on its way is dropped. */
  load: () => Promise<void>
  /** Forgets the answer and asks, for another place, shop or filter: what was shown says nothing about that. */
  restart: () => Promise<void>
}

/**
 * One record from one service, whether its call rejects or answers with a pair. A reply without the record counts as a
 * failure, which the page shows itself, so that no toast comes in addition:
 *
 *     const { answer: hospital, state, load } = useLoad(() => getHosInfoApi({ id }), reply => reply.data)
 *     onLoad(load)
 *
 *     <HospitalFacts v-if="hospital" :hospital />
 *     <ListEnd v-else :state @retry="load" />
 *
 * A record that seldom changes may have a `name`: then a page that opens again shows it while the service answers.
 */
export function useLoad<Value, Found = ReplyOf<Value>>(
  ask: () => Promise<Value>,
  read?: (answer: NonNullable<ReplyOf<Value>>) => Found | null | undefined,
  name?: () => string,
): Loaded<Found>
export function useLoad<Answer, Found = Answer>(
  ask: () => Promise<ResultPair<Answer>>,
  read?: (answer: NonNullable<Answer>) => Found | null | undefined,
  name?: () => string,
): Loaded<Found>
export function useLoad<Answer, Found>(
  ask: () => ServiceCall<Answer>,
  read: (answer: NonNullable<Answer>) => Found | null | undefined = answer => answer as Found,
  name?: () => string,
): Loaded<Found> {
  const answer = shallowRef<Found>()
  const state = shallowRef<LoadState>('loading')
  const refusal = shallowRef('')
  const latest = useLatest()
  const screen = hasInjectionContext() ? inject(PAGE, undefined) : undefined

  async function load() {
    const isLatest = latest()
    state.value = 'loading'
    const earlier = name && answer.value === undefined ? (recall(name()) as Found | undefined) : undefined
    if (earlier !== undefined) answer.value = earlier
    const [error, reply] = await readReply(quietly(ask))
    if (!isLatest()) return
    const found = error ? undefined : read(reply)
    const isLost = Boolean(error) && isAnswerLost(error)
    refusal.value = error && !isLost ? replyMessage(error, '') : ''
    if (found != null) {
      // what a page shows from memory is drawn anew only when it has changed
      if (earlier === undefined || JSON.stringify(found) !== JSON.stringify(earlier)) answer.value = found
      state.value = 'ready'
      if (name) remember(name(), found)
    } else {
      state.value = needsSignIn(error) ? 'signedOut' : 'failed'
      // the service no longer has what it had
      if (earlier !== undefined && !isLost) {
        remember(name!(), undefined)
        answer.value = undefined
      }
      // the earlier record still shows, so nothing else on the page says that it is not the latest
      if ((screen?.refreshing || earlier !== undefined) && answer.value !== undefined) showToast(NOT_REFRESHED)
    }
  }

  function restart() {
    answer.value = undefined
    return load()
  }

  whenSignedIn(() => state.value === 'signedOut' && load())
  // The earlier answer still shows, and may no longer hold. Without one `ListEnd` asks: the page does more then than load.
  watch(reconnections, () => state.value === 'failed' && !refusal.value && answer.value !== undefined && load())
  return { answer, state, refusal, load, restart }
}
