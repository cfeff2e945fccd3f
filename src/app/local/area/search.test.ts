/*
 * Drives `usePlaceSearch` with fake timers and a `find` whose answers the test releases by hand,
 * so they can arrive late or out of order.
 */
import { expect, test, vi } from 'vitest'
import type { ResultPair } from '@/platform/result'
import { usePlaceSearch } from './search'

const answers: Record<string, (places?: string[]) => void> = {}
const find = (keyword: string) =>
  new Promise<ResultPair<string[]>>(resolve => {
    // Calling it without places resolves as an error.
    answers[keyword] = places => resolve(places ? [undefined, places] : [true, undefined])
  })

test('only the answer to the newest word is listed, and none after the search has ended', async () => {
  vi.useFakeTimers()
  const search = usePlaceSearch(find)
  const type = (word: string) => {
    search.type(word)
    // Longer than the debounce of 250 ms, so `find` has been called by then.
    return vi.advanceTimersByTimeAsync(300)
  }
  const answer = async (word: string, places?: string[]) => {
    answers[word]!(places)
    await vi.advanceTimersByTimeAsync(0)
    return search.searchList.value
  }
  await type('望')
  await type('望川')
  expect(await answer('望川', ['望川医院'])).toEqual(['望川医院'])
  expect(await answer('望', ['望海楼'])).toEqual(['望川医院'])

  await type('望川西')
  expect([await answer('望川西'), search.state.value]).toEqual([['望川医院'], 'failed'])

  await type('方禾')
  // Typing alone outdates the pending answer, before the new word is even asked for.
  search.type('方')
  expect(await answer('方禾', ['方禾广场'])).toEqual(['望川医院'])
  search.cancel()
  await vi.advanceTimersByTimeAsync(300)
  // The delayed call still fires, but finds an empty word and never reaches `find`.
  expect([search.searchList.value, search.state.value, '方' in answers]).toEqual([[], 'idle', false])
})
