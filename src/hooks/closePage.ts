import { handBack } from '@/platform/pages'
import { back } from '@/utils/router'
import { useWhenInFront } from './whenInFront'

/**
 * Closes the calling component's page once its work is done. If the user has left that page meanwhile, no other page
 * closes in its place; if another page covers it, it closes when it shows again.
 *
 * With a `count` the pages below it that led to the work close as well: `useClosePage(2)`.
 */
export function useClosePage(count = 1) {
  const whenInFront = useWhenInFront()
  return () => void whenInFront(() => back(count))
}

/**
 * Closes the calling component's page as `useClosePage` does, and gives the page below what was chosen or made (see
 * `handBack`). Whoever has gone back before the answer came has chosen nothing.
 */
export function useCloseWith() {
  const whenInFront = useWhenInFront()
  return (name: string, value: unknown) =>
    void whenInFront(() => {
      handBack(name, value)
      back()
    })
}
