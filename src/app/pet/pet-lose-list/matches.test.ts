import { expect, it } from 'vitest'
import { readCandidates, similarityOf } from './matches'

it.each([
  [0.49, '49%', 'var(--price)'],
  [0.5, '50%', '#f08a1d'],
  ['0.57', '57%', '#f08a1d'],
  [0.7, '70%', 'var(--health)'],
  [0.8534, '85.34%', 'var(--health)'],
  [0, '0%', 'var(--price)'],
])('shows a similarity of %s as %s', (confidence, text, colour) => {
  expect(similarityOf({ petId: '', petName: '', confidence })).toEqual({ text, colour })
})

it('shows no similarity that is not known, and takes a broken list for none', () => {
  expect([undefined, '', '高'].map(confidence => similarityOf({ petId: '', petName: '', confidence }))).toEqual(
    Array(3).fill(undefined),
  )
  expect([undefined, '{', '{"a":1}', '[1]'].map(readCandidates)).toEqual([[], [], [], [1]])
})
