import { beforeEach, expect, test, vi } from 'vitest'
import { type SuggestedPlace, suggestPlaces } from '@/platform/map'
import { splitByWord, usePlaceSearch } from './search'

vi.mock('@/platform/map', () => ({ suggestPlaces: vi.fn() }))

const answers: Record<string, (places?: string[]) => void> = {}
beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(suggestPlaces).mockImplementation(
    ({ keyword }) =>
      new Promise(resolve => {
        answers[keyword] = titles =>
          resolve(titles ? [undefined, titles.map(title => ({ title }) as SuggestedPlace)] : [true, undefined])
      }),
  )
})

test('only the answer to the newest word is listed, and none after the search has ended', async () => {
  const search = usePlaceSearch(() => ({ region: '北京市', location: { lat: 1, lng: 2 } }))
  const type = (word: string) => {
    search.type(word)
    return vi.advanceTimersByTimeAsync(300)
  }
  const answer = async (word: string, places?: string[]) => {
    answers[word]!(places)
    await vi.advanceTimersByTimeAsync(0)
    return search.searchList.value.map(({ title }) => title)
  }
  await type('望')
  await type('望京')
  expect(await answer('望京', ['望京医院'])).toEqual(['望京医院'])
  expect(await answer('望', ['望海楼'])).toEqual(['望京医院'])

  await type('望京西')
  expect([await answer('望京西'), search.state.value]).toEqual([['望京医院'], 'failed'])

  await type('方恒')
  search.type('方')
  expect(await answer('方恒', ['方恒广场'])).toEqual(['望京医院'])
  search.cancel()
  await vi.advanceTimersByTimeAsync(300)
  expect([search.searchList.value, search.state.value, '方' in answers]).toEqual([[], 'idle', false])
})

test.each([
  ['方恒(A座)A', '(a', ['方恒', '(A', '座)A']],
  ['a*b*', '*', ['a', '*', 'b', '*', '']],
  ['花家地', '', ['花家地']],
])('%s marked by %s', (text, word, pieces) => expect(splitByWord(text, word)).toEqual(pieces))
