/*
 * Drives usePlaceSearch with a mocked suggestPlaces and fake timers. A request parks its resolver
 * in `answers` under its keyword, so the test decides when and in which order replies arrive. The
 * steps share one search, so later expectations build on the list left by earlier ones.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type SuggestedPlace, suggestPlaces } from '@/platform/map'
import { usePlaceSearch } from './search'

vi.mock('@/platform/map', () => ({ suggestPlaces: vi.fn() }))

const answers: Record<string, (places?: string[]) => void> = {}
beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(suggestPlaces).mockImplementation(
    ({ keyword }) =>
      new Promise(resolve => {
        // Called without titles, the resolver gives an error pair, which is how the test makes a
        // request fail.
        answers[keyword] = titles =>
          resolve(titles ? [undefined, titles.map(title => ({ title }) as SuggestedPlace)] : [true, undefined])
      }),
  )
})

test('only the answer to the newest word is listed, and none after the search has ended', async () => {
  const search = usePlaceSearch(() => ({ region: '北京市', location: { lat: 1, lng: 2 } }))
  const type = (word: string) => {
    search.type(word)
    // 300 ms outlasts the 250 ms debounce, so the request has gone out when this settles.
    return vi.advanceTimersByTimeAsync(300)
  }
  const answer = async (word: string, places?: string[]) => {
    answers[word]!(places)
    // Moves no time, but lets the awaiting code store the answer.
    await vi.advanceTimersByTimeAsync(0)
    return search.searchList.value.map(({ title }) => title)
  }
  await type('望')
  await type('望川')
  expect(await answer('望川', ['望川医院'])).toEqual(['望川医院'])
  expect(await answer('望', ['望海楼'])).toEqual(['望川医院'])

  await type('望川西')
  expect([await answer('望川西'), search.state.value]).toEqual([['望川医院'], 'failed'])

  await type('方禾')
  // Not awaited: typing alone must make the pending answer for 方禾 stale, before a new request
  // exists.
  search.type('方')
  expect(await answer('方禾', ['方禾广场'])).toEqual(['望川医院'])
  search.cancel()
  await vi.advanceTimersByTimeAsync(300)
  expect([search.searchList.value, search.state.value, '方' in answers]).toEqual([[], 'idle', false])
})
